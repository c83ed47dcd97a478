using System.Collections;
using Zeph.Core.Lookup;
using Zeph.Physics;

namespace Zeph.Tutorials.FirstLesson;

/// <summary>Sailing to a mark that lies ahead, while the player controls only the engine.</summary>
public abstract class SailAheadStep : LessonStep
{
    /// <summary>A ship counts as arrived this many seconds early, since it takes time to stop.</summary>
    const float Prediction = 2;

    public required Waypoint Target { get; init; }
    public float MoveDistance { get; init; } = 10;

    protected IEnumerator Sail(string announcement, Action? atFullSpeed = null)
    {
        HoldCameraAhead();
        Lock(HelmControls);
        yield return Wait.Seconds(StartDelay);
        Announce(announcement);
        Target.Show = true;
        Show(UIPart.ShipMovementControl);
        Unlock(UIInteractablePart.Forward);
        Start(PromptForFullSpeed(atFullSpeed));
        yield return Wait.Until(() => TutorialTools.CheckReachedTarget(World, Ship, Target.Position, MoveDistance, Prediction));
    }

    protected override void Leave()
    {
        Target.Show = false;
        Lock(HelmControls);
        World.GetEntities<CollisionWallTag>().ForEach(World.Destroy);
    }

    IEnumerator PromptForFullSpeed(Action? atFullSpeed)
    {
        Prompt("FirstTutorialPWMoveForwardHintStep", Helm.Throttle);
        yield return Wait.Until(() => TutorialTools.CheckMaxGear(World, ShipEngine));
        ClosePrompt();
        atFullSpeed?.Invoke();
    }
}

/// <summary>Full ahead to the first mark. Here the player also learns that the lesson can be skipped.</summary>
public sealed class FirstTutorialPWMoveForwardStep : SailAheadStep
{
    const float SkipOfferDelay = 3, SkipOfferSeconds = 8, PraiseDelay = 2;

    public override IEnumerator Run()
    {
        After(SkipOfferDelay, OfferSkip);
        return Sail("FirstTutorialPWSpeedUpStep", atFullSpeed: () => After(PraiseDelay, () => Announce(StepId)));
    }

    protected override void Leave()
    {
        base.Leave();
        Screen.Skip.ChangeState(opened: false);
    }

    void OfferSkip()
    {
        Screen.Skip.SetVisibility(true);
        Screen.Skip.ChangeState(opened: true);
        After(SkipOfferSeconds, () => Screen.Skip.ChangeState(opened: false));
    }
}

/// <summary>Turning to starboard until the bow points at the second mark.</summary>
public sealed class FirstTutorialPWTurnStep : LessonStep
{
    public required Waypoint Target { get; init; }
    public float MaxDeltaAngle { get; init; } = 5;

    public override IEnumerator Run()
    {
        HoldCameraAhead();
        Lock(HelmControls);
        StopShip();
        yield return Wait.Seconds(StartDelay);
        Announce(StepId);
        Target.Show = true;
        Unlock(UIInteractablePart.Right);
        Prompt("FirstTutorialPWTurnHintStep", Helm.RightButton);
        yield return Wait.Until(() => TutorialTools.CheckLookAtTarget(World, Ship, Target.Position, MaxDeltaAngle));
    }

    protected override void Leave() => Lock(HelmControls);
}

/// <summary>Full ahead again, to the second mark.</summary>
public sealed class FirstTutorialPWMoveToCheckpointStep : SailAheadStep
{
    public override IEnumerator Run() => Sail(StepId);
}
