using Vantor.Bodies;

namespace Zeph.Air.Flight;

/// <summary>Leaders and drones follow their throttle; the other members of a squadron take the leader's and make for their slots.</summary>
public sealed class AirplaneMoveControlSystem : EntitySystem
{
    /// <summary>Metres from the slot between which the pull towards it grows from none to full.</summary>
    const float NoPullDistance = 0.5f, FullPullDistance = 5;

    /// <summary>Metres from the slot beyond which a member flies to it and no longer where its leader looks.</summary>
    const float StrayDistance = 15;

    /// <summary>A stray whose nose is more than 60 degrees off is swung round by a share of the angle in each step.</summary>
    const float BadlyTurnedCosine = 0.5f, SwingShare = 0.01f;

    static readonly Query _InFlight = Query.All<AirplaneTag, AirplaneMovementData>().None<DeadTag, TakeOffData>();
    static readonly Query _Throttled = _InFlight.And<MoveData>().Any<SquadronLeaderTag, KamikazeTag>();
    static readonly Query _Members =
        _InFlight.And<SquadronMemberTag, LocalTag, SquadronParticipantMoveTaskData, BodyData>().None<SquadronLeaderTag>();

    protected override void OnUpdate()
    {
        foreach (var airplane in World.Each(_Throttled))
        {
            ref var flight = ref World.Get<AirplaneMovementData>(airplane);
            float wanted = ForceAt(flight, World.Get<MoveData>(airplane).Value.Y);
            flight.CurrentForce += flight.ChangeForceSpeed * (wanted - flight.CurrentForce);
        }

        foreach (var member in World.Each(_Members))
            KeepSlot(member);
    }

    static float ForceAt(in AirplaneMovementData flight, float stick)
    {
        float cruise = flight.MinForce + (flight.MaxForce - flight.MinForce) * flight.DefaultForceMod;
        return cruise + stick * (stick < 0 ? cruise - flight.MinForce : flight.MaxForce - cruise);
    }

    void KeepSlot(Entity member)
    {
        ref var task = ref World.Get<SquadronParticipantMoveTaskData>(member);
        if (!World.TryGet(task.LeaderEntity, out AirplaneMovementData leader))
            return;

        ref var flight = ref World.Get<AirplaneMovementData>(member);
        flight.CurrentForce = leader.CurrentForce;

        var body = World.Body(member);
        var gap = task.TargetPosition - body.Transform.Position;
        float distance = gap.Length();
        var toSlot = gap.Normalized();
        float facing = Vector3.Dot(body.Transform.Forward, task.LookDirection);
        if (distance > StrayDistance)
        {
            task.LookDirection = toSlot;
            if (facing < BadlyTurnedCosine)
                body.Transform.Rotation = Rotations.Slerp(body.Transform.Rotation, Rotations.Look(toSlot), SwingShare);
        }

        float closingSpeed = Vector3.Dot(body.Velocity.Linear - task.LeaderLinearVelocity, toSlot);
        float pull = flight.CompensateController.Step(distance, closingSpeed);
        float fade = Maths.InverseLerp(NoPullDistance, FullPullDistance, distance);
        float alignment = distance <= FullPullDistance ? 1 : Maths.Clamp01(facing);
        body.Velocity.Linear += toSlot * (DeltaTime * pull * fade * alignment);
    }
}
