using TamberLib.Progress.Battles;

namespace Zeph.Match;

/// <summary>Turns a battle's quality into what the player sees: a wheel on which every grade has an equal part.</summary>
public sealed class BattleQualityService
{
    [Dependency] readonly BattleQualityModule _BattleQualityModule = null!;

    /// <summary>The figure for a quality, 1 being shown as 100 %.</summary>
    public float GetShowQualityValue(string battleType, float quality, int rank) =>
        RemapToVisualBattleQuality(battleType, quality, rank) * GetMaxVisualBattleQuality(battleType, rank);

    /// <summary>The figure for the full wheel: 100 % is where the last grade begins.</summary>
    public float GetMaxVisualBattleQuality(string battleType, int rank)
    {
        int count = GetGrades(battleType, rank).Count;
        return count > 1 ? count / (count - 1f) : 1;
    }

    public IReadOnlyList<BattleQualityTypeDef> GetGrades(string battleType, int rank) =>
        _BattleQualityModule.GetBattleQualityTypes(battleType, rank) ?? [];

    /// <summary>
    /// The share of the wheel. A grade's part begins at that grade's threshold, so the grade that is shown is the one that is paid.
    /// </summary>
    public float RemapToVisualBattleQuality(string battleType, float quality, int rank)
    {
        var grades = GetGrades(battleType, rank);
        float upper = 1;
        foreach (var (index, grade) in grades.Index().Reverse())
        {
            float lower = (float)grade.BattleQuality;
            if (quality >= lower)
                return (index + (upper > lower ? Maths.Clamp01((quality - lower) / (upper - lower)) : 1)) / grades.Count;
            upper = lower;
        }

        return grades.Count > 0 ? 0 : quality;
    }
}
