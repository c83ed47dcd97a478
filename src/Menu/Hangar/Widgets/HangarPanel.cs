using Zeph.Cards;
using Zeph.Devices;
using Zeph.Shell;

namespace Zeph.Hangar.Widgets;

/// <summary>What the screens around a ship share: her name at the top left, a row of cards below, the details on the right.</summary>
public abstract class HangarPanel : MenuPanel
{
    public const float Gap = 12;
    public const float PanePadding = 24;

    /// <summary>Where the panes begin below the header, and end above the tab bar.</summary>
    public const float Top = HeaderHeight + Gap, Foot = TabBarHeight + Gap;

    /// <summary>The details of fleet and shipyard leave the ship more room than those of a slot.</summary>
    public const float NarrowPane = 480, WidePane = 624;

    /// <summary>The height of the row of ships with its scroll bar, and the bottom edge of what is placed above it.</summary>
    public const float ShipRowHeight = ItemCardViewService.DefaultMediumHeight + CardRowPadding, AboveShips = Foot + ShipRowHeight;

    /// <summary>What a row needs above and below its cards, for the frame of the chosen one and the scroll bar.</summary>
    public const float CardRowPadding = 2 * FrameRoom + 8;

    public const float ButtonHeight = 56, ItemCardWidth = 152, ItemCardHeight = 160;

    protected const float ShadeAbove = 280;

    const float FrameRoom = 8;

    [Dependency] protected readonly InputService _InputService = null!;

    /// <summary>The keys for the previous (-1) and the next (1) card.</summary>
    public event Action<int>? Stepped;

    /// <summary>What Enter presses while no control has the focus.</summary>
    protected virtual Button? DefaultButton => null;

    /// <summary>A list that scrolls sideways. Its cards begin at its left edge, though their frames may reach beyond it.</summary>
    public static ScrollView CardRow(IElement place)
    {
        var row = place.Scroll(Axis.Horizontal).Stretch(new Insets(-FrameRoom, 0)).CatchingPointer();
        row.Content.AsRow(Gap, new Insets(FrameRoom, FrameRoom, FrameRoom, CardRowPadding - FrameRoom), across: Align.End);
        return row;
    }

    /// <summary>A card that stays with its parent instead of returning to the pool.</summary>
    public static ItemCardView OwnCard(IElement parent, float height, ItemCardType type = ItemCardType.ItemViewMedium) =>
        Templates.Get($"{ItemCardView.Folder}/{type}").Instantiate<ItemCardView>(parent.RectTransform.Object).WithHeight(height);

    /// <summary>Makes an element fill the width left of a pane, at this distance from the lower or the upper edge.</summary>
    public static T BesidePane<T>(T element, float paneWidth, float distance, float height, Anchor edge = Anchor.Bottom) where T : IElement
    {
        var rect = element.Along(edge, height, distance, Margin).RectTransform;
        rect.OffsetMax = rect.OffsetMax with { X = -(Margin + paneWidth + PanePadding) };
        return element;
    }

    /// <summary>Keeps captions above the cards legible, where a hull in the sun may lie behind them.</summary>
    protected static void ShadeFoot(IElement body, float depth) => body.EdgeShade(Anchor.Bottom, depth, 1).Add(new WindowWide());

    /// <summary>The glass on the right, as a column.</summary>
    protected static Shape Pane(IElement body, float width, float bottom = Foot) =>
        body.Box("pane").Stretch(new Insets(0, Top, 0, bottom)).Panel(0.9f).Along(Anchor.Right, width, Margin)
            .AsColumn(16, PanePadding);

    /// <summary>Takes the place of a button, and says why there is nothing to press.</summary>
    protected static RectTransform Remark(IElement parent, string icon, Color color, string key)
    {
        var plate = parent.Plate(Palette.Ink900.WithAlpha(0.86f), Metrics.ButtonCorner).Bordered(color.WithAlpha(0.35f))
            .Sized(0, ButtonHeight).Grow().AsRow(10, new Insets(16, 0), Align.Center);
        plate.Icon(icon, 22, color);
        plate.Label("", TextStyle.Label, color).Says(key);
        return plate.RectTransform;
    }

    protected override void ReadKeys()
    {
        if (_InputService.Interface.Step is not 0 and var step)
            Stepped?.Invoke(step);
        else if (_InputService.Interface.Confirm.WasPressed && !Layer.Focus.IsShown && DefaultButton is { IsReachable: true } button)
            button.Click();
    }
}
