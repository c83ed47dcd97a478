using Quill.Configs;
using Quill.Protocol;
using Quill.Stats;
using TamberLib.Fleet.Inventory;

namespace Zeph.Items.Stats;

/// <summary>The effect of one upgrade point on a stat.</summary>
[ContentKind]
public sealed class BuffStatConfig : IConfig
{
    public InventoryItemSubtype ItemSubtype;
    public string StatId = "";
    public BuffValueType BuffType;
    public float BuffValue;
    public StatFormatterType StatFormater;

    string IConfig.Id => $"{ItemSubtype}_{StatId}";

    public float GetValue(int buffPoints) => BuffValue * buffPoints;
}

/// <summary>The effect of one level on a stat of a unit at a merge tier.</summary>
[ContentKind]
public sealed class MergeableBuffStatConfig : IConfig
{
    public InventoryItemSubtype ItemSubtype;
    public string StatId = "";
    public int MergeTier;
    public BuffValueType BuffType;
    public float BuffValue;
    public StatFormatterType StatFormater;

    string IConfig.Id => $"{ItemSubtype}_{StatId}_{MergeTier}";

    public float GetValue(int buffPoints) => BuffValue * buffPoints;
}

/// <summary>A buff that an escort gives its owner; <c>BuffedValue</c> is added for each of its levels.</summary>
public sealed class SatelliteBuffsConfig : IConfig
{
    public string BuffId = "";
    public string SatelliteTypeId = "";
    [Stat(nameof(StatType), typeof(DefaultStat<StatType>))] public StatType StatType;
    [Stat(nameof(ModificationType), typeof(DefaultStat<StatModificationType>))] public StatModificationType ModificationType;
    [Stat(nameof(ModificationValue), typeof(DefaultStat<float>))] public float ModificationValue;
    public BuffValueType ModificationTypeByLevel;
    [Stat(nameof(BuffedValue), typeof(DefaultStat<float>))] public float BuffedValue;

    string IConfig.Id => BuffId;
}
