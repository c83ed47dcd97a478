using Quill.Services;
using Quill.Stats;
using TamberLib.Fleet.Inventory;

namespace Zeph.Items.Stats;

/// <summary>Turns upgrade points and levels into buffs. Each call creates new ones, since a buff belongs to one stat.</summary>
public sealed class BuffStatService : ILoadableService
{
    [Dependency] readonly StatsService _StatsService = null!;

    public void Load() { }

    [UnusedByGame]
    public bool HasBuff(string statId, InventoryItemSubtype subtype) => _StatsService.TryGetBuffStats(subtype, statId, out _);

    /// <summary>The effect of upgrade points on a stat; null if there is none.</summary>
    public BuffBase? GetBuff(string statId, InventoryItemSubtype subtype, int buffPoints) =>
        _StatsService.TryGetBuffStats(subtype, statId, out var config) ? config.BuffType.GetBuffByType(config.GetValue(buffPoints)) : null;

    /// <summary>The effect of levels on a stat of a merged unit; null if there is none.</summary>
    public BuffBase? GetMergeableBuff(string statId, InventoryItemSubtype subtype, int mergeTier, int buffPoints)
    {
        if (statId == PawnStatId.Level)
            return new IntAbsoluteBuff(buffPoints);
        return _StatsService.TryGetMergableBuffStats(subtype, statId, mergeTier, out var config)
            ? GetMergeableBuff(config, buffPoints)
            : null;
    }

    public BuffBase? GetMergeableBuff(MergeableBuffStatConfig config, int buffPoints) =>
        config.BuffType.GetBuffByType(config.GetValue(buffPoints));

    /// <summary>All buffs that a unit gets from its level, the level itself last.</summary>
    public List<(string StatId, BuffBase? Buff)> GetMergeableBuffsByLevel(InventoryItemSubtype subtype, int mergeTier, int level)
    {
        if (level <= 0 || _StatsService.GetBuffedStatsByTier(subtype, mergeTier) is not { } configs)
            return [];
        var buffs = configs.Select(config => (config.StatId, GetMergeableBuff(config, level)));
        return [.. buffs, (PawnStatId.Level, new IntAbsoluteBuff(level))];
    }
}

/// <summary>Makes a buff from the name of its kind.</summary>
public static class BuffsExtension
{
    /// <summary>Null for the kinds that need more than one value.</summary>
    public static BuffBase? GetBuffByType(this BuffValueType type, float value) => type switch
    {
        BuffValueType.NumericAbsolute => new AbsoluteBuff(value),
        BuffValueType.NumericPercentage => new PercentageBuff(value),
        BuffValueType.NumericReplacing => new ReplacingBuff(value),
        BuffValueType.IntNumericAbsolute => new IntAbsoluteBuff(value),
        BuffValueType.IntNumericPercentage => new IntPercentageBuff(value),
        _ => null,
    };
}
