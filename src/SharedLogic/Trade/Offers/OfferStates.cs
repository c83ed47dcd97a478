namespace TamberLib.Trade.Offers;

/// <summary>Which offers are shown, and the history of each. All times are UTC ticks, with 0 for never.</summary>
[MessagePackObject]
public sealed class OffersModuleState
{
    [Key(0)] public SortedMap<OfferState> OffersStates = [];
    [Key(1)] public List<OfferSlotState> CurrentOffers = [];
    [Key(2)] public SortedMap<OfferGroupState> OffersGroupsStates = [];
    [Key(3)] public SortedMap<OfferTriggerState> OffersTriggersStates = [];

    public override string ToString() =>
        $"OffersStates {string.Join(", ", OffersStates.Values)} CurrentOffers {string.Join(", ", CurrentOffers)} "
        + $"OffersGroupsStates {string.Join(", ", OffersGroupsStates.Values)}";
}

/// <summary>The history of one offer.</summary>
[MessagePackObject]
public sealed class OfferState
{
    [Key(0)] public string Id = "";
    [Key(1)] public int PurchaseCount;
    [Key(2)] public long LastCooldownStartTimeTicks;
    [Key(3)] public long LastOfferStartTimeTicks;

    /// <summary>How often it has been put into a slot.</summary>
    [Key(4)] public int GenerateCount;

    [IgnoreMember] public DateTime LastCooldownStartTime => new(LastCooldownStartTimeTicks, DateTimeKind.Utc);
    [IgnoreMember] public DateTime LastOfferStartTime => new(LastOfferStartTimeTicks, DateTimeKind.Utc);

    public override string ToString() =>
        $"Id {Id} PurchaseCount {PurchaseCount} LastBoughtTimeTicks {LastCooldownStartTime} "
        + $"LastOfferStartTime {LastOfferStartTime} GenerateCount {GenerateCount}";
}

/// <summary>One slot, and the offer in it.</summary>
[MessagePackObject]
public sealed class OfferSlotState
{
    [Key(0)] public string Id = "";

    /// <summary>Null while the slot is empty.</summary>
    [Key(1)] public string? OfferId;

    public override string ToString() => $"Id {Id} OfferId {OfferId}";
}

/// <summary>When something of a group was last bought.</summary>
[MessagePackObject]
public sealed class OfferGroupState
{
    [Key(0)] public string Id = "";
    [Key(1)] public long LastOfferPurchaseUTCTicks;

    [IgnoreMember] public DateTime LastOfferPurchaseUTC => new(LastOfferPurchaseUTCTicks, DateTimeKind.Utc);

    public override string ToString() => $"Id {Id} LastOfferPurchaseUTCTicks {LastOfferPurchaseUTCTicks}";
}

/// <summary>An event that the game has reported.</summary>
[MessagePackObject]
public sealed class OfferTriggerState
{
    [Key(0)] public long LastOccurrenceTimeTicks;

    /// <summary>In ticks.</summary>
    [Key(1)] public long TriggerLifeTime;

    /// <summary>A condition has checked it, so it is removed at the end of the refresh.</summary>
    [Key(2)] public bool Done;
}
