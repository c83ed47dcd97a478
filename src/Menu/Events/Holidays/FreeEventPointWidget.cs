using Zeph.UI.Timers;

namespace Zeph.Events.Holidays;

/// <summary>The free tokens that a click brings every few hours: a button when they are ready, otherwise the time until then.</summary>
public sealed class FreeEventPointWidget : Widget
{
    readonly Text _Amount, _Title;
    readonly ItemPicture _Token;
    readonly RectTransform _Waiting;
    readonly Countdown _Countdown;

    public FreeEventPointWidget(IElement parent, UIIconsProviderService icons, Action claim)
    {
        parent.Panel().AsColumn(16, 24).Add(this);
        _Title = this.Paragraph("", TextStyle.PanelTitle, Palette.TextHi);
        var goods = this.Row(12, along: Align.Center);
        _Token = icons.Picture(goods).Sized(140, 110);
        _Amount = goods.Label("", TextStyle.Figure(44));
        ClaimButton = this.Button("", claim, icon: "gift").Says("Menu/BaseEvent/EventPanel/TakeFreePoints");
        _Waiting = this.Row(12, along: Align.Center).Sized(0, 56);
        _Waiting.Label("", TextStyle.Row, Palette.TextMid).Says("Menu/BaseEvent/EventPanel/NextFreePoints");
        _Countdown = new Countdown(_Waiting);
    }

    public Button ClaimButton { get; }

    public void Refresh(HolidayEventService holiday, string tokenName)
    {
        _Title.Says(Constants.MenuStringKeys.FreePointsAvailableKey, tokenName);
        _Token.Show(holiday.GetEventCurrencyItemTypeNameKey());
        _Amount.Write($"{holiday.FreePointsCount}");
        ClaimButton.Shown(holiday.FreePointsReady);
        _Waiting.Shown(!holiday.FreePointsReady);
        _Countdown.CountDownTo(holiday.FreePointsTime);
    }
}
