using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using TamberLib.Progress.Players;
using Zeph.Contexts;
using Zeph.Contexts.Transitions;
using Zeph.Net;
using Zeph.Physics;
using Zeph.Profile.Tutorials;

namespace Zeph.Tutorials;

public sealed class FirstTutorialController : TutorialController<TutorialStepBase>
{
    public override string TutorialId => TutorialModule.FirstTutorialId;
}

/// <summary>Runs the lesson at sea. Its last step, a skip and the loss of the ship all lead on to the first ship.</summary>
public sealed class FirstTutorialService : BaseTutorialService<FirstTutorialController>
{
    [Dependency] readonly ToMenuSwitchContextService _SwitchContextService = null!;
    [Dependency] readonly IContextFactory _Contexts = null!;
    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly AnnouncementService _AnnouncementService = null!;
    [Dependency] readonly TextHintService _TextHintService = null!;
    [Dependency] readonly World _World = null!;

    bool _SkipTutorial, _HasEnded;

    public override void Load()
    {
        // The opening sweep may be over before the first step begins, so a step might miss the signal.
        _SignalBus.Subscribe<FinishRotateCameraSignal>(_ => StartMatch(), this);
        _SignalBus.Subscribe<WorldDisposeSignal>(_ => Unload(), this);
        _AnnouncementService.TextHintWidget.Order = LessonScreen.Order;
        _TextHintService.TextHintWidget.Order = LessonScreen.Order;
    }

    public override void StartTutorial()
    {
        _SignalBus.FireSignal(new LandingZoneMarkerEnableSignal(false));
        base.StartTutorial();
        _SignalBus.Subscribe<SkipTutorialSignal>(_ => OnTutorialSkip(), this);
        _SignalBus.Subscribe<DeadSignal>(OnDead, this);
    }

    protected override void OnTutorialComplete(string tutorialId)
    {
        if (_HasEnded)
            return;
        _HasEnded = true;
        Controller!.StopTutorial();
        _TutorialService.CompleteTutorial(tutorialId);

        // A player who has a ship has only repeated the lesson.
        if (_TutorialService.CanStartStartShipTutorial)
            _SwitchContextService.SwitchContext(_Contexts.CreateStartShipContext(), typeof(FirstSceneTransitionProcessor));
        else
            _SwitchContextService.ReturnToPort();
        ReportCompleted(tutorialId, _SkipTutorial);
    }

    void StartMatch()
    {
        _SignalBus.UnSubscribe<FinishRotateCameraSignal>(this);
        _MessageSender.SendMessage(new StartGameMessage(), reliable: true);
    }

    void OnTutorialSkip()
    {
        _SkipTutorial = true;
        OnTutorialComplete(Controller!.TutorialId);
    }

    void OnDead(DeadSignal dead)
    {
        if (_HasEnded || !_PlayerIdsService.IsLocal(dead.ShortPlayerId) || !_World.Has<ShipTag>(dead.Entity))
            return;
        Controller!.StopTutorial();
        _AnnouncementService.ShowHint("ShipLost", onHide: OnTutorialSkip);
    }
}
