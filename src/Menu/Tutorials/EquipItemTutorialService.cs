/*
 * Runs the lesson on claiming the daily gift and fitting it to a ship. Load subscribes to the
 * claim event and Unload removes the same handler, while BuildView lists the steps in lesson
 * order, each relying on the screen that the one before it reached. Completion is recorded at the
 * claim, so it does not depend on the later steps.
 */
using TamberLib.Progress.DailyRewards;
using TamberLib.Progress.Players;
using Zeph.Profile.Tutorials;

namespace Zeph.Tutorials;

public sealed class EquipItemTutorialController : TutorialController<TutorialStepBase>
{
    public override string TutorialId => TutorialModule.EquipItemTutorialId;
}

/// <summary>Leads from the first daily gift, a gun, to the ship's slot and on into battle. The claim marks it as done.</summary>
public sealed class EquipItemTutorialService : MenuTutorialService<EquipItemTutorialController>
{
    [Dependency] readonly DailyRewardModule _DailyRewardModule = null!;

    public override void Load() => _DailyRewardModule.OnClaimedRewards.Subscribe(OnClaimedRewards);

    public override void Unload()
    {
        base.Unload();
        _DailyRewardModule.OnClaimedRewards.Unsubscribe(OnClaimedRewards);
    }

    [Template("Prefabs/TutorialsViews/MenuEquipItemTutorial")]
    static SceneObject BuildView() => new SceneObject("MenuEquipItemTutorial").Add(new TutorialView())
        .Add(new EquipItemTutorialClaimRewardStep())
        .Add(new EquipItemTutorialToShipListStep())
        .Add(new EquipItemTutorialToManageSlotStep())
        .Add(new EquipItemTutorialChangeSlotItemStep())
        .Add(new EquipItemTutorialToPortStep())
        .Add(new EquipItemTutorialToBattleStep()).Object;

    /// <summary>
    /// The rewards themselves are not examined: any claim reported while the service is loaded
    /// completes the tutorial.
    /// </summary>
    void OnClaimedRewards(List<(string ItemId, int Count)> rewards) =>
        _TutorialService.CompleteTutorial(TutorialModule.EquipItemTutorialId);
}
