using Vantor.Bodies;

namespace Zeph.Air.Flight;

/// <summary>
/// Flight without aerodynamics: an airplane weighs nothing while it lives, is pushed along its nose against a drag that sets its
/// speed, and is steered by turning that nose towards its look direction.
/// </summary>
public sealed class AirplaneMoveSystem : EntitySystem
{
    /// <summary>Metres a second below which an airplane neither climbs, dives nor banks.</summary>
    const float ManoeuvringSpeed = 5;

    static readonly Query _Airplanes = Query.All<AirplaneTag, BodyData>();
    static readonly Query _Flown = _Airplanes.And<AirplaneMovementData, SquadronParticipantMoveTaskData>()
        .Any<LocalTag, KamikazeTag>().None<DeadTag, TakeOffData, KamikazeLocalHitTag>();

    protected override void OnUpdate()
    {
        // Lift as an impulse against gravity would be braked by the drag below, and the airplane would sink.
        foreach (var airplane in World.Each(_Airplanes))
        {
            if (World.Has<DeadTag>(airplane) || World.Has<KamikazeLocalHitTag>(airplane))
                World.Get<BodyData>(airplane).GravityFactor = 1;
            else if (!World.IsEnabled<TakeOffData>(airplane))
                World.Get<BodyData>(airplane).GravityFactor = 0;
        }

        foreach (var airplane in World.Each(_Flown))
        {
            var flight = World.Get<AirplaneMovementData>(airplane);
            var body = World.Body(airplane);
            ref var look = ref World.Get<SquadronParticipantMoveTaskData>(airplane).LookDirection;
            look = look.NormalizedOr(body.Transform.Forward);

            var thrust = (World.Has<KamikazeTag>(airplane) ? look : body.Transform.Forward) * flight.CurrentForce;
            body.Velocity.Linear += DeltaTime * (thrust - body.Velocity.Linear * flight.AirDensity);
            Turn(body, flight, ref look);
        }
    }

    void Turn(Body body, in AirplaneMovementData flight, ref Vector3 look)
    {
        var pose = body.Transform;
        bool isSlow = body.Velocity.Linear.Length() < ManoeuvringSpeed;
        float turnSize = Vectors.Angle(pose.Forward, look);
        float aggression = isSlow || flight.AggressiveTurnAngle == 0 ? 0 : Maths.Clamp01(turnSize / flight.AggressiveTurnAngle);

        look = PulledUpIfBehind(look, pose);
        if (isSlow)
            look = look.WithY(0).NormalizedOr(pose.Forward);

        float pitchError = ErrorAbout(pose.Right, pose.Forward, look);
        float yawError = ErrorAbout(pose.Up, pose.Forward, look);
        float rollError = Maths.Lerp(RollToLevel(pose), -yawError, aggression);

        ref var rates = ref body.Velocity.Angular;
        rates += DeltaTime * new Vector3(
            flight.PitchController.Step(pitchError, rates.X),
            flight.YawController.Step(yawError, rates.Y),
            flight.RollController.Step(rollError, rates.Z));
        var limits = new Vector3(flight.MaxPitchSpeed, flight.MaxYawSpeed, flight.MaxRollSpeed);
        rates = Vector3.Clamp(rates, -limits, limits);
    }

    /// <summary>The farther a direction lies behind the wings, the more the airplane gets there by way of a loop.</summary>
    static Vector3 PulledUpIfBehind(Vector3 look, in TransformData pose)
    {
        float abeam = Maths.Clamp01(Vector3.Dot(pose.Forward, look) + 1);
        return abeam < 1 ? Vector3.Lerp(pose.Up, Vectors.ProjectOnPlane(look, pose.Forward), abeam).NormalizedOr(pose.Up) : look;
    }

    /// <summary>Radians to turn about one axis; less, the nearer the direction lies to that axis itself.</summary>
    static float ErrorAbout(Vector3 axis, Vector3 nose, Vector3 look)
    {
        var across = Vectors.ProjectOnPlane(look, axis);
        return Vectors.SignedAngle(nose, across, axis) * across.Length() * Maths.ToRadians;
    }

    static float RollToLevel(in TransformData pose)
    {
        var levelRight = Rotations.Euler(0, pose.Rotation.ToEuler().Y, 0).Right();
        return Vectors.SignedAngle(pose.Right, levelRight, pose.Forward) * Maths.ToRadians;
    }
}
