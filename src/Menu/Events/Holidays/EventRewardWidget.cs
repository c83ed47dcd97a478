/*
 * Draws one step of the track around a single point on the bar. EventProgressWidget.Setup creates
 * it, sets Cards and moves its anchors to the step's place; EventProgressWidget.Refresh then
 * passes in the points and the state. The widget works out nothing about claims itself.
 */
using Quill.Toolbox;
using Zeph.Cards;

namespace Zeph.Events.Holidays;

/// <summary>One step of a holiday's track: its cards, its mark on the bar, and the points that it takes.</summary>
public sealed class EventRewardWidget : Widget
{
    const float CardsLevel = 76;

    readonly Shape _Mark;
    readonly Icon _MarkIcon;
    readonly Text _Points;

    public EventRewardWidget(IElement parent, int cost)
    {
        TargetPoints = cost;
        // Kept tiny, so that cards, mark and label sit around the anchor that Setup sets, whatever
        // their own width.
        parent.Box($"step {cost}").Sized(1).At(Anchor.Bottom).Add(this);
        ItemsViewHost = this.Row(6).At(Anchor.Bottom, 0, CardsLevel);
        _Mark = this.Disc(Palette.Ink800, 30).At(Anchor.Bottom, 0, EventProgressWidget.BarLevel, pivot: Anchor.Center);
        _MarkIcon = _Mark.Icon("check", 16);
        _Points = this.Label("", TextStyle.Figure(18)).At(Anchor.Bottom);
    }

    public int TargetPoints { get; }
    public RectTransform ItemsViewHost { get; }
    public IReadOnlyList<ItemCardView> Cards { get; set; } = [];

    public void Refresh(int currentPoints, bool showProgress, bool ready, bool claimed)
    {
        bool isReached = ready || claimed;
        // Both numbers go with either key, the cost first.
        _Points.Says(showProgress ? "Menu/BaseEvent/EventPanel/Progress" : "Menu/BaseEvent/EventPanel/Cost", TargetPoints.ToSpacedString(),
            currentPoints.ToSpacedString());
        _Points.Color = showProgress ? Palette.Signal : Palette.TextMid;
        _Mark.Bordered(isReached ? Palette.Signal : Palette.Line.WithAlpha(0.4f), 2).Color = isReached ? Palette.Signal : Palette.Ink800;
        _MarkIcon.Color = isReached ? Palette.OnSignal : Palette.TextLow;
        // Claimed is tested first, so a step that is both claimed and ready shows the check and
        // not the gift.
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
