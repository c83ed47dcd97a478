using System.Collections;
using Quill.Protocol.Messages;
using Zeph.Lifecycle;
using Zeph.Physics;

namespace Zeph.Tutorials.Classic;

/// <summary>The engine, until it stands at full ahead.</summary>
public sealed class MoveForwardStep : LessonStep
{
    public override IEnumerator Run()
    {
        HoldCameraAhead();
        yield return Wait.Seconds(StartDelay);
        Show(UIPart.ShipMovementControl, UIPart.ShipHealthBar, UIPart.PawnHealthBar);
        Prompt(StepId, Helm.Throttle);
        yield return Wait.Until(() => TutorialTools.CheckMaxGear(World, ShipEngine));
    }
}

/// <summary>The rudder, until it has been held for a while without a break or the ship has come round a little.</summary>
public sealed class TurnStep : LessonStep
{
    public float TimeTarget { get; init; } = 1;
    public float AngleTarget { get; init; } = 10;

    Vector3 Bow => World.Get<TransformData>(Ship).Rotation.Forward();

    public override IEnumerator Run()
    {
        var startDirection = Bow;
        var rudder = World.Get<ShipControlsData>(Ship).Rudder;
        HoldCameraAhead();
        yield return Wait.Seconds(StartDelay);
        Prompt(StepId, Helm.RightButton);
        float held = 0;
        while (held < TimeTarget && Vectors.Angle(startDirection, Bow) < AngleTarget)
        {
            yield return Wait.NextFrame;
            held = World.Get<Rudder>(rudder).InputRudder == 0 ? 0 : held + Clock.Current.DeltaTime;
        }
    }
}

/// <summary>A step in which the player steers to a mark without help. It leaves the ship stopped.</summary>
public abstract class SteerToMarkStep : LessonStep
{
    public required Waypoint Target { get; init; }
    public float MoveDistance { get; init; } = 10;

    protected IEnumerator SailToMark()
    {
        Target.Show = true;
        Prompt(nameof(MoveToPointStep));
        yield return Wait.Until(() => TutorialTools.CheckReachedTarget(World, Ship, Target.Position, MoveDistance));
        Target.Show = false;
        ClosePrompt();
        StopShip();
    }
}

/// <summary>To the first mark.</summary>
public sealed class MoveToPointStep : SteerToMarkStep
{
    public override IEnumerator Run()
    {
        HoldCameraAhead();
        yield return Wait.Seconds(StartDelay);
        yield return SailToMark();
    }
}

/// <summary>To the mark from which the enemy is in range.</summary>
public sealed class MoveToShootingRangeQuestStep : SteerToMarkStep
{
    public override IEnumerator Run()
    {
        StopShip();
        yield return Wait.Seconds(StartDelay);
        Announce(StepId);
        yield return SailToMark();
    }
}

/// <summary>The player sails to meet an ally, and sees it sunk.</summary>
public sealed class DestroyAlliesStep : SteerToMarkStep
{
    public const int AllyNumber = 2;

    const float Pause = 1.2f;

    public float EndingTime { get; init; } = 2;

    public override IEnumerator Run()
    {
        MarkBot(AllyNumber, true);
        yield return Wait.Seconds(StartDelay);
        Announce("MeetAllyStep");
        yield return SailToMark();
        yield return Wait.Seconds(Pause);
        if (Bot(AllyNumber) is { IsNull: false } ally)
            yield return TurnViewTo(() => World.PositionOf(ally));
        yield return AnnounceAndWait(StepId);
        if (!Bot(AllyNumber).IsNull)
            MessageSender.SendMessage(new TutorialKillShipMessage { TargetGameId = BotGameId(AllyNumber) }, reliable: true);
        yield return Wait.Until(() => Bot(AllyNumber).IsNull);
        yield return Wait.Seconds(EndingTime);
    }
}
