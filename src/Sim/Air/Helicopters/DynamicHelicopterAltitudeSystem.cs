using Vantor.Bodies;

namespace Zeph.Air.Helicopters;

/// <summary>A helicopter keeps its clearance over the ground below it and over the ground that it is about to reach.</summary>
public sealed class DynamicHelicopterAltitudeSystem : EntitySystem
{
    const float RayLength = 100;

    /// <summary>Metres a second from which a helicopter looks ahead as far as it can.</summary>
    const float FullLeanSpeed = 5;

    /// <summary>Seconds of its path on which a helicopter looks down from above all hills, and those between two looks.</summary>
    const float CliffSeconds = 3, CliffStep = 0.5f;

    static readonly Query _Flying =
        Query.All<HelicopterTag, HelicopterAltitudeData, TransformData, BodyVelocity>().None<LockDynamicAltitudeTag, DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var helicopter in World.Each(_Flying))
        {
            ref var altitude = ref World.Get<HelicopterAltitudeData>(helicopter);
            var position = World.Get<TransformData>(helicopter).Position;
            var way = World.Get<BodyVelocity>(helicopter).Linear.WithY(0);

            float lean = Maths.Clamp01(way.Length() / FullLeanSpeed) * altitude.AltitudePredictionForce;
            var ahead = Vector3.Lerp(-Vectors.Up, way.Normalized(), lean).Normalized();
            float ground = MathF.Max(GroundHeight(position, -Vectors.Up), GroundHeight(position, ahead));

            // Rays from the helicopter only find ground that is lower than it, so they cannot make it climb a cliff.
            for (float seconds = CliffStep; seconds <= CliffSeconds; seconds += CliffStep)
                ground = MathF.Max(ground, GroundHeight((position + way * seconds).WithY(RayLength), -Vectors.Up));
            altitude.FlyAltitude = MathF.Min(ground + altitude.DefaultFlyAltitude, MiddleUnderRock(position));
        }
    }

    /// <summary>
    /// Halfway between the ground and the rock above; infinite under the open sky. From above an arch looks like a hill, and a helicopter
    /// that starts below one would climb into the rock.
    /// </summary>
    float MiddleUnderRock(Vector3 position) => TryHitGround(position, Vectors.Up, out var rock)
        ? (GroundHeight(position, -Vectors.Up) + rock.Y) / 2
        : float.PositiveInfinity;

    /// <summary>The sea bed counts as 0.</summary>
    float GroundHeight(Vector3 from, Vector3 direction) => TryHitGround(from, direction, out var ground) ? MathF.Max(ground.Y, 0) : 0;

    bool TryHitGround(Vector3 from, Vector3 direction, out Vector3 point)
    {
        var onGround = CollisionFilter.Against(PhysicsCategoryConfig.Ground);
        bool isHit = World.Bodies.CastRay(from, from + direction * RayLength, onGround, out var hit);
        point = hit.Point;
        return isHit;
    }
}
