/*
 * Keeps the player's creation date, device, tester mark, advertising source and real-money
 * purchases. The properties read straight from the state, the shared commands change it, and the
 * two purchase queries go through one search by shop id. A state comes either from
 * MakeDefaultState or from storage, and Load then makes sure that the purchase list exists.
 */
using TamberLib.Commands;
using TamberLib.Modules;

namespace TamberLib.Players;

/// <summary>When and how the player came, and what they have bought for real money.</summary>
public sealed class PlayerInfoModule(ISharedLogic logic) : SharedLogicModule<PlayerInfoModuleState>(logic), ILoadableModule
{
    public bool IsCreated => State.IsCreated;
    public long CreateDateTimestamp => State.CreateDate;
    public DevicePlatformType DevicePlatform => State.DevicePlatform;
    public bool Tester => State.Tester;

    public int IAPCount => State.IAPCount;
    public decimal IAPRealPointsSpent => State.IAPRealPointsSpent;
    public long LastPurchaseTicks => State.LastPurchaseTicks;

    public bool HasConversionData => State.ConversionDataState is not null;
    /// <summary>
    /// False also when no conversion data has arrived; HasConversionData tells the two cases apart.
    /// </summary>
    public bool NonOrganic => State.ConversionDataState is { NonOrganic: true };
    public string? MediaSource => State.ConversionDataState?.MediaSource;
    public string? Campaign => State.ConversionDataState?.Campaign;

    public override void MakeDefaultState() => State = new PlayerInfoModuleState { PurchasedIAPs = [] };

    public void Load()
    {
        // A state without the list gets an empty one, while an existing list is kept.
        State.PurchasedIAPs ??= [];
    }

    public int GetIAPCount(string shopIAPId) => Purchases(shopIAPId)?.PurchaseCount ?? 0;

    /// <summary>
    /// Zero means that nothing was bought under this id.
    /// </summary>
    public long GetIAPLastPurchaseTicks(string shopIAPId) => Purchases(shopIAPId)?.LastPurchaseTicks ?? 0;

    [SharedCommand]
    public void LogIn(DevicePlatformType loginPlatform)
    {
        // The flag must be tested before it is set below. Only the first login fixes the creation
        // date; later ones change just the login date and the platform.
        if (!State.IsCreated)
            State.CreateDate = CommandTimestamp.Ticks;
        State.IsCreated = true;
        State.LastLogInDate = CommandTimestamp.Ticks;
        State.DevicePlatform = loginPlatform;
    }

    /// <summary>
    /// Replaces the whole record, so a null campaign or source erases an earlier one.
    /// </summary>
    [SharedCommand]
    public void SetAppsFlyerConversionData(bool nonOrganic, string? campaign, string? mediaSource) =>
        State.ConversionDataState = new ConversionDataState { NonOrganic = nonOrganic, Campaign = campaign, MediaSource = mediaSource };

    [SharedCommand]
    public void MarkPlayerIsTester() => State.Tester = true;

    PurchasedIAPState? Purchases(string shopIAPId) => State.PurchasedIAPs?.Find(entry => entry.ShopIAPId == shopIAPId);
}
