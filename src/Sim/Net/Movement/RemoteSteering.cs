using Vantor.Bodies;

namespace Zeph.Net.Movement;

/// <summary>Steers a body after the states that another client sends for it. All rates are per second, whatever the frame rate.</summary>
static class RemoteSteering
{
    /// <summary>Metres off its place within which a body is left alone, and from which on it is moved there rather than steered.</summary>
    public const float PositionError = 0.1f, PositionToleranceBase = 5;

    /// <summary>Metres a second towards its place for each metre that it is off.</summary>
    const float CatchUpRate = 2;

    /// <summary>How quickly its speed and its rate of turn become the wanted ones.</summary>
    const float Response = 10;

    static readonly PIDController _AngleController = new(P: 2.5f, D: 1);

    public static float AgeInSeconds(in this NetworkMovement movement) =>
        Maths.TicksBetween(movement.ReceiveTimestamp, Clock.Current.TickCount) / 1000f;

    /// <summary>Follows only along the water: buoyancy and rotors look after the height.</summary>
    public static void Follow(this Body body, Vector3 place, Vector3 velocity, float deltaTime)
    {
        var offset = (place - body.Transform.Position).WithY(0);
        var wanted = velocity + (offset.Length() < PositionError ? Vector3.Zero : offset * CatchUpRate);
        var linear = body.Velocity.Linear;
        body.Velocity.Linear = Vector3.Lerp(linear, wanted.WithY(linear.Y), Maths.ApproachShare(Response, deltaTime));
    }

    /// <param name="turnRate">Radians a second at which that heading is itself turning.</param>
    public static void TurnTo(this Body body, float heading, float turnRate, float deltaTime)
    {
        float error = Maths.DeltaAngle(body.Transform.Rotation.ToEuler().Y, heading) * Maths.ToRadians;
        var spin = body.WorldAngularVelocity;
        spin.Y += _AngleController.Step(error, spin.Y - turnRate) * Maths.ApproachShare(Response, deltaTime);
        body.WorldAngularVelocity = spin;
    }

    public static void SetHeading(this Body body, float heading) =>
        body.Transform.Rotation = Rotations.Euler(body.Transform.Rotation.ToEuler().WithY(heading));
}
