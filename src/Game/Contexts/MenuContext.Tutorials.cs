/*
 * Decides how the port's loading ends: with the equip lesson, the rookie path lesson or the normal
 * load. LoadTasks first asks CanStartMenuTutorial without reporting and comes here only on true;
 * the nested branches then ask again with analytics on. Should both refuse this time,
 * MenuNormalLoad still runs.
 */
namespace Zeph.Contexts;

public sealed partial class MenuContext
{
    static TaskQueue Tutorials => [SelectMenuEquipTutorialTask];

    /// <summary>
    /// The equip lesson goes first. If both lessons may start, the rookie path is not even asked
    /// about; if only the rookie path may, a refusal of the equip lesson is reported before that
    /// path begins.
    /// </summary>
    static TaskQueue SelectMenuEquipTutorialTask =>
    [
        Branch(container => CanStartMenuEquipTutorial(container, analytics: true), EquipItemTutorialTasks, SelectMenuRookiePathTask),
    ];

    static TaskQueue SelectMenuRookiePathTask =>
    [
        Branch(container => CanStartRookiePathTutorial(container, analytics: true), RookiePathTutorialTasks, MenuNormalLoad),
    ];

    /// <summary>
    /// Neither lesson's list includes MenuNormalLoad, so its prompts service and OnLoad calls are
    /// left out of a load that ends in a lesson.
    /// </summary>
    static TaskQueue EquipItemTutorialTasks =>
    [
        PrepareTutorialTasks,
        Call<SpawnTutorialView>(view => view.OnLoad("Prefabs/TutorialsViews/MenuEquipItemTutorial")),
        Service<EquipItemTutorialService>(),
        Call<EquipItemTutorialService>(tutorial => tutorial.StartTutorial()),
        Skip(2),
    ];

    static TaskQueue RookiePathTutorialTasks =>
    [
        PrepareTutorialTasks,
        Call<SpawnTutorialView>(view => view.OnLoad("Prefabs/TutorialsViews/MenuRookiePathTutorial")),
        Service<RookiePathTutorialService>(),
        Call<RookiePathTutorialService>(tutorial => tutorial.StartTutorial()),
        Skip(2),
    ];

    /// <summary>
    /// Must run first in both lessons, which call SpawnTutorialView right after it.
    /// </summary>
    static TaskQueue PrepareTutorialTasks =>
    [
        Call<UIWindowGatesService>(gates => gates.SetGateEnabled(Gates.MenuLoadedGate, false)),
        Service<TextHintService>(),
        Service<AnnouncementService>(),
        Service<TutorialHighlighterService>(),
        Service<SpawnTutorialView>(),
    ];

    /// <summary>A lesson has to wait while a bot sails the player's ship in a battle to which they can return.</summary>
    public static bool CanStartMenuTutorial(Container container) =>
        new KeptMatch(container.Require<OnlineSession>().Server).RoomName is null
        && (CanStartMenuEquipTutorial(container, analytics: false) || CanStartRookiePathTutorial(container, analytics: false));

    /// <summary>
    /// Pass false for analytics when only asking, as one load may ask several times and would
    /// report the same refusal again.
    /// </summary>
    public static bool CanStartMenuEquipTutorial(Container container, bool analytics)
    {
        bool canStart = container.Require<TutorialService>().CanStartMenuEquipTutorial(out string? reason);
        if (analytics)
            ReportDiscarded(container, TutorialModule.EquipItemTutorialId, reason);
        return canStart;
    }

    public static bool CanStartRookiePathTutorial(Container container, bool analytics)
    {
        bool canStart = container.Require<TutorialService>().CanStartRookiePathTutorial(out string? reason);
        if (analytics)
            ReportDiscarded(container, TutorialModule.RookiePathTutorialId, reason);
        return canStart;
    }

    static void ReportDiscarded(Container container, string tutorialId, string? reason)
    {
        // The reason alone counts here, not the answer: a refusal without a reason sends no
        // signal.
        if (string.IsNullOrEmpty(reason))
            return;
        int number = TutorialService.GetTutorialIndex(tutorialId);
        container.Require<SignalBus>().FireSignal(new TutorialDiscardedSignal(tutorialId, number, reason));
    }
}
