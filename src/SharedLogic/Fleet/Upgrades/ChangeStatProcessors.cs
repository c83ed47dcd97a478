namespace TamberLib.Fleet.Upgrades;

/// <summary>Writes one result of an attempt into a stat.</summary>
public interface IChangeStatProcessor
{
    void Change(UpgradeItemState item, string statId, int index, int maxUpgradeCount);
}

/// <summary>Sets the step that was attempted.</summary>
public abstract class BaseSuccessUpgrade(UpgradeType type) : IChangeStatProcessor
{
    public void Change(UpgradeItemState item, string statId, int index, int maxUpgradeCount) =>
        item.FindOrAdd(statId).SetUpgrade(index, maxUpgradeCount, type);
}

/// <inheritdoc/>
public sealed class SuccessUpgradeStatProcessor() : BaseSuccessUpgrade(UpgradeType.Normal);

/// <inheritdoc/>
public sealed class UltraSuccessUpgradeStatProcessor() : BaseSuccessUpgrade(UpgradeType.Ultra);

/// <summary>Gives two levels at once, as far as the item has them.</summary>
public sealed class LevelUltraSuccessUpgradeStatProcessor : IChangeStatProcessor
{
    public void Change(UpgradeItemState item, string statId, int index, int maxUpgradeCount)
    {
        var stat = item.FindOrAdd(statId);
        stat.SetUpgrade(index, maxUpgradeCount, UpgradeType.Normal);
        stat.SetUpgrade(index + 1, maxUpgradeCount, UpgradeType.Normal);
    }
}

/// <summary>Costs only the price.</summary>
public sealed class FailureUpgradeStatProcessor : IChangeStatProcessor
{
    public void Change(UpgradeItemState item, string statId, int index, int maxUpgradeCount) { }
}

/// <summary>Takes one point away: from the step that was attempted, else from the nearest below it, else from the last.</summary>
public sealed class EpicFailureUpgradeStatProcessor : IChangeStatProcessor
{
    public void Change(UpgradeItemState item, string statId, int index, int maxUpgradeCount)
    {
        if (item.Find(statId) is { Upgrades: var steps } && !ResetUpgrade(steps, index))
            ResetUpgrade(steps, steps.Count - 1);
    }

    /// <summary>Lowers the first step at or below <paramref name="start"/> that has a point; false when there is none.</summary>
    public static bool ResetUpgrade(List<UpgradeType> steps, int start)
    {
        for (int index = Math.Min(start, steps.Count - 1); index >= 0; index--)
        {
            if (steps[index] == UpgradeType.None)
                continue;
            steps[index] = steps[index] == UpgradeType.Ultra ? UpgradeType.Normal : UpgradeType.None;
            return true;
        }

        return false;
    }
}
