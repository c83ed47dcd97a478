using System.Collections;
using Quill.Protocol;
using Vantor.Entities;
using VantorDI;
using Zeph.Air;
using Zeph.Hud.Helm;
using Zeph.Net;
using Zeph.Signals;
using Zeph.Weapons;

namespace Zeph.Tutorials.Classic;

/// <summary>Launching the transport helicopters.</summary>
public sealed class LaunchLandingStep : LessonStep
{
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;

    public override IEnumerator Run()
    {
        bool isLaunched = false;
        Listen<ChangeControlIntentionSignal>(change => isLaunched |= _PlayerIdsService.IsLocal(change.GameIdToControl.GetShortPlayerId()));
        Show(UIPart.WeaponGroup4);

        // The wingmen are flown by their trees, and no enemy is left whom this would wake.
        Bots.EnableAI();
        yield return Wait.Seconds(StartDelay);
        Prompt(StepId, Weapons.WeaponGroupButtons[3]);
        yield return Wait.Until(() => isLaunched);
    }
}

/// <summary>
/// Flying until the helicopter has a landing point in its sight. The view first turns to the beach, or its marker could not be seen.
/// </summary>
public sealed class MoveToLandingPointStep : LessonStep
{
    [Dependency] readonly HelicopterMovementPanelSettings _HelicopterMovementPanelSettings = null!;

    public override IEnumerator Run()
    {
        Show(UIPart.HelicopterMovementControl);
        Fire(new LockChangeControlSignal(true));

        // A landing that is begun before this step has seen its target would leave it waiting for ever.
        Lock(UIInteractablePart.FireButton);
        yield return Wait.Seconds(StartDelay);
        Hide(UIPart.CameraInput);
        yield return CentreOn(() => World.Get<WorldMatrix>(World.First<LandingZoneData>()).Position);
        Show(UIPart.CameraInput);
        Prompt(StepId, _HelicopterMovementPanelSettings.Joystick.JoystickContainer);
        yield return Wait.Until(AimsAtLandingPoint);
    }

    protected override void Leave()
    {
        Show(UIPart.CameraInput);
        Unlock(UIInteractablePart.FireButton);
    }

    bool AimsAtLandingPoint() => World.TryGetBuffer<SocketGroupElementData>(Controlled, out var groups) && !groups.IsEmpty
        && World.TryGet(groups[0].Entity, out TargetData aim) && World.Has<LandingPointData>(aim.Target);
}

/// <summary>Setting the troops down, which the player watches from the helicopter.</summary>
public sealed class LandingStep : LessonStep
{
    public override IEnumerator Run()
    {
        bool hasStarted = false, hasFinished = false;
        Listen<HelicopterLandingStartedSignal>(_ => hasStarted = true);
        Listen<LandingReadySignal>(_ => hasFinished = true);
        yield return Wait.Seconds(StartDelay);
        Prompt(StepId, Weapons.FireButton);
        yield return Wait.Until(() => hasStarted);
        ClosePrompt();
        Announce("LandingUnderWayStep");
        yield return Wait.Until(() => hasFinished);
    }

    // Not in Leave: the lock was set by the step before, in which the lesson may have been skipped.
    public override void DeInitialize() => Fire(new LockChangeControlSignal(false));
}
