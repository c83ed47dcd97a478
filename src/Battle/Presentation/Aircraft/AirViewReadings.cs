using Vantor.Bodies;
using Vantor.Entities;
using Zeph.Air;
using Zeph.Lifecycle;

namespace Zeph.Presentation.Aircraft;

/// <summary>What the views of an airplane read of its flight, each from 0 to 1. A wreck has neither.</summary>
static class AirViewReadings
{
    /// <summary>Where the engine's force lies between its least and its most.</summary>
    public static float ThrustOf(this World world, Entity airplane) =>
        !world.Has<DeadTag>(airplane) && world.TryGet(airplane, out AirMovementViewData flight)
            ? Maths.InverseLerp(flight.MinForce, flight.MaxForce, flight.CurrentForce)
            : 0;

    /// <summary>How hard the airplane pulls, between two shares of the most that it can.</summary>
    public static float PullOf(this World world, Entity airplane, float from, float to) =>
        !world.Has<DeadTag>(airplane) && world.TryGet(airplane, out AirMovementViewData flight)
        && world.TryGet(airplane, out BodyVelocity body)
            ? Maths.InverseLerp(flight.MaxPitchSpeed * from, flight.MaxPitchSpeed * to, MathF.Abs(body.Angular.X))
            : 0;
}
