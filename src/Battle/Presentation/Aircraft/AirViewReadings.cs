using Vantor.Bodies;
using Zeph.Air;
using Zeph.Lifecycle;

namespace Zeph.Presentation.Aircraft;

/// <summary>The flight values that an airplane's views use, each from 0 to 1. Both are 0 for a wreck.</summary>
static class AirViewReadings
{
    /// <summary>The engine's force, between its minimum and its maximum.</summary>
    public static float ThrustOf(this World world, Entity airplane) =>
        !world.Has<DeadTag>(airplane) && world.TryGet(airplane, out AirMovementViewData flight)
            ? Maths.InverseLerp(flight.MinForce, flight.MaxForce, flight.CurrentForce)
            : 0;

    /// <summary>How hard the airplane pulls, between two shares of the hardest pull that it can do.</summary>
    public static float PullOf(this World world, Entity airplane, float from, float to) =>
        !world.Has<DeadTag>(airplane) && world.TryGet(airplane, out AirMovementViewData flight)
        && world.TryGet(airplane, out BodyVelocity body)
            ? Maths.InverseLerp(flight.MaxPitchSpeed * from, flight.MaxPitchSpeed * to, MathF.Abs(body.Angular.X))
            : 0;
}
