using Quill.Toolbox;
using TamberLib.Tables;
using TamberLib.Trade.Shop;
using Zeph.Events.Holidays;

namespace Zeph.Shop;

/// <summary>The ribbon that shows how many tokens of the current holiday come with a pack. Hidden if the player cannot use them.</summary>
public sealed class ShopItemEventMarkerView : ScreenWidget
{
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly TextIconRegister _TextIcons = null!;
    [Dependency] readonly ShopModule _ShopModule = null!;

    readonly Shape _View;
    readonly Text _CountText;
    int _Bonus;
    bool _Initialized;

    public ShopItemEventMarkerView(IElement parent)
    {
        parent.Row().Named("event bonus").Add(this);
        _View = Ribbon.Plate(this, Palette.Ink900.WithAlpha(0.86f)).Bordered(Palette.Good.WithAlpha(0.7f)).Shown(false);
        _CountText = _View.WithHint("Shop/EventBonus").Label("", TextStyle.Figure(16), Palette.Good);
    }

    /// <param name="shopItemId">Empty for no pack.</param>
    public void Setup(string shopItemId)
    {
        if (!_Initialized)
            Connect();
        _Initialized = true;

        var lines = _ShopModule.GetPurchaseDef(shopItemId)?.PackDefs ?? [];
        _Bonus = lines.FirstOrDefault(line => line.ItemId == CurrencyConstants.HolidayCurrencyItemId)?.Count ?? 0;
        Refresh();
    }

    protected override void OnConnected()
    {
        Listen<HolidayEventStartSignal>(_ => Refresh());
        Listen<ChangeCanShowEventSignal>(_ => Refresh());
        Listen<ClaimEventRewardSignal>(_ => Refresh());
        Listen<HolidayEventFinishSignal>(_ => _View.Shown(false));
    }

    void Refresh()
    {
        _CountText.Value = $"+{_Bonus.ToSpacedString()} {_TextIcons.GetGlyphIcon(_HolidayEventService.GetEventCurrencyItemTypeNameKey())}";
        _View.Shown(_Bonus > 0 && _HolidayEventService.TakesTokens);
    }
}
