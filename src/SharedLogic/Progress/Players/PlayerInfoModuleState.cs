namespace TamberLib.Progress.Players;

/// <summary>The numbers are stored.</summary>
public enum DevicePlatformType { None = 0, Android = 1, IOS = 2 }

/// <summary>All times are UTC ticks.</summary>
[MessagePackObject]
public sealed class PlayerInfoModuleState
{
    [Key(0)] public long CreateDate;
    [Key(1)] public long LastLogInDate;
    [Key(2)] public bool IsCreated;
    [Key(3)] public int IAPCount;
    [Key(4)] public long LastPurchaseTicks;
    [Key(6)] public decimal IAPRealPointsSpent;

    /// <summary>Missing in older states.</summary>
    [Key(7)] public List<PurchasedIAPState>? PurchasedIAPs;

    [Key(8)] public ConversionDataState? ConversionDataState;
    [Key(9)] public DevicePlatformType DevicePlatform;
    [Key(10)] public bool Tester;
}

/// <summary>How often one pack was bought for real money.</summary>
[MessagePackObject]
public sealed class PurchasedIAPState
{
    [Key(0)] public string? ShopIAPId;
    [Key(1)] public long LastPurchaseTicks;
    [Key(2)] public int PurchaseCount;
}

/// <summary>How the player came to the game.</summary>
[MessagePackObject]
public sealed class ConversionDataState
{
    [Key(0)] public bool NonOrganic;
    [Key(1)] public string? MediaSource;
    [Key(2)] public string? Campaign;
}
