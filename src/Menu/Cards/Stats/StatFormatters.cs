using Quill.Stats;
using Quill.Toolbox;
using Zeph.Items.Stats;

namespace Zeph.Cards.Stats;

/// <summary>Converts the value of a stat to the number that players see. A value too small to matter gives an empty text.</summary>
public abstract class StatFormatterBase
{
    /// <summary>The value for drawing bars.</summary>
    public virtual float GetStatValue(string? modelId, StatsController stats, string statId) =>
        IsWhole(stats, statId) ? stats.GetStatValue<int>(statId) : stats.GetStatValue<float>(statId);

    /// <summary>Formats the sum of the stat over the controller and its children.</summary>
    public virtual string GetFormattedValue(string? modelId, StatsController stats, string statId) => GetFormattedValue(modelId,
        IsWhole(stats, statId) ? stats.GetStatValuesInChildren<int>(statId).Sum() : stats.GetStatValuesInChildren<float>(statId).Sum());

    public virtual string GetFormattedValue(string? modelId, float value)
    {
        float shown = CalculateResult(modelId, value);
        return MathF.Abs(shown) > StatsDisplayService.StatEpsilon ? shown.ToSpacedString() : "";
    }

    public virtual string GetFormattedStatMult(StatsController stats, string statId) => "";

    /// <summary>Whether a change of the stat is lost in rounding, so that <see cref="GetExactValue"/> is needed to show it.</summary>
    public virtual bool RoundsAway(float change) => false;

    public virtual string GetExactValue(string? modelId, StatsController stats, string statId) => GetFormattedValue(modelId, stats, statId);

    protected abstract float CalculateResult(string? modelId, float value);

    static bool IsWhole(StatsController stats, string statId) => stats.GetStatType(statId) == typeof(DefaultStat<int>);
}

public class FloatStatFormatter(bool roundResult) : StatFormatterBase
{
    public override bool RoundsAway(float change) => roundResult && MathF.Abs(change) is > 0 and < 1;

    public override string GetExactValue(string? modelId, StatsController stats, string statId) =>
        GetStatValue(modelId, stats, statId).ToSpacedString();

    protected override float CalculateResult(string? modelId, float value) => roundResult ? MathF.Round(value) : value;
}

public sealed class IntStatFormatter : StatFormatterBase
{
    protected override float CalculateResult(string? modelId, float value) => (int)value;
}

/// <summary>Shows a level of 0 as well.</summary>
public class LevelStatFormatter : StatFormatterBase
{
    public override string GetFormattedValue(string? modelId, float value) => ((int)CalculateResult(modelId, value)).ToSpacedString();

    protected override float CalculateResult(string? modelId, float value) => value;
}

public sealed class AbsStatFormatter : LevelStatFormatter
{
    public override float GetStatValue(string? modelId, StatsController stats, string statId) =>
        MathF.Abs(base.GetStatValue(modelId, stats, statId));

    protected override float CalculateResult(string? modelId, float value) => MathF.Abs(value);
}

/// <summary>The width in whole metres or feet that an angle to either side covers at 5 km.</summary>
public sealed class HorizontalDispersionFormatter(Func<float, int> shownLength) : StatFormatterBase
{
    const float Distance = 5000;

    protected override float CalculateResult(string? modelId, float value) => shownLength(MathF.Tan(value) * 2 * Distance);
}

/// <summary>Converts a rate to the seconds between two events.</summary>
public sealed class PeriodicityFormatter : StatFormatterBase
{
    protected override float CalculateResult(string? modelId, float value) =>
        MathF.Abs(value) > StatsDisplayService.StatEpsilon ? 1 / value : 0;
}

/// <summary>In kilometres, or in miles if the player prefers them.</summary>
public sealed class RangeFormatter(Func<float, float> shownDistance) : StatFormatterBase
{
    const float LastDigit = 0.01f;

    public override bool RoundsAway(float change) => MathF.Abs(shownDistance(change)) is > 0 and < LastDigit;

    public override string GetExactValue(string? modelId, StatsController stats, string statId) =>
        CalculateResult(modelId, GetStatValue(modelId, stats, statId)).ToSpacedString(decimals: 3);

    protected override float CalculateResult(string? modelId, float value) => shownDistance(value);
}

/// <summary>A chance or a factor in per cent.</summary>
public sealed class PercentFormatter : StatFormatterBase
{
    protected override float CalculateResult(string? modelId, float value) => value * 100;
}

/// <summary>The damage of one round, with the number of rounds in a volley beside it.</summary>
public sealed class ProjectileDamageFormatter() : FloatStatFormatter(roundResult: true)
{
    /// <summary>1 for any other stat, and for a weapon that fires round by round.</summary>
    public static int RoundsOf(StatsController stats, string statId) =>
        IsVolley(stats, statId) ? stats.GetStatValue<int>(WeaponStatId.MagasinSize) : 1;

    public override string GetFormattedStatMult(StatsController stats, string statId) =>
        IsVolley(stats, statId) ? $"×{RoundsOf(stats, statId)}" : "";

    static bool IsVolley(StatsController stats, string statId) =>
        statId == WeaponStatId.ProjectileDamage && stats.TryGetStatValue(WeaponStatId.Volley, out bool volley) && volley;
}

/// <summary>The damage that a launched unit deals when each of its weapons fires once.</summary>
/// <param name="volleyDamage">The damage of a model before its multiplier; null for a model that is not a launched unit.</param>
public sealed class DamageMultiplierStatFormatter(Func<string?, float?> volleyDamage) : FloatStatFormatter(roundResult: true)
{
    public override float GetStatValue(string? modelId, StatsController stats, string statId) =>
        base.GetStatValue(modelId, stats, statId) * (volleyDamage(modelId) ?? 1);

    protected override float CalculateResult(string? modelId, float value) =>
        base.CalculateResult(modelId, value * (volleyDamage(modelId) ?? 1));
}

public sealed class StringStatFormatter : StatFormatterBase
{
    public override float GetStatValue(string? modelId, StatsController stats, string statId) => 0;

    public override string GetFormattedValue(string? modelId, StatsController stats, string statId) =>
        stats.GetStatValue<string>(statId).ToUpperInvariant();

    protected override float CalculateResult(string? modelId, float value) => value;
}
