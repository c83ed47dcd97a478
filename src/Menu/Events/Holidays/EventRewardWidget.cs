using Quill.Toolbox;
using Zeph.Cards;

namespace Zeph.Events.Holidays;

/// <summary>One step of a holiday's track: its cards, its mark on the bar, and the points that it takes.</summary>
public sealed class EventRewardWidget : Widget
{
    const float CardsLevel = 76;

    Shape _Mark = null!;
    Icon _MarkIcon = null!;
    Text _Points = null!;

    public required int TargetPoints { get; init; }
    public RectTransform ItemsViewHost { get; private set; } = null!;
    public IReadOnlyList<ItemCardView> Cards { get; set; } = [];

    public static EventRewardWidget Build(IElement parent, int cost)
    {
        var widget = parent.Box($"step {cost}").Sized(1).At(Anchor.Bottom).Add(new EventRewardWidget { TargetPoints = cost });
        widget.ItemsViewHost = widget.Row(6).At(Anchor.Bottom, 0, CardsLevel);
        widget._Mark = widget.Disc(Palette.Ink800, 30).At(Anchor.Bottom, 0, EventProgressWidget.BarLevel, pivot: Anchor.Center);
        widget._MarkIcon = widget._Mark.Icon("check", 16);
        widget._Points = widget.Label("", TextStyle.Figure(18)).At(Anchor.Bottom);
        return widget;
    }

    public void Refresh(int currentPoints, bool showProgress, bool ready, bool claimed)
    {
        bool isReached = ready || claimed;
        _Points.Says(showProgress ? "Menu/BaseEvent/EventPanel/Progress" : "Menu/BaseEvent/EventPanel/Cost", TargetPoints.ToSpacedString(),
            currentPoints.ToSpacedString());
        _Points.Color = showProgress ? Palette.Signal : Palette.TextMid;
        _Mark.Bordered(isReached ? Palette.Signal : Palette.Line.WithAlpha(0.4f), 2).Color = isReached ? Palette.Signal : Palette.Ink800;
        _MarkIcon.Color = isReached ? Palette.OnSignal : Palette.TextLow;
        _MarkIcon.IconName = (claimed, ready) switch
        {
            (true, _) => "check",
            (_, true) => "gift",
            _ => "lock",
        };
        foreach (var card in Cards)
        {
            card.Select(ready);
            card.Mark = claimed ? CardMark.Taken : CardMark.None;
        }
    }
}
