namespace Zeph.Items.Stats;

/// <summary>The ids of the stats of a rating.</summary>
[UnusedByGame]
public static class ItemInfoStatId
{
    public const string PawnId = nameof(PawnId);
    public const string InfoStatId = nameof(InfoStatId);
    public const string InfoStatValue = nameof(InfoStatValue);
}

/// <summary>The ids of the stats of a bar on a card.</summary>
[UnusedByGame]
public static class DisplayedStatId
{
    public const string Display = nameof(Display);
    public const string StatMinValue = nameof(StatMinValue);
    public const string StatMaxValue = nameof(StatMaxValue);
    public const string DisplayType = nameof(DisplayType);
}

[UnusedByGame]
public static class BotStatId
{
    public const string Health = nameof(Health);
}

/// <summary>The ids of stats that any item may have.</summary>
[UnusedByGame]
public static class BaseStatId
{
    public const string PrefabPath = nameof(PrefabPath);
}
