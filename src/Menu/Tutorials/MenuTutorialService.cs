using Zeph.Profile.Tutorials;

namespace Zeph.Tutorials;

/// <summary>
/// A lesson in port. While it runs, the screens are shaded, and their shortcuts and the way back are locked, so that keys and gamepad can
/// do no more than the pointer.
/// </summary>
public abstract class MenuTutorialService<TController> : BaseTutorialService<TController>
    where TController : TutorialController<TutorialStepBase>, new()
{
    [Dependency] readonly TutorialHighlighterService _Highlighter = null!;
    [Dependency] readonly AnnouncementService _AnnouncementService = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly EscapeUIService _EscapeUIService = null!;

    /// <summary>A window that opens later gets the back key before this, so the key still closes it.</summary>
    readonly BackButtonFuncAction _NoWayBack = new(() => false);

    public override void StartTutorial()
    {
        _AnnouncementService.ClosesByItself = false;
        _Highlighter.ShowFade(instant: true, show: true);
        _UIPanelService.ShortcutsLocked = true;
        _EscapeUIService.AddBackButtonAction(_NoWayBack);
        base.StartTutorial();
    }

    protected override void OnTutorialComplete(string tutorialId)
    {
        _Highlighter.ClearHighlights(hideFade: true);
        _UIPanelService.ShortcutsLocked = false;
        _EscapeUIService.RemoveBackButtonAction(_NoWayBack);
        ReportCompleted(tutorialId);
    }
}
