namespace TamberLib.Trade.Roulettes;

/// <summary>The running season. Before the first there are no roulettes, and its id is 0.</summary>
[MessagePackObject]
public sealed class DropRouletteModuleState
{
    [Key(0)] public DropRouletteState? NormalDropRoulette;
    [Key(1)] public DropRouletteState? PremiumDropRoulette;
    [Key(2)] public long EndTimestamp;

    /// <summary>In seconds.</summary>
    [Key(3)] public int Duration;

    [Key(4)] public int SeasonId;

    /// <summary>The normal keys that expired with it.</summary>
    [Key(5)] public int LapsedKeys;

    /// <summary>The season that was left last. A changed clock may lead back into it.</summary>
    [Key(6)] public DropRouletteModuleState? Past;

    /// <summary>The normal keys that expired with earlier seasons, until the player has been told.</summary>
    [Key(7)] public int UnseenLapsedKeys;

    public bool IsExpired(long ticks) => ticks >= EndTimestamp;
}

/// <summary>One roulette with the player's progress this season.</summary>
[MessagePackObject]
public sealed class DropRouletteState
{
    [Key(0)] public List<DropRouletteSlotState> Slots = [];
    [Key(1)] public string DropRouletteId = "";
    [Key(2)] public int AlreadyRotatedCount;

    [IgnoreMember] public bool DropRouletteHasRewards => Slots.Exists(slot => slot.CanTakeMore);

    /// <summary>A roulette that has never been spun.</summary>
    public static DropRouletteState Fresh(string rouletteId, IEnumerable<DropRoulettePoolDef> prizes) =>
        new() { DropRouletteId = rouletteId, Slots = [.. prizes.Select(SlotFor)] };

    static DropRouletteSlotState SlotFor(DropRoulettePoolDef prize) => new()
    {
        Id = prize.Id,
        Item = new DropRouletteItem { ItemTypeId = prize.ItemTypeId, Amount = prize.Amount },
        PickUpCount = prize.PickUpCount,
        Featured = prize.Featured,
        TargetRoll = prize.TargetRoll,
        Weight = prize.Weight,
        FeaturedMessage = prize.FeaturedMessage,
    };
}

/// <summary>A <see cref="DropRoulettePoolDef"/> as it was when the season began, or more generous, and how often it has been won.</summary>
[MessagePackObject]
public sealed class DropRouletteSlotState
{
    [Key(0)] public DropRouletteItem Item = new();
    [Key(1)] public int PickUpCount;
    [Key(2)] public int TakenCount;
    [Key(3)] public bool Featured;
    [Key(4)] public string Id = "";
    [Key(5)] public int TargetRoll;
    [Key(6)] public int Weight;

    /// <summary>The number of the last spin that won it.</summary>
    [Key(7)] public int LastTakenRoll;

    [Key(8)] public bool FeaturedMessage;

    [IgnoreMember] public bool CanTakeMore => PickUpCount < 0 || TakenCount < PickUpCount;

    /// <summary>A prize with a target roll comes within this many spins: the last spin before its target must give it.</summary>
    [IgnoreMember] public int MostSpins => Math.Max(TargetRoll - 1, 1);

    /// <summary>Whether the spin with this number must give it.</summary>
    public bool ForceGive(int rotation) => TargetRoll >= 1 && rotation - LastTakenRoll >= MostSpins;
}

/// <summary>The contents of a slot.</summary>
[MessagePackObject]
public sealed class DropRouletteItem
{
    [Key(0)] public string ItemTypeId = "";
    [Key(1)] public int Amount;
}
