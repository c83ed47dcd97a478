/*
 * Keeps the player's login dates, platform, acquisition data and real-money purchases in one
 * stored state. Shared commands write the login, acquisition and tester fields, while purchases
 * arrive as events: Load subscribes IAPBought to the modules that implement IBoughtIAP, so a
 * purchase raised before Load is not counted. LogIn also reaches outwards and hands the command's
 * time to the modules that implement IWaiting.
 */
using TamberLib.State.Commands;
using TamberLib.Trade.Shop;

namespace TamberLib.Progress.Players;

/// <summary>When and how the player came to the game, and what they have bought for real money.</summary>
public sealed class PlayerInfoModule(ISharedLogic logic) : SharedLogicModule<PlayerInfoModuleState>(logic), ILoadableModule
{
    /// <summary>A clock that shows an earlier day is behind, and must not be used to shorten any wait.</summary>
    static readonly DateTime _FirstRelease = new(2026, 12, 1, 0, 0, 0, DateTimeKind.Utc);

    [Dependency] readonly ShopModule _ShopModule = null!;

    public bool IsCreated => State.IsCreated;
    public long CreateDateTimestamp => State.CreateDate;
    public DevicePlatformType DevicePlatform => State.DevicePlatform;
    public bool Tester => State.Tester;

    public int IAPCount => State.IAPCount;
    public decimal IAPRealPointsSpent => State.IAPRealPointsSpent;
    public long LastPurchaseTicks => State.LastPurchaseTicks;

    public bool HasConversionData => State.ConversionDataState is not null;
    public bool NonOrganic => State.ConversionDataState is { NonOrganic: true };
    public string? MediaSource => State.ConversionDataState?.MediaSource;
    public string? Campaign => State.ConversionDataState?.Campaign;

    /// <summary>
    /// The list is created here as well as in Load, because ClearPlayerStates resets the state
    /// without reloading, and IAPBought adds to the list without a null check.
    /// </summary>
    public override void MakeDefaultState() => State = new PlayerInfoModuleState { PurchasedIAPs = [] };

    public void Load()
    {
        State.PurchasedIAPs ??= [];
        foreach (var shop in SharedLogic.ModulesByPriority().OfType<IBoughtIAP>())
            shop.IAPBought += IAPBought;
    }

    public int GetIAPCount(string shopIAPId) => Purchases(shopIAPId)?.PurchaseCount ?? 0;

    public long GetIAPLastPurchaseTicks(string shopIAPId) => Purchases(shopIAPId)?.LastPurchaseTicks ?? 0;

    [SharedCommand]
    public void LogIn(DevicePlatformType loginPlatform)
    {
        // Must be tested before the flag is set below, or the creation date would stay 0. Later
        // logins leave the date alone.
        if (!State.IsCreated)
            State.CreateDate = CommandTimestamp.Ticks;
        State.IsCreated = true;
        State.LastLogInDate = CommandTimestamp.Ticks;
        State.DevicePlatform = loginPlatform;
        if (CommandTimestamp < _FirstRelease)
            return;

        foreach (var module in SharedLogic.ModulesByPriority().OfType<IWaiting>())
            module.LimitWaits(CommandTimestamp);
    }

    [SharedCommand]
    public void SetAppsFlyerConversionData(bool nonOrganic, string? campaign, string? mediaSource) =>
        State.ConversionDataState = new ConversionDataState { NonOrganic = nonOrganic, Campaign = campaign, MediaSource = mediaSource };

    [SharedCommand]
    public void MarkPlayerIsTester() => State.Tester = true;

    void IAPBought(string shopItemId, string iapId)
    {
        State.IAPCount++;
        State.LastPurchaseTicks = CommandTimestamp.Ticks;
        // A purchase without a definition or a listed worth stops here, already counted in the
        // totals. IAPCount then rises by 1 while GetIAPCount for that pack stays the same.
        if (_ShopModule.GetPurchaseDef(shopItemId) is null || !_ShopModule.IapRealPointsDefsDict.TryGetValue(iapId, out var worth))
            return;

        State.IAPRealPointsSpent += Math.Max(0, worth.IAPRealPoints);
        // Entries are keyed by the shop item, not by iapId, so two shop items that share an iapId
        // are counted separately.
        if (Purchases(shopItemId) is not { } purchases)
        {
            purchases = new PurchasedIAPState { ShopIAPId = shopItemId };
            State.PurchasedIAPs!.Add(purchases);
        }

        purchases.LastPurchaseTicks = CommandTimestamp.Ticks;
        purchases.PurchaseCount++;
    }

    PurchasedIAPState? Purchases(string shopIAPId) => State.PurchasedIAPs?.Find(entry => entry.ShopIAPId == shopIAPId);
}
