using Quill.Stats;
using TamberLib.Fleet.Upgrades;

namespace Zeph.Cards.Info;

/// <summary>One side of a comparison; empty if it has no stats.</summary>
public readonly record struct ItemStats(string? ModelId, StatsController? Stats);

/// <summary>What a pane compares: the main stats are shown as the new values, the additional ones as the present values.</summary>
/// <param name="MainItemId">Null when a template is shown.</param>
public readonly record struct StatsData(string? MainItemId, ItemStats MainStats, ItemStats AdditionalStats, Action<string>? UpgradeAction);

/// <summary>A bar of the stats block. If less is better, the minimum is above the maximum.</summary>
public sealed record StatRow(string StatId, string StatName, float MinValue, float MaxValue, float CurrentValue, string CurrentDisplayValue)
{
    public float DeltaValue { get; init; }

    /// <summary>Empty when nothing is compared.</summary>
    public string NewDisplayValue { get; init; } = "";

    /// <summary>What the ship's escorts add.</summary>
    public float ExternalValue { get; init; }

    /// <summary>Whether the compared items are for the same targets. Otherwise neither of their values is the better one.</summary>
    public bool HasSameTargets { get; init; } = true;

    public bool? IsBetter => HasSameTargets ? DeltaValue > 0 == MaxValue > MinValue : null;
}

/// <summary>A stat that can be upgraded.</summary>
/// <param name="UpgradeCount">The most upgrades that the item takes.</param>
public sealed record UpgradeStatRow(string StatId, string StatName, int UpgradeCount)
{
    /// <summary>Whether the stat has upgrades at all.</summary>
    public bool Upgradeble { get; init; }

    /// <summary>Whether another upgrade is left, even if the player cannot pay for it.</summary>
    public bool CanUpgrade { get; init; }

    public IReadOnlyList<UpgradeType> Upgrades { get; init; } = [];
    public int PosibleUpgradeId { get; init; } = -1;
    public string CurrentDisplayValue { get; init; } = "";
    public string NewDisplayValue { get; init; } = "";
    public string StatMultDisplayValue { get; init; } = "";

    /// <summary>Whether this row already shows the value of a stat, so that the stat needs no bar.</summary>
    public bool Shows(string statId) => StatId == statId && CurrentDisplayValue.Length > 0;
}

public sealed record ItemSlotInfo(string SlotTypeName, string Icon, int Count);

public sealed record StatInfo(string StatName, string StatValue);

/// <summary>An ability of a ship or unit, or what an escort gives its owner.</summary>
public sealed record ItemAbilityInfo(string AbilityName, string Icon, string Description)
{
    public bool PassiveAbility { get; init; }
    public bool Buff { get; init; }

    /// <summary>Whether the compared item has nothing of this kind.</summary>
    public bool IsNew { get; init; }

    public string LvlChangeText { get; init; } = "";
}
