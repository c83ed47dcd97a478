using System.Collections;
using Quill.Protocol;
using Zeph.Air;
using Zeph.Hud.Helm;
using Zeph.Lifecycle;
using Zeph.Net;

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

        // The wingmen are flown by their trees, and there is no enemy left that this would wake.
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

        // If the landing began before this step has seen its target, the step would wait for ever.
        Lock(UIInteractablePart.FireButton);
        yield return Wait.Seconds(StartDelay);
        yield return TurnViewTo(() => World.PositionOf(World.First<LandingZoneData>()));
        Prompt(StepId, _HelicopterMovementPanelSettings.Joystick.JoystickContainer);
        yield return Wait.Until(() => TutorialTools.CheckAimAtLandingPoint(World, Controlled));
    }

    protected override void Leave() => Unlock(UIInteractablePart.FireButton);
}

/// <summary>
/// Setting the troops down, which the player watches from the helicopter. A player who flies past the beach is led back first.
/// </summary>
public sealed class LandingStep : LessonStep
{
    /// <summary>A glance aside is shorter than this, and changes no prompt.</summary>
    const float GlanceSeconds = 1.5f;

    [Dependency] readonly HelicopterMovementPanelSettings _HelicopterMovementPanelSettings = null!;

    public override IEnumerator Run()
    {
        bool hasStarted = false, hasFinished = false;
        Listen<HelicopterLandingStartedSignal>(_ => hasStarted = true);
        Listen<LandingReadySignal>(_ => hasFinished = true);
        yield return Wait.Seconds(StartDelay);
        while (!hasStarted)
        {
            Prompt(StepId, Weapons.FireButton);
            float astray = 0;
            while (!hasStarted && astray < GlanceSeconds)
            {
                yield return Wait.NextFrame;
                astray = Aims() ? 0 : astray + Clock.Current.DeltaTime;
            }

            if (hasStarted)
                break;
            Prompt(nameof(MoveToLandingPointStep), _HelicopterMovementPanelSettings.Joystick.JoystickContainer);
            yield return Wait.Until(() => hasStarted || Aims());
        }

        ClosePrompt();
        Announce("LandingUnderWayStep");
        yield return Wait.Until(() => hasFinished);

        bool Aims() => TutorialTools.CheckAimAtLandingPoint(World, Controlled);
    }

    /// <summary>
    /// Unlocks the change of units, which the previous step has locked. Unlike <see cref="LessonStep.Leave"/>, this is also called if the
    /// player skips the lesson in that step.
    /// </summary>
    public override void DeInitialize() => Fire(new LockChangeControlSignal(false));
}
