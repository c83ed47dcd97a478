using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.DailyRewards;
using TamberLib.Progress.Players;
using TamberLib.Remote.Backend;
using TamberLib.State.Commands;
using TamberLib.Tables;
using Zeph.Profile.Challenges;
using Zeph.Profile.Inventory;

namespace Zeph.Profile.Tutorials;

/// <summary>Knows which tutorials the player has finished, and which may start. It has no state of its own.</summary>
public sealed class TutorialService
{
    /// <summary>The stage of the rookie path that its tutorial covers.</summary>
    public const string TargetStage = TutorialModule.StageOfLesson;
    public const string BuyShipChallenge = TutorialModule.BuyShipChallenge;

    static readonly string[] _Numbered =
    [
        TutorialModule.FirstTutorialId, TutorialModule.StartShipTutorialId, TutorialModule.EquipItemTutorialId,
        TutorialModule.RookiePathTutorialId,
    ];

    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly DailyRewardModule _DailyRewardModule = null!;
    [Dependency] readonly ZephPlayerInfoModule _PlayerInfoModule = null!;
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly ChallengeService _ChallengeService = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly TutorialModule _TutorialModule = null!;
    [Dependency] readonly ShipModule _ShipModule = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;

    /// <summary>The challenges whose rewards the rookie path's tutorial lets the player claim.</summary>
    public static IReadOnlyList<string> TargetRewardChallenges => TutorialModule.RewardChallenges;

    public bool CanStartFirstTutorial => !IsTutorialComplete(TutorialModule.FirstTutorialId) && !HasChosenShip;
    public bool CanStartStartShipTutorial => IsTutorialComplete(TutorialModule.FirstTutorialId) && !HasChosenShip;

    public bool CanStartFirstBattleTutorial =>
        HasChosenShip && !IsTutorialComplete(TutorialModule.FirstBattleTutorialId) && _PlayerInfoModule.BattlesCount < 1;

    bool HasChosenShip => IsTutorialComplete(TutorialModule.StartShipTutorialId);

    /// <summary>The number of a tutorial in the analytics; 0 for one without a number.</summary>
    public static int GetTutorialIndex(string tutorialId) => Array.IndexOf(_Numbered, tutorialId) + 1;

    public bool IsTutorialComplete(string tutorialId) => _TutorialModule.IsTutorialComplete(tutorialId);

    public void CompleteTutorial(string tutorialId)
    {
        if (!IsTutorialComplete(tutorialId))
            SharedLogicCommand.TutorialModule.CompleteTutorial(tutorialId);
    }

    /// <param name="reason">For the analytics; null if it may start, or is complete.</param>
    public bool CanStartMenuEquipTutorial(out string? reason) => CanStart(TutorialModule.EquipItemTutorialId, WhyNotEquip, out reason);

    /// <inheritdoc cref="CanStartMenuEquipTutorial"/>
    public bool CanStartRookiePathTutorial(out string? reason) => CanStart(TutorialModule.RookiePathTutorialId, WhyNotPath, out reason);

    bool CanStart(string tutorialId, Func<string?> whyNot, out string? reason)
    {
        bool isComplete = IsTutorialComplete(tutorialId);
        reason = isComplete ? null : whyNot();
        return !isComplete && reason is null;
    }

    string? WhyNotEquip()
    {
        if (_ShipModule.ShipItems.Count() > 1)
            return "too_many_ships";
        if (_ShipModule.CurrentShipId is not { Length: > 0 } shipId)
            return "missing_selected_ship";
        if (_DailyRewardModule.DailyBonusPools[_DailyRewardModule.CurrentPool ?? ""].FirstOrDefault() is not { } gift)
            return "missing_first_daily_reward";
        if (_DailyRewardModule.LastStep >= gift.Step)
            return "first_daily_reward_claimed";
        if (_InventoryModule.GetDef(gift.ItemId).Type != ItemConstants.WeaponType)
            return "invalid_first_reward_type";
        if (!_DailyRewardModule.CanClaimReward(_SharedTime.Now))
            return "unable_to_claim_reward";

        var slotTypes = _ShipSlotsEquipmentService.GetPawnStateByModelId(_InventoryModule.GetTemplateId(shipId), tryGetState: false)
            .Where(each => !each.Slot.Lock && ShipSlotsEquipmentService.CanShowSlot(each.Slot.SlotType))
            .Select(each => each.Slot.SlotType).ToHashSet();
        if (slotTypes.Count == 0)
            return "missing_ship_slots";
        if (_ShipSlotsEquipmentService.EquipmentItemDefs.GetValueOrDefault(gift.ItemId) is not { } equipment)
            return "missing_first_reward_def";
        return slotTypes.Contains(equipment.EquipmentSlotType) ? null : "missing_valid_ship_slot";
    }

    string? WhyNotPath()
    {
        if (!_RookiePathService.RookiePathActive)
            return "rookie_path_not_active";
        if (_RookiePathService.GetActiveStage() != TargetStage)
            return "active_stage_invalid";
        if (_RookiePathService.GetStageCompleted(TargetStage))
            return "stage_completed";
        if (!TargetRewardChallenges.All(HasState))
            return "not_active_reward_challenges";
        if (TargetRewardChallenges.Any(IsClaimed))
            return "has_reward_challenge_claimed";
        if (!HasState(BuyShipChallenge))
            return "not_active_buy_ship_challenge";
        bool hasBought = _ChallengeService.GetChallengeCompleted(BuyShipChallenge) || IsClaimed(BuyShipChallenge);
        return hasBought ? "buy_ship_challenge_completed" : null;
    }

    bool HasState(string challengeId) => _ChallengeService.ChallengesCopy.Exists(state => state.Id == challengeId);

    bool IsClaimed(string challengeId) => _RookiePathService.GetChallengeClaimed(TargetStage, challengeId);
}
