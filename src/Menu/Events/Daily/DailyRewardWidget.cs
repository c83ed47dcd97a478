/*
 * Shows one day of the gift window as a label above an item card. The constructor builds both and
 * takes the card from the popCard callback. Text, colour and mark come only with Refresh, which
 * the window calls with a tag it has worked out.
 */
using Zeph.Cards;

namespace Zeph.Events.Daily;

public enum DailyRewardTag { None, Available, Next, Claimed }

/// <summary>One day of the daily gifts: its number above its card.</summary>
public sealed class DailyRewardWidget : Widget
{
    readonly Text _DayText;
    readonly ItemCardView _Card;
    readonly int _Day;

    /// <param name="popCard">Puts the day's card into the given element.</param>
    public DailyRewardWidget(IElement parent, int day, Func<IElement, ItemCardView> popCard)
    {
        _Day = day;
        parent.Column(10, across: Align.Center).Add(this);
        _DayText = this.Label("", TextStyle.Row);
        _Card = popCard(this);
    }

    /// <summary>
    /// Stays None, the enum's zero value, until the first Refresh.
    /// </summary>
    public DailyRewardTag Tag { get; private set; }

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
