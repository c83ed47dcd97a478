using TamberLib.Fleet.Upgrades;

namespace Zeph.Cards.Info;

/// <summary>How a stat's upgrades colour the cells of its bar, and which cell comes next.</summary>
public interface IItemStatUpgradeViewStrategy
{
    Color GetStatColor(int segment, IReadOnlyList<UpgradeType> upgrades);

    /// <summary>Negative for none.</summary>
    int GetTargetUpgradeId(int upgradeIndex, IReadOnlyList<UpgradeType> upgrades, int maxUpgradeCount);
}

public static class UpgradeColors
{
    public static Color None => Palette.Ink600;
    public static Color Normal => Palette.Good;
    public static Color Ultra => Palette.Warn;
    public static Color Extra => Palette.OfRarity("Mythical");
}

/// <summary>A cell for each upgrade.</summary>
public sealed class DefaultItemStatUpgradeViewStrategy : IItemStatUpgradeViewStrategy
{
    public Color GetStatColor(int segment, IReadOnlyList<UpgradeType> upgrades) => upgrades.ElementAtOrDefault(segment) switch
    {
        UpgradeType.Normal => UpgradeColors.Normal,
        UpgradeType.Ultra => UpgradeColors.Ultra,
        _ => UpgradeColors.None,
    };

    public int GetTargetUpgradeId(int upgradeIndex, IReadOnlyList<UpgradeType> upgrades, int maxUpgradeCount) => upgradeIndex;
}

/// <summary>A cell for each level; a full bar is filled again in the next colour.</summary>
public sealed class LevelItemStatUpgradeViewStrategy : IItemStatUpgradeViewStrategy
{
    static readonly Color[] _Cycles = [UpgradeColors.None, UpgradeColors.Normal, UpgradeColors.Ultra, UpgradeColors.Extra];

    public Color GetStatColor(int segment, IReadOnlyList<UpgradeType> upgrades)
    {
        var (cycle, filled) = Math.DivRem(Level(upgrades), ItemStatUpgradeView.SegmentCount);
        return _Cycles[Math.Min(segment < filled ? cycle + 1 : cycle, _Cycles.Length - 1)];
    }

    public int GetTargetUpgradeId(int upgradeIndex, IReadOnlyList<UpgradeType> upgrades, int maxUpgradeCount) =>
        Level(upgrades) < maxUpgradeCount ? Level(upgrades) % ItemStatUpgradeView.SegmentCount : -1;

    static int Level(IReadOnlyList<UpgradeType> upgrades) => upgrades.Sum(step => (int)step);
}
