namespace TamberLib.Fleet.Upgrades;

/// <summary>Finds the step of a stat that is to be attempted next.</summary>
public interface ICalculatePossibleUpgradeIdProcessor
{
    /// <summary>Negative when nothing is left to gain.</summary>
    int CalculatePossibleUpgradeId(List<UpgradeType> upgrades, int maxUpgradeCount);
}

/// <summary>The first missing step; if none is missing, the first that is not ultra yet.</summary>
public sealed class DefaultCalculatePossibleUpgradeIdProcessor : ICalculatePossibleUpgradeIdProcessor
{
    public int CalculatePossibleUpgradeId(List<UpgradeType> upgrades, int maxUpgradeCount)
    {
        var steps = Enumerable.Range(0, Math.Max(0, maxUpgradeCount)).Select(index => upgrades.ElementAtOrDefault(index)).ToList();
        int missing = steps.IndexOf(UpgradeType.None);
        return missing >= 0 ? missing : steps.IndexOf(UpgradeType.Normal);
    }
}

/// <summary>The step after the current level.</summary>
public sealed class LevelCalculatePossibleUpgradeIdProcessor : ICalculatePossibleUpgradeIdProcessor
{
    public int CalculatePossibleUpgradeId(List<UpgradeType> upgrades, int maxUpgradeCount)
    {
        int level = upgrades.Sum(step => (int)step);
        return level < maxUpgradeCount ? level : -1;
    }
}
