using System.Collections;
using TamberLib.Progress.Players;
using Zeph.Contexts;
using Zeph.FirstShip;
using Zeph.Profile.Tutorials;
using Zeph.UI.Parts;

namespace Zeph.Tutorials;

public sealed class StartShipTutorialController : TutorialController<TutorialStepBase>
{
    public override string TutorialId => TutorialModule.StartShipTutorialId;
}

/// <summary>Leads through the choice of the first ship and into her first battle. Her arrival marks it as done.</summary>
public sealed class StartShipTutorialService : BaseTutorialService<StartShipTutorialController>
{
    [Dependency] readonly GameStartService _GameStartService = null!;

    public static void AddSteps(SceneObject scene) =>
        scene.Add(new TutorialView()).Add(new StartShipTutorialSelectShipStep()).Add(new StartShipTutorialFinishStep());

    protected override void OnTutorialComplete(string tutorialId)
    {
        _GameStartService.StartFirstGame();
        ReportCompleted(tutorialId);
    }
}

/// <summary>Says what to do, and shows it to a player who hesitates, until a ship is looked at.</summary>
public sealed class StartShipTutorialSelectShipStep : TutorialStepBase
{
    const float GestureHintDelay = 9;

    /// <summary>Below the screen's title and above the ships.</summary>
    static readonly RectPositionData _HintPlace = new(Anchor.Top, new Vector2(0, -140));

    [Dependency] readonly ApplyStartShipService _ApplyStartShipService = null!;
    [Dependency] readonly StartShipsListPanelService _List = null!;
    [Dependency] readonly AnnouncementService _AnnouncementService = null!;
    [Dependency] readonly GestureHintManager _GestureHintManager = null!;
    [Dependency] readonly UIPanelService _UIService = null!;
    [Dependency] readonly ABTestingModule _ABTestingModule = null!;

    public override IEnumerator Run()
    {
        var hand = new PointingHand(_GestureHintManager);
        UntilEnd(hand.Hide);
        UntilEnd(_AnnouncementService.CloseHint);
        After(StartDelay, () => _AnnouncementService.ShowHint("ShipChooseStep", _HintPlace));
        if (!_ABTestingModule.IsInExperimentGroup)
            After(StartDelay + GestureHintDelay, () => EachFrame(() => hand.PointAt(_List.Cards[0])));

        yield return Wait.Until(
            () => _ApplyStartShipService.SelectStartShipCompleted || _UIService.IsCurrentState<ApplySelectedShipUIState>());
    }
}

/// <summary>Waits until the player has a ship.</summary>
public sealed class StartShipTutorialFinishStep : TutorialStepBase
{
    [Dependency] readonly ApplyStartShipService _ApplyStartShipService = null!;

    public override IEnumerator Run()
    {
        yield return Wait.Until(() => _ApplyStartShipService.SelectStartShipCompleted);
    }
}
