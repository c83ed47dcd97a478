/*
 * Turns the stats of items into the numbers and texts that players see, by picking a formatter for
 * each stat. The formatter that _StatsService registers for a stat id comes first, then one chosen
 * by the type of the stored value. Lookups that start from a controller go through
 * GetFormatterForStat, whose null becomes 0 or an empty text. GetStatDisplay also compares two
 * controllers built by FirstStep, to learn whether rounding would hide an upgrade. Units are a
 * separate step on the finished number, and ability values use no formatter.
 */
using Quill.Stats;
using TamberLib;
using TamberLib.Fleet.Inventory;
using Zeph.Items;
using Zeph.Items.Stats;
using Zeph.Profile.Inventory;
using static Zeph.Localization.Constants.MenuStringKeys;

namespace Zeph.Cards.Stats;

/// <summary>Formats the stats of items for players. A stat that an item lacks has the value 0 and an empty text.</summary>
public sealed class StatsDisplayService
{
    /// <summary>
    /// Formatters compare absolute values with this: a converted value of 0.00005 gives an empty
    /// text, and a rate that small gives a period of 0 instead of a huge quotient.
    /// </summary>
    public const float StatEpsilon = 0.0001f;

    [Dependency] readonly StatControllerService _StatControllerService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly DistanceService _DistanceService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly StatsService _StatsService = null!;

    /// <summary>
    /// Filled in the constructor, because a field initializer cannot refer to VolleyDamage or the
    /// injected fields of this instance.
    /// </summary>
    readonly Dictionary<StatFormatterType, StatFormatterBase> _ComplexStatFormatters;

    readonly Dictionary<Type, StatFormatterBase> _DefaultStatFormatters = new()
    {
        [typeof(DefaultStat<float>)] = new FloatStatFormatter(roundResult: false),
        [typeof(DefaultStat<int>)] = new IntStatFormatter(),
        [typeof(DefaultStat<string>)] = new StringStatFormatter(),
    };

    /// <summary>
    /// The injected fields are still null while this runs, so the lambdas must read
    /// _DistanceService later, when a value is formatted.
    /// </summary>
    public StatsDisplayService() => _ComplexStatFormatters = new()
    {
        [StatFormatterType.FloatRoundStatFormatter] = new FloatStatFormatter(roundResult: true),
        [StatFormatterType.FloatStatFormatter] = new FloatStatFormatter(roundResult: false),
        [StatFormatterType.IntStatFormatter] = new IntStatFormatter(),
        [StatFormatterType.HorizontalDispersionFormatter] = new HorizontalDispersionFormatter(
            width => _DistanceService.GetShownLength(width)),
        [StatFormatterType.PeriodicityFormatter] = new PeriodicityFormatter(),
        [StatFormatterType.RangeFormatter] = new RangeFormatter(range => _DistanceService.GetShownDistance(range)),
        [StatFormatterType.LevelStatFormatter] = new LevelStatFormatter(),
        [StatFormatterType.ProjectileDamageStatFormatter] = new ProjectileDamageFormatter(),
        [StatFormatterType.DamageMultiplierStatFormatter] = new DamageMultiplierStatFormatter(VolleyDamage),
        [StatFormatterType.AbsStatFormatter] = new AbsStatFormatter(),
        [StatFormatterType.PercentFormatter] = new PercentFormatter(),
    };

    public string GetAbilityStatDisplayValue(AbilityDisplayStatType type, float value, float modifier)
    {
        if (type is AbilityDisplayStatType.Length)
            return _DistanceService.GetLengthText(ShownUnits.Metres(value));

        // Percentage turns 0.25 into 25, PercentageSubtract turns 1.25 with a modifier of 100 into
        // 25, and Inverse turns 4 with a modifier of 60 into 15.
        float shown = type switch
        {
            AbilityDisplayStatType.Percentage => value * 100,
            AbilityDisplayStatType.PercentageSubtract => value * 100 - modifier,
            AbilityDisplayStatType.Multiply => value * modifier,
            AbilityDisplayStatType.Inverse => modifier / value,
            _ => value,
        };
        // Keeps at most two decimals and no trailing zeros: 2.504 reads 2.5.
        return Math.Round((double)shown, 2).ToString(App.Current.Interface.Numbers);
    }

    /// <summary>
    /// The type check comes first, so a stat missing from the controller gives null even if a
    /// formatter is registered for its id.
    /// </summary>
    public StatFormatterBase? GetFormatterForStat(StatsController? stats, string statId) =>
        stats?.GetStatType(statId) is { } kind ? FormatterOf(statId) ?? _DefaultStatFormatters.GetValueOrDefault(kind) : null;

    public float GetStatValue(string? modelId, StatsController? stats, string statId) =>
        GetFormatterForStat(stats, statId)?.GetStatValue(modelId, stats!, statId) ?? 0;

    /// <summary>
    /// The bare number; <see cref="WithUnit"/> adds the rest. It has more decimals if they are needed to show each upgrade or level of the
    /// item, and then has them on every screen, so that a value always reads the same.
    /// </summary>
    public string GetStatDisplay(string? modelId, StatsController? stats, string statId) => GetFormatterForStat(stats, statId) switch
    {
        null => "",
        var formatter when formatter.RoundsAway(FirstStep(modelId, statId)) => formatter.GetExactValue(modelId, stats!, statId),
        var formatter => formatter.GetFormattedValue(modelId, stats!, statId),
    };

    /// <summary>
    /// Without a controller the type of the stat is unknown, so an unregistered stat is formatted
    /// as an unrounded float.
    /// </summary>
    [UnusedByGame]
    public string GetStatDisplay(string? modelId, float value, string statId) =>
        (FormatterOf(statId) ?? _DefaultStatFormatters[typeof(DefaultStat<float>)]).GetFormattedValue(modelId, value);

    public string GetStatMultDisplay(StatsController? stats, string statId) =>
        GetFormatterForStat(stats, statId)?.GetFormattedStatMult(stats!, statId) ?? "";

    public string GetStatName(string statId) => _Localization.Get(GetItemStatNameKey(statId));

    /// <summary>Many stats have no unit.</summary>
    public string WithUnit(string statId, string number)
    {
        // Matching on the formatter's class lets the unit follow the same conversion as the
        // number.
        string key = (FormatterOf(statId), _DistanceService.UsesMiles) switch
        {
            (RangeFormatter, true) => "Units/Miles",
            (HorizontalDispersionFormatter, true) => "Units/Feet",
            _ => "ItemStatUnit/" + statId,
        };
        // An empty number stays empty, so that a missing stat does not show a lone unit.
        return number.Length > 0 && _Localization.Has(key) ? _Localization.Format(key, number) : number;
    }

    /// <summary>
    /// Null also when the registered type has no entry in the dictionary; callers then fall back to
    /// a default formatter.
    /// </summary>
    StatFormatterBase? FormatterOf(string statId) =>
        _StatsService.TryGetStatFormatter(statId, out var type) ? _ComplexStatFormatters.GetValueOrDefault(type) : null;

    /// <summary>By how much the first upgrade or level changes a stat; 0 if none does.</summary>
    float FirstStep(string? modelId, string statId)
    {
        if (!_InventoryService.ZephInventoryDefsDict.TryGetValue(modelId ?? "", out var def))
            return 0;
        int mergeTier = def.Mergable ? def.Tier : 0;
        // Compares unrounded values at the item's own tier. If one point takes a rounded stat from
        // 10 to 10.4, the step of 0.4 makes GetStatDisplay choose the exact value.
        return ValueWith(points: 1) - ValueWith(points: 0);

        float ValueWith(int points) => GetStatValue(
            modelId, _StatControllerService.GetStatsController(modelId!, mergeTier, [(statId, points)]), statId);
    }

    /// <summary>
    /// Null makes the formatter multiply by 1, whereas a launched unit without damaging weapons
    /// yields 0 and so a damage of 0.
    /// </summary>
    float? VolleyDamage(string? modelId)
    {
        string? type = _InventoryService.InventoryDefsDict.GetValueOrDefault(modelId ?? "")?.Type;
        if (type is not (nameof(InventoryItemType.Pawn) or nameof(InventoryItemType.Satellite)))
            return null;

        // Two sockets of 100 damage with 3 rounds a volley, plus one socket of 50 fired singly,
        // give 650.
        return _StatsService.GetPawnWeaponSlots(modelId!).Sum(slot =>
            _StatControllerService.GetStatsController(slot.EquipItemModel) is { } weapon
            && weapon.TryGetStatValue(WeaponStatId.ProjectileDamage, out float damage) && damage > 0
                ? slot.SocketCount * damage * ProjectileDamageFormatter.RoundsOf(weapon, WeaponStatId.ProjectileDamage)
                : 0);
    }
}
