using System.Globalization;
using Quill.Services;
using TamberLib.Progress.Challenges;
using static TamberLib.Progress.Challenges.ChallengeType;

namespace Zeph.Tutorials.Soft;

/// <summary>Holds the one soft tutorial that runs: a pointer towards a goal that never blocks the player.</summary>
public sealed class SoftTutorialService : IUnloadableService
{
    [Dependency] readonly Container _Container = null!;

    public BaseSoftTutorial? ActiveSoftTutorial { get; private set; }

    public void Unload() => StopTutorial();

    public void StopTutorial()
    {
        ActiveSoftTutorial?.Dispose();
        ActiveSoftTutorial = null;
    }

    public void StartClaimRookieRewardTutorial() => Start(new ClaimRookieRewardSoftTutorial());

    /// <summary>Some kinds of challenge have no tutorial.</summary>
    public void StartTutorial(ChallengeType type, string parameter) => Start(type switch
    {
        FinishBattleValueMore => new FinishBattleOnSpecificShipSoftTutorial(TierOf(parameter)),
        HavingCurrency when parameter == Make10RouletteSpinSoftTutorial.Key => new ClaimBattlePassChallengeRewardSoftTutorial(),
        FinishBattle or ApplyDamage or ApplyDamageByWeaponSlot or EarnAchievement or CompleteBattlePassTask or HavingCurrency =>
            new FinishBattleSoftTutorial(),
        SpendCurrency => new SpendCurrenciesSoftTutorial(),
        BuyItem => new BuyItemSoftTutorial(parameter),
        EquipItem => new EquipItemSoftTutorial(parameter),
        GetRewardChallengeBattlePass => new ClaimBattlePassChallengeRewardSoftTutorial(),
        GetRewardBattlePass => new ClaimBattlePassRewardSoftTutorial(),
        RotateRoulette when parameter == "Normal" => new Make10RouletteSpinSoftTutorial(),
        RotateRoulette => new Make3ClassifiedRouletteSpinSoftTutorial(),
        SuccessUpgradeProjectileDamage => new UpgradeStatSoftTutorial(parameter),
        BuyShip or BuyRankShip => new BuyShipSoftTutorial(TierOf(parameter)),
        _ => null,
    });

    static int TierOf(string parameter) => int.TryParse(parameter, CultureInfo.InvariantCulture, out int tier) ? tier : 0;

    void Start(BaseSoftTutorial? tutorial)
    {
        StopTutorial();
        if (tutorial is null)
            return;
        _Container.Inject(tutorial);
        ActiveSoftTutorial = tutorial;
        tutorial.StartTutorial();
    }
}
