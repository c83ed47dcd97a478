/*
 * Registers the tests that condition rows can name about the battle pass and the drop roulettes.
 * Times are compared in ticks against the timestamp of the running command, and the remaining time
 * is cut to whole days. The roulette tests go through HasSeason first and use null for "no
 * answer", which makes a comparison false in either direction.
 */
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Players;
using TamberLib.Trade.Roulettes;

namespace TamberLib.Tables.Conditions;

/// <summary>Tests of the battle pass. The first three take a number, which is ignored.</summary>
public sealed class BattlePassConditions : IConditionSet
{
    [Dependency] readonly BattlePassModule _BattlePassModule = null!;
    [Dependency] readonly ZephPlayerInfoModule _ZephPlayerInfoModule = null!;
    [Dependency] readonly ISharedLogic _SharedLogic = null!;

    long TicksLeft => BattlePassModule.SeasonEndTimeTicks(_SharedLogic.CommandTimestamp, _BattlePassModule.SeasonEndTimeSpan);
    /// <summary>
    /// Whole days only: with 2 days and 23 hours left this is 2, so "more than 2" fails and "equals
    /// 2" holds.
    /// </summary>
    long DaysLeft => TicksLeft / TimeSpan.TicksPerDay;

    public void Register(ConditionHandlers handlers)
    {
        // The ignored number must still be readable in the table, since ConditionRules reports an
        // empty argument as a fault.
        handlers.Add("IsBattlePassSeasonActive", (int _) => !string.IsNullOrEmpty(_BattlePassModule.CurrentSeason) && TicksLeft > 0);
        handlers.Add("BattlePassPurchased", (int _) => _BattlePassModule.HasPremium);
        handlers.Add("BattlePassNotPurchased", (int _) => !_BattlePassModule.HasPremium);
        handlers.Add("DaysTillBattlePassSeasonEndsMoreThan", (int days) => DaysLeft > days);
        handlers.Add("DaysTillBattlePassSeasonEndsLessThan", (int days) => DaysLeft < days);
        handlers.Add("DaysTillBattlePassSeasonEndsEquals", (int days) => DaysLeft == days);
        // The argument false selects players who never had the token.
        handlers.Add("BattlePassTokenWasEver", (bool ever) => _ZephPlayerInfoModule.BattlePassTokenWasEver == ever);
        handlers.Add("BattlePassEliteTokenWasEver", (bool ever) => _ZephPlayerInfoModule.BattlePassEliteTokenWasEver == ever);
    }
}

/// <summary>Tests of the roulettes; none is met before the first season.</summary>
public sealed class DropRouletteConditions : IConditionSet
{
    [Dependency] readonly DropRouletteModule _DropRouletteModule = null!;
    [Dependency] readonly ISharedLogic _SharedLogic = null!;

    long DaysLeft => (_DropRouletteModule.EndTimestamp - _SharedLogic.CommandTimestamp.Ticks) / TimeSpan.TicksPerDay;

    /// <summary>
    /// The tests below rely on this to rule out null before they use a roulette.
    /// </summary>
    bool HasSeason => _DropRouletteModule is { SeasonId: not 0, NormalRoulette: not null, PremiumRoulette: not null };

    public void Register(ConditionHandlers handlers)
    {
        // Takes no argument, so any text in the row's argument makes the run throw.
        handlers.Add("DropRouletteHasSeason", () => HasSeason);
        handlers.Add("DaysTillDropRouletteEndsMoreThan", (int days) => HasSeason && DaysLeft > days);
        handlers.Add("DropRouletteClaimedNormalReward", (bool claimed) => IsMainPrizeGone(_DropRouletteModule.NormalRoulette) == claimed);
        handlers.Add("DropRouletteClaimedPremiumReward", (bool claimed) => IsMainPrizeGone(_DropRouletteModule.PremiumRoulette) == claimed);
        handlers.Add("DropRouletteNormalRollMoreThan", (int spins) => SpinsOf(_DropRouletteModule.NormalRoulette) > spins);
        handlers.Add("DropRouletteNormalRollLessThan", (int spins) => SpinsOf(_DropRouletteModule.NormalRoulette) < spins);
        handlers.Add("DropRoulettePremiumRollMoreThan", (int spins) => SpinsOf(_DropRouletteModule.PremiumRoulette) > spins);
        handlers.Add("DropRoulettePremiumRollLessThan", (int spins) => SpinsOf(_DropRouletteModule.PremiumRoulette) < spins);
    }

    /// <summary>
    /// True once the featured slot can give no more. Without a season or a featured slot the result
    /// is null, which equals neither true nor false, so both forms of the test fail.
    /// </summary>
    bool? IsMainPrizeGone(DropRouletteState? roulette) => HasSeason ? !roulette!.Slots.Find(slot => slot.Featured)?.CanTakeMore : null;

    /// <summary>
    /// Null rather than 0 without a season; with 0, the "less than" tests would hold.
    /// </summary>
    int? SpinsOf(DropRouletteState? roulette) => HasSeason ? roulette!.AlreadyRotatedCount : null;
}
