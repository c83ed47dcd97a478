using TamberLib.Fleet.Upgrades;
using Zeph.Profile.Inventory;

namespace Zeph.Hangar.Upgrades;

/// <summary>The state of one item's stat at one moment, and what the next attempt may bring.</summary>
/// <param name="Chances">For the outcomes of <see cref="Wheel"/>, in that order.</param>
/// <param name="PossibleUpgradeId">The step that is attempted next; negative when there is none.</param>
/// <param name="LikelyStep">The most likely result of a success.</param>
public sealed record UpgradeItemData(
    IReadOnlyList<decimal> Chances, int PossibleUpgradeId, UpgradeType LikelyStep, UpgradeStatState Stat, UpgradeResult UpgradeAvailable)
{
    /// <summary>The arrow keeps this share of a sector away from both of its ends, so that the outcome is never in doubt.</summary>
    const float EdgeMargin = 0.1f;

    /// <summary>From the worst outcome to the best.</summary>
    static readonly UpgradeResult[] _FromWorst =
        [UpgradeResult.Failure, UpgradeResult.EpicFailure, UpgradeResult.Success, UpgradeResult.UltraSuccess];

    /// <summary>The outcomes in the order of the wheel's sectors.</summary>
    public static UpgradeResult[] Wheel { get; } =
        [UpgradeResult.EpicFailure, UpgradeResult.Failure, UpgradeResult.Success, UpgradeResult.UltraSuccess];

    public bool MaxUpgrade => UpgradeAvailable == UpgradeResult.MaxUpgrades;

    public bool CanUpgrade => UpgradeAvailable is not (UpgradeResult.MaxUpgrades or UpgradeResult.Error) && PossibleUpgradeId >= 0;

    /// <summary>The points of the stat after the likeliest success.</summary>
    public int NextPoints => Stat.AllUpgradeCount + (int)LikelyStep - (int)Stat.StepAt(PossibleUpgradeId);

    /// <summary>A beginner is offered a boost only against failure.</summary>
    public bool CanShowUpgradeBoost => Stat.AllUpgradeCount > 1 || Stat.UpUpgradeBoostCount > 0
        ? CanBeBettered
        : ChanceOf(UpgradeResult.Failure) + ChanceOf(UpgradeResult.EpicFailure) > 0;

    bool CanBeBettered => Chances.Sum() > ChanceOf(UpgradeResult.UltraSuccess);

    public static UpgradeItemData Read(UpgradeItemsService upgrades, string itemId, string statId)
    {
        var chances = upgrades.CalculateResultProbabilities(itemId, statId);
        return new UpgradeItemData(
            Array.ConvertAll(Wheel, outcome => chances.Find(chance => chance.Result == outcome).Probability),
            upgrades.GetPossibleUpgradeId(itemId, statId),
            upgrades.LikelyStep(itemId, statId),
            upgrades.GetState(itemId)?.Find(statId) ?? new UpgradeStatState { StatId = statId },
            upgrades.UpgradeAvailable(itemId, statId));
    }

    public decimal ChanceOf(UpgradeResult outcome) => Chances[Array.IndexOf(Wheel, outcome)];

    /// <summary>
    /// The chance in whole per cent, always rounded down. The worst possible outcome gets the remainder, so that all add up to a hundred.
    /// </summary>
    public int PercentOf(UpgradeResult outcome)
    {
        var worst = _FromWorst.FirstOrDefault(each => ChanceOf(each) > 0);
        return outcome == worst ? 100 - Wheel.Where(other => other != worst).Sum(Cut) : Cut(outcome);

        int Cut(UpgradeResult each) => (int)(ChanceOf(each) * 100);
    }

    /// <summary>A point of the wheel within the outcome's sector.</summary>
    /// <param name="dice">From 0 to 1.</param>
    public float LandingFraction(UpgradeResult outcome, float dice)
    {
        float before = (float)Chances.Take(Array.IndexOf(Wheel, outcome)).Sum();
        return before + (float)ChanceOf(outcome) * float.Lerp(EdgeMargin, 1 - EdgeMargin, dice);
    }

    /// <summary>The first step that has changed; null if none has.</summary>
    public int? ChangedCell(UpgradeItemData before) => Enumerable.Range(0, Stat.Upgrades.Count)
        .Cast<int?>().FirstOrDefault(step => Stat.StepAt(step!.Value) != before.Stat.StepAt(step.Value));
}
