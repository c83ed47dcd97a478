using Vantor.Bodies;

namespace Zeph.Air.Helicopters;

/// <summary>A helicopter keeps its clearance over the ground below it and over the ground that it is about to reach.</summary>
public sealed class DynamicHelicopterAltitudeSystem : EntitySystem
{
    const float RayLength = 100;

    /// <summary>From so many metres a second on, it looks as far ahead as it ever does.</summary>
    const float FullLeanSpeed = 5;

    /// <summary>For so many seconds of its way, in such steps, it looks down from above all hills.</summary>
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

            // Rays from the helicopter find only ground that is lower than itself, and it cannot climb a cliff by that.
            for (float seconds = CliffStep; seconds <= CliffSeconds; seconds += CliffStep)
                ground = MathF.Max(ground, GroundHeight((position + way * seconds).WithY(RayLength), -Vectors.Up));
            altitude.FlyAltitude = MathF.Min(ground + altitude.DefaultFlyAltitude, MiddleUnderRock(position));
        }
    }

    /// <summary>
    /// A look from above takes an arch for a hill, and whoever starts below it would climb into the rock. Infinite under the open sky.
    /// </summary>
    float MiddleUnderRock(Vector3 position) => TryHitGround(position, Vectors.Up, out var rock)
        ? (GroundHeight(position, -Vectors.Up) + rock.Y) / 2
        : float.PositiveInfinity;

    /// <summary>The sea bed counts as 0.</summary>
    float GroundHeight(Vector3 from, Vector3 direction) => TryHitGround(from, direction, out var ground) ? MathF.Max(ground.Y, 0) : 0;

    bool TryHitGround(Vector3 from, Vector3 direction, out Vector3 point)
    {
        bool isHit = World.Bodies.Ray(from, from + direction * RayLength, CollisionFilter.Against(PhysicsCategoryConfig.Ground), out var hit);
        point = hit.Point;
        return isHit;
    }
}
