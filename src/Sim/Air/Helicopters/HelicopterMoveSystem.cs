/*
 * Steers living helicopters in three passes: Move applies lift, push and drag, Turn rotates local
 * ones by torque, and TiltRemote sets the lean of remote ones outright. Move comes first because
 * it updates CurrentMovePower, from which Push works out the force for both Move and Turn. A
 * helicopter whose take-off is held back is left out of Move but can still turn.
 */
using Vantor.Bodies;

namespace Zeph.Air.Helicopters;

/// <summary>The rotor carries a helicopter to its height and pushes it where the stick points; the hull leans into the push.</summary>
public sealed class HelicopterMoveSystem : EntitySystem
{
    /// <summary>The cosine from straight ahead, about 26 degrees, within which the stick earns the forward boost.</summary>
    const float BoostCosine = 0.9f;

    static readonly Query _Living = Query.All<HelicopterTag, HelicopterMovementData, MoveData, BodyData>().None<DeadTag>();
    static readonly Query _Flying = _Living.And<HelicopterAltitudeData>().None<BlockSpawnData>();
    static readonly Query _Local = _Living.And<LocalTag, SquadronParticipantMoveTaskData>();
    static readonly Query _Remote = _Living.And<RemoteTag>();

    protected override void OnUpdate()
    {
        foreach (var helicopter in World.Each(_Flying))
            Move(helicopter);
        foreach (var helicopter in World.Each(_Local))
            Turn(helicopter);
        foreach (var helicopter in World.Each(_Remote))
            TiltRemote(World.Body(helicopter), World.Get<HelicopterMovementData>(helicopter));
    }

    void Move(Entity helicopter)
    {
        ref var flight = ref World.Get<HelicopterMovementData>(helicopter);
        var body = World.Body(helicopter);
        var stick = World.Get<MoveData>(helicopter).Value;
        var velocity = body.Velocity.Linear;

        // Another client's helicopter has no stick here, and its power is what its speed takes.
        bool isLed = World.Has<RemoteTag>(helicopter) && World.Get<NetworkMovementInput>(helicopter).ShouldUpdate;
        // With a coefficient of 3, a cosine of 0.95 gives 0.5 * 3 = 1.5. The lower bound of 1
        // keeps full power for sideways, backward and idle sticks.
        float boost = MathF.Max(1, Maths.InverseLerp(BoostCosine, 1, stick.Normalized().Y) * flight.ForwardMoveCoef);
        if (isLed)
            flight.CurrentMovePower = velocity.WithY(0).Length() * flight.AirDensity;
        else
            flight.CurrentMovePower += (stick.Length() * boost * flight.MovePower - flight.CurrentMovePower) * flight.MoveForceLerp;

        float shortfall = World.Get<HelicopterAltitudeData>(helicopter).FlyAltitude - body.Transform.Position.Y;
        var lift = Vectors.Up * (flight.LiftPower * flight.LiftController.Step(shortfall, velocity.Y));
        // Subtracting the downward weight cancels gravity, so the controller only has to correct
        // the height. This counts on a GravityFactor of 1.
        var weight = World.Bodies.Gravity * body.Data.Mass;
        var push = Push(stick, body.Transform.Rotation.ToEuler().Y, flight);

        // Nor is it pushed, so the drag would only hold it back from where the network leads it.
        var drag = (isLed ? Vectors.Up * velocity.Y : velocity) * flight.AirDensity;
        // Push and drag balance at power / AirDensity, whatever the mass: 80 / 15 is about 5.3
        // metres a second.
        body.ApplyImpulse((lift - weight + push - drag) * DeltaTime);
    }

    void Turn(Entity helicopter)
    {
        var look = World.Get<SquadronParticipantMoveTaskData>(helicopter).LookDirection.WithY(0).Normalized();
        // A look straight up or down has no heading to turn to.
        if (look == Vector3.Zero)
            return;

        ref var flight = ref World.Get<HelicopterMovementData>(helicopter);
        var body = World.Body(helicopter);
        var angles = body.Transform.Rotation.ToEuler();
        var rates = body.Velocity.Angular;
        var push = Push(World.Get<MoveData>(helicopter).Value, angles.Y, flight);

        float ahead = Vector3.Dot(push, body.Transform.Forward);
        // Scaled so that a fully boosted push gives the greatest tilt. With a power of 80, a
        // coefficient of 2 and a limit of 30, a level hull pitches 30 degrees at full forward
        // (160) but only 15 backward (80).
        float pitch = ahead * flight.MaxTiltAngleX / (flight.MovePower * flight.ForwardMoveCoef);
        float slipBank = Vector3.Dot(push, body.Transform.Right) * flight.MaxTiltAngleZ / flight.MovePower;
        // The bank grows with the degrees turned since the last step: a push of 80, half a degree
        // and an AngleK of 0.2 make 8 degrees. The limit below holds for the sum of both banks.
        float turnBank = MathF.Abs(ahead) * Maths.DeltaAngle(flight.PreviousY, angles.Y) * flight.AngleK;
        float roll = -Maths.Clamp(slipBank + turnBank, -flight.MaxTiltAngleZ, flight.MaxTiltAngleZ);

        var torque = new Vector3(
            flight.TiltController.Step(RadiansBetween(angles.X, pitch), rates.X),
            flight.AngleController.Step(RadiansBetween(angles.Y, look.Heading()), rates.Y) * flight.AnglePower,
            flight.TiltController.Step(RadiansBetween(angles.Z, roll), rates.Z));
        body.ApplyLocalAngularImpulse(torque * DeltaTime);
        // Clamped after the impulse, so that this step's torque cannot exceed the limit either.
        body.Velocity.Angular = Vector3.Clamp(body.Velocity.Angular, -flight.MaxAngularSpeed, flight.MaxAngularSpeed);
        flight.PreviousY = angles.Y;
    }

    /// <summary>Another client sends only heading and velocity, so the lean is derived from them.</summary>
    static void TiltRemote(Body body, in HelicopterMovementData flight)
    {
        // The speed at which drag equals the unboosted push; half of it gives half the tilt, and a
        // faster helicopter leans beyond the limit.
        float fullSpeed = flight.MovePower / flight.AirDensity;
        var share = body.Transform.InverseTransformDirection(body.Velocity.Linear.WithY(0)) / fullSpeed;
        float heading = body.Transform.Rotation.ToEuler().Y;
        body.Transform.Rotation = Rotations.Euler(share.Z * flight.MaxTiltAngleX, heading, -share.X * flight.MaxTiltAngleZ);
    }

    /// <summary>
    /// The power already contains the stick's length, so the settled push grows with its square:
    /// half a stick sideways gives 0.5 * 40 = 20 of 80. Only the heading turns it, so it stays
    /// level however the hull leans.
    /// </summary>
    static Vector3 Push(Vector2 stick, float heading, in HelicopterMovementData flight) =>
        Rotations.Euler(0, heading, 0).Rotate(stick.AtHeight(0)) * flight.CurrentMovePower;

    /// <summary>
    /// Takes the short way round: from 350 to 10 degrees is 20, about 0.35 radians.
    /// </summary>
    static float RadiansBetween(float degrees, float wanted) => Maths.DeltaAngle(degrees, wanted) * Maths.ToRadians;
}
