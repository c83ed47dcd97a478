using Quill.Configs;
using Quill.Stats;
using TamberLib.Fleet.Inventory;

namespace Zeph.Items.Stats;

/// <summary>How one stat is written.</summary>
[ContentKind]
public sealed class StatFormatterConfig : IConfig
{
    public string StatId = "";
    public StatFormatterType StatFormatter;

    string IConfig.Id => StatId;
}

/// <summary>A bar on the cards of one family of items.</summary>
[ContentKind]
public sealed class DisplayedStatConfig : IConfig
{
    public InventoryItemSubtype ItemSubtype;
    public string StatId = "";
    [Stat(nameof(StatMaxValue), typeof(DefaultStat<float>))] public float StatMaxValue;
    [Stat(nameof(StatMinValue), typeof(DefaultStat<float>))] public float StatMinValue;
    public int Index;

    string IConfig.Id => $"{ItemSubtype}_{StatId}";
}

/// <summary>A line on the card of an ability.</summary>
[ContentKind]
public sealed class AbilityDisplayedStatConfig : IConfig
{
    public string Id = "";
    public string Stat = "";
    public AbilityDisplayStatType DisplayType;
    public float ValueModifier;
    public int Index;

    string IConfig.Id => $"{Id}_{Stat}";
}

/// <summary>The place of a rating on a pawn's card.</summary>
[ContentKind]
public sealed class InfoStatOrderConfig : IConfig
{
    [Stat(nameof(InfoStatId), typeof(DefaultStat<string>))] public string InfoStatId = "";
    public int Index;

    string IConfig.Id => InfoStatId;
}

/// <summary>One rating of a pawn.</summary>
[ContentKind]
public sealed class ItemInfoStatConfig : IConfig
{
    [Stat(nameof(PawnId), typeof(DefaultStat<string>))] public string PawnId = "";
    [Stat(nameof(InfoStatId), typeof(DefaultStat<string>))] public string InfoStatId = "";
    [Stat(nameof(InfoStatValue), typeof(DefaultStat<int>))] public int InfoStatValue;

    string IConfig.Id => $"{PawnId} {InfoStatId}";
}
