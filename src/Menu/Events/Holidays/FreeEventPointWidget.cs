using Zeph.UI.Timers;

namespace Zeph.Events.Holidays;

/// <summary>The free tokens that a click brings every few hours: a button when they are ready, otherwise the time until then.</summary>
public sealed class FreeEventPointWidget : Widget
{
    Text _Amount = null!, _Title = null!;
    ItemPicture _Token = null!;
    RectTransform _Waiting = null!;
    Countdown _Countdown = null!;

    public Button ClaimButton { get; private set; } = null!;

    public static FreeEventPointWidget Build(IElement parent, UIIconsProviderService icons, Action claim)
    {
        var widget = parent.Panel().AsColumn(16, 24).Add(new FreeEventPointWidget());
        widget._Title = widget.Paragraph("", TextStyle.PanelTitle, Palette.TextHi);
        var goods = widget.Row(12, along: Align.Center);
        widget._Token = icons.Picture(goods).Sized(140, 110);
        widget._Amount = goods.Label("", TextStyle.Figure(44));
        widget.ClaimButton = widget.Button("", claim, icon: "gift").Says("Menu/BaseEvent/EventPanel/TakeFreePoints");
        widget._Waiting = widget.Row(12, along: Align.Center).Sized(0, 56);
        widget._Waiting.Label("", TextStyle.Row, Palette.TextMid).Says("Menu/BaseEvent/EventPanel/NextFreePoints");
        widget._Countdown = new Countdown(widget._Waiting);
        return widget;
    }

    public void Refresh(HolidayEventService holiday, string tokenName)
    {
        _Title.Says(Constants.MenuStringKeys.FreePointsAvailableKey, tokenName);
        _Token.Show(holiday.GetEventCurrencyItemTypeNameKey());
        _Amount.Write($"{holiday.FreePointsCount}");
        ClaimButton.Shown(holiday.FreePointsReady);
        _Waiting.Shown(!holiday.FreePointsReady);
        _Countdown.To(holiday.FreePointsTime);
    }
}
