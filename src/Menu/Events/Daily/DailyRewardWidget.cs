using Zeph.Cards;

namespace Zeph.Events.Daily;

public enum DailyRewardTag { None, Available, Next, Claimed }

/// <summary>One day of the daily gifts: its number above its card.</summary>
public sealed class DailyRewardWidget : Widget
{
    Text _DayText = null!;
    ItemCardView _Card = null!;
    int _Day;

    public DailyRewardTag Tag { get; private set; }

    /// <param name="popCard">Puts the day's card into the given element.</param>
    public static DailyRewardWidget Build(IElement parent, int day, Func<IElement, ItemCardView> popCard)
    {
        var widget = parent.Column(10, across: Align.Center).Add(new DailyRewardWidget { _Day = day });
        widget._DayText = widget.Label("", TextStyle.Row);
        widget._Card = popCard(widget);
        return widget;
    }

    public void Refresh(DailyRewardTag tag)
    {
        Tag = tag;
        bool isToday = tag == DailyRewardTag.Available;
        _DayText.Says(isToday ? "Window/DailyRewardWindow/Today" : Constants.SharedStringKeys.DayText, _Day).Color = tag switch
        {
            DailyRewardTag.Available => Palette.Signal,
            DailyRewardTag.Claimed => Palette.TextLow,
            _ => Palette.TextHi,
        };
        _Card.Select(isToday);
        _Card.Mark = tag == DailyRewardTag.Claimed ? CardMark.Taken : CardMark.None;
    }
}
