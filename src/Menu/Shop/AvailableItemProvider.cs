using Quill.Signals;
using Quill.UI.Notifications;
using TamberLib.Tables;

namespace Zeph.Shop;

/// <summary>Counts what the shop still gives away today.</summary>
public sealed class AvailableItemProvider : BadgeNotificationProvider
{
    [Dependency] readonly ShopService _ShopService = null!;
    [Dependency] readonly RotatableShopService _RotatableShopService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    public override string Path => AvailableItemBadgeWidget.NEW_ITEM_PATH;

    public override void OnRegistered()
    {
        Recount();
        _SignalBus.Subscribe<ShopItemRefreshedSignal>(_ => Recount(), this);
    }

    public override void OnUnregistered() => _SignalBus.UnSubscribeFromAll(this);

    void Recount()
    {
        int daily = _ShopService.RotatableDescriptors
            .Where(slot => slot.Descriptor.PriceDescriptor.Free)
            .Sum(slot => _RotatableShopService.GetCanPurchaseCount(slot.Descriptor.Id));
        int packs = _ShopService.CurrencyShopDescriptors
            .Count(pack => pack.PriceDescriptor.Free && !IsKeys(pack) && _ShopService.GetPurchaseCurrencyItemAvailable(pack));
        Value.Value = daily + packs;
    }

    /// <summary>The roulettes have a shop of their own.</summary>
    static bool IsKeys(IAPPurchaseDescriptor pack) =>
        pack.MainItem.ItemId is CurrencyConstants.NormalRouletteKeyId or CurrencyConstants.PremiumRouletteKey;
}
