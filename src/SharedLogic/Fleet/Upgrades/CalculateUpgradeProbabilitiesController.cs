using static TamberLib.Fleet.Upgrades.UpgradeResult;

namespace TamberLib.Fleet.Upgrades;

/// <summary>The curve along which upgrades get harder; chances are in percent.</summary>
/// <param name="Lmax">The level at which the chance of success has fallen from its first to its final value.</param>
/// <param name="Intrp">The exponent of that fall.</param>
/// <param name="Ln">The level at which an epic failure is as likely as both successes together.</param>
public readonly record struct UpgradeConfig(
    decimal UltraSuccessValue, decimal UpgradeItemSuccessStart, decimal UpgradeItemSuccessFinish, decimal Lmax, decimal Intrp, decimal Ln);

/// <summary>The odds of an attempt. Decimals are rounded at each step, so the order of all operations here is part of the rules.</summary>
public static class CalculateUpgradeProbabilitiesController
{
    /// <summary>Up to this level nothing can be lost.</summary>
    public const int EFOffset = 6;

    const decimal Percent = 100;
    const decimal MinChance = 0.01m;

    /// <summary>The weights of a stat that has no step left.</summary>
    public static OrderedDictionary<UpgradeResult, decimal> Hopeless => Weights(success: 0, ultra: 0, failure: 1, epicFailure: 0);

    /// <summary>The weights of the four results. A step that is normal already can only be improved by an ultra success.</summary>
    public static OrderedDictionary<UpgradeResult, decimal> GetUpgradeProbabilities(UpgradeType upgrade, int level, UpgradeConfig config) =>
        Weights(
            upgrade == UpgradeType.None ? SuccessProbability(level, config) : 0,
            config.UltraSuccessValue,
            FailProbability(level, config),
            EpicFailProbability(level, config));

    public static decimal SuccessProbability(decimal level, UpgradeConfig config)
    {
        decimal fall = UpgradeMaths.Pow(level / config.Lmax, config.Intrp);
        return Math.Clamp(config.UpgradeItemSuccessStart * (1 - fall) + config.UpgradeItemSuccessFinish * fall, 0, Percent);
    }

    public static decimal EpicFailProbability(int level, UpgradeConfig config)
    {
        decimal perLevel = (config.UltraSuccessValue + SuccessProbability(config.Ln, config)) / (config.Ln - EFOffset);
        return Math.Clamp((level - EFOffset) * perLevel, 0, Percent);
    }

    public static decimal FailProbability(int level, UpgradeConfig config) => Math.Clamp(
        Percent - EpicFailProbability(level, config) - SuccessProbability(level, config) - config.UltraSuccessValue, 0, Percent);

    /// <summary>Turns weights into chances that add up to 1, from failure to ultra success, including the bought boosts.</summary>
    public static List<(UpgradeResult Result, decimal Probability)> ToChances(OrderedDictionary<UpgradeResult, decimal> odds, int boosts)
    {
        Normalize(odds);
        UpgradeResult[] worstFirst = odds[UltraSuccess] > 0 ? [EpicFailure, Failure, Success] : [EpicFailure, Failure];
        for (int boost = 0; boost < boosts; boost++)
            Boost(odds, worstFirst);

        // A tiny slice would be invisible on the wheel.
        foreach (var sliver in worstFirst.Where(result => odds[result] is > 0 and < MinChance).Take(1))
            odds[sliver] = 0;
        Normalize(odds);
        return [.. odds.OrderBy(entry => entry.Key).Select(entry => (entry.Key, entry.Value))];
    }

    static OrderedDictionary<UpgradeResult, decimal> Weights(decimal success, decimal ultra, decimal failure, decimal epicFailure) =>
        new() { [Success] = success, [UltraSuccess] = ultra, [Failure] = failure, [EpicFailure] = epicFailure };

    static void Boost(OrderedDictionary<UpgradeResult, decimal> odds, UpgradeResult[] worstFirst)
    {
        // A result with enough chance to give up the whole amount does not use it up: the next result gives up as much again.
        decimal amount = Math.Min(UpgradeItemModule.UpChanceValue, worstFirst.Sum(result => odds[result]));
        foreach (var result in worstFirst.Where(result => amount > 0 && odds[result] > 0))
        {
            decimal usedUp = odds[result] < amount ? odds[result] : 0;
            odds[result] = Math.Clamp(odds[result] - amount, 0, 1);
            amount -= usedUp;
        }

        // The worst remaining result keeps its lowered chance, and the others share the freed chance.
        int worstLeft = Array.FindIndex(worstFirst, result => odds[result] > 0);
        if (worstLeft < 0)
            return;
        var held = worstFirst[worstLeft];
        var others = odds.Keys.Where(result => result != held).ToList();
        decimal othersSum = others.Sum(result => odds[result]);
        if (othersSum == 0)
            return;
        decimal factor = (1 - odds[held]) / othersSum;
        foreach (var result in others)
            odds[result] *= factor;
    }

    static void Normalize(OrderedDictionary<UpgradeResult, decimal> odds)
    {
        decimal sum = odds.Values.Sum();
        for (int index = 0; index < odds.Count; index++)
            odds.SetAt(index, odds.GetAt(index).Value / sum);
    }
}
