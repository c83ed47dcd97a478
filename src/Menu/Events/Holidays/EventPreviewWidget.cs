/*
 * Fills a port tile from HolidayEventService. The constructor builds the parts and Refresh sets
 * their values, so the owner must call it at the start and after a change in event, points or
 * claims. Refresh first settles whether the tile is shown, then writes what a running event needs,
 * and last takes one of two ways: completed, or tokens with a badge.
 */
using Zeph.Shell.Port;
using Zeph.UI.Timers;

namespace Zeph.Events.Holidays;

/// <summary>The port's tile for the holiday: its name and ship, the player's tokens, and a dot while there is something to do.</summary>
public sealed class EventPreviewWidget : ScreenWidget
{
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly UIIconsProviderService _Icons = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;

    readonly PortTile _Tile;
    readonly LocalizeText _Hint;
    readonly ItemPicture _ShipView;
    readonly Countdown _Countdown;

    public EventPreviewWidget(IElement place, Action clicked)
    {
        _Tile = new PortTile(place, Palette.Info, clicked).Named("holiday");
        _Tile.Add(this);
        // Comes before the first use of _Icons, which is null until the dependencies are filled
        // in.
        Connect();
        _ShipView = _Icons.Picture(_Tile.Art).Stretch(new Insets(0, 22, 4, 0));
        _Tile.Lines.Spacer();
        _Countdown = new Countdown(_Tile.Lines, size: 14);
        var hint = _Tile.Add(new Tooltip());
        _Hint = _Tile.Add(new LocalizeText(text => hint.Sentence = text));
    }

    public Button Button => _Tile.Button;

    public void Refresh()
    {
        this.Shown(_HolidayEventService is { HasEvent: true, CanShowEvent: true });
        // A hidden tile keeps its old contents, which the next Refresh that shows it overwrites.
        if (!Object.Active || _HolidayEventService.CurrentEvent is not { } holiday)
            return;

        _Tile.Tint = _HolidayEventService.GetPreviewColor(holiday.Id);
        _Tile.Title.Says(Constants.MenuStringKeys.GetPreviewEventName(holiday.Type));
        // Null when the event does not ask for its main reward or has none; the picture then gets
        // only the list of reward ids.
        string? shownReward = holiday.MainReweardOnPreview ? _HolidayEventService.GetMainRewardDef()?.ItemId : null;
        _ShipView.Show(shownReward, _HolidayEventService.GetRewardIds());
        _Countdown.CountDownTo(holiday.EndTime);

        if (_HolidayEventService.EventIsCompleted)
        {
            _Tile.Subtitle.Says("Menu/BaseEvent/PortWidget/Completed");
            _Hint.UpdateText("Menu/BaseEvent/EventPanel/EventCompleted");
            _Tile.Badge.Count = 0;
            return;
        }

        string tokens = _TextIcons.Price(_HolidayEventService.GetEventCurrencyItemTypeNameKey(), _HolidayEventService.AvailableEventPoints);
        _Tile.Subtitle.Says(Constants.MenuStringKeys.PreviewAvailableEventPointsKey, tokens);
        _Hint.UpdateText("Menu/BaseEvent/ShipPoints/Hint");
        // One of the three is enough: with no points but free ones ready, the count is still null,
        // which shows the dot.
        bool somethingWaits = _HolidayEventService.FreePointsReady || _HolidayEventService.AvailableEventPoints > 0
            || _HolidayEventService.ClaimableCosts.Count > 0;
        _Tile.Badge.Count = somethingWaits ? null : 0;
    }
}
