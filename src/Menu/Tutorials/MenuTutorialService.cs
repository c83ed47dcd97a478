using Quill.Composition;
using Quill.UI.Windows;
using TamberLib;
using Zeph.Profile.Tutorials;
using Zeph.Shell;
using Zeph.Shell.Port;

namespace Zeph.Tutorials;

/// <summary>
/// A lesson in port. While it runs, the screens are shaded, and their shortcuts and the way back are locked, so that keys and gamepad can
/// do no more than the pointer. On the home screen the back key offers to quit, since the button for that is shaded too.
/// </summary>
public abstract class MenuTutorialService<TController> : BaseTutorialService<TController>
    where TController : TutorialController<TutorialStepBase>, new()
{
    [Dependency] readonly TutorialHighlighterService _Highlighter = null!;
    [Dependency] readonly AnnouncementService _AnnouncementService = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly EscapeUIService _EscapeUIService = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;

    /// <summary>A window that opens later gets the back key before this, so the key still closes it.</summary>
    readonly BackButtonFuncAction _WayOut;

    protected MenuTutorialService() => _WayOut = new BackButtonFuncAction(OfferToQuit);

    public override void StartTutorial()
    {
        _AnnouncementService.ClosesByItself = false;
        _Highlighter.ShowFade(instant: true, show: true);
        _UIPanelService.ShortcutsLocked = true;
        _EscapeUIService.AddBackButtonAction(_WayOut);
        base.StartTutorial();
    }

    protected override void OnTutorialComplete(string tutorialId)
    {
        _Highlighter.ClearHighlights(hideFade: true);
        _UIPanelService.ShortcutsLocked = false;
        _EscapeUIService.RemoveBackButtonAction(_WayOut);
        ReportCompleted(tutorialId);
    }

    bool OfferToQuit()
    {
        // On any other screen the key means the way back, and a sentence may ask for just that.
        if (_UIPanelService.IsCurrentState<PortUIState>() && !_CompositionRoot.SwitchInProgress)
            QuitQuestion.Ask(_UIWindowsService, _Localization);
        return false;
    }
}
