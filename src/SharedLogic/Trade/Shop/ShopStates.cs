namespace TamberLib.Trade.Shop;

/// <summary>The current content of the daily shop.</summary>
[MessagePackObject]
public sealed class RotatableShopState
{
    [Key(0)] public long LastRefreshTimestamp;
    [Key(1)] public List<RotatableShopSlotState> Slots = [];

    /// <summary>Paid rotations since the last free one.</summary>
    [Key(2)] public int PurchasedRotationCounter;
}

/// <summary>One slot of the daily shop.</summary>
[MessagePackObject]
public sealed class RotatableShopSlotState
{
    [Key(0)] public string SlotId = "";

    /// <summary>The id of a <see cref="RotatableShopSlotPoolDef"/>, not of a shop item; null while the slot is empty.</summary>
    [Key(1)] public string? SlotShopItemId;

    [Key(2)] public int PurchaseCount;
}

/// <summary>Today's purchases in the currency shop.</summary>
[MessagePackObject]
public sealed class ZephShopModuleState
{
    [Key(0)] public CurrencyShopState CurrencyShopItems = new();
}

/// <summary>The packs of the currency shop since its last reset.</summary>
[MessagePackObject]
public sealed class CurrencyShopState
{
    [Key(0)] public long LastRefreshTimestamp;
    [Key(1)] public List<CurrencyShopItemState> Items = [];
}

/// <summary>How often one pack has been bought since the last reset.</summary>
[MessagePackObject]
public sealed class CurrencyShopItemState
{
    [Key(0)] public string ShopItemId = "";
    [Key(2)] public int PurchaseCount;
}

/// <summary>The web payment in progress, if any.</summary>
[MessagePackObject]
public sealed class UKassaModuleState
{
    [Key(0)] public UKassaPayment? ActivePayment;
}

/// <summary>A payment that the player has begun in the browser.</summary>
[MessagePackObject]
public sealed class UKassaPayment
{
    [Key(0)] public string PaymentId = "";
    [Key(1)] public string IapId = "";

    /// <summary>The shop item.</summary>
    [Key(2)] public string PurchaseId = "";

    [Key(3)] public decimal Price;
    [Key(4)] public string IsoCode = "";
    [Key(5)] public bool IsTest;
}

[MessagePackObject]
public sealed class ShopModuleState;

/// <summary>The store's latest deliveries.</summary>
[MessagePackObject]
public sealed class IAPShopModuleState
{
    /// <summary>The store's ids, oldest first.</summary>
    [Key(0)] public List<string> Transactions = [];
}

[MessagePackObject]
public sealed class CashbackModuleState;
