using Vantor.Bodies;

namespace Zeph.Detection;

/// <summary>Finds the enemies that each unit sees with its own eyes: in range, and behind neither land, a hull nor smoke.</summary>
public sealed class DetectionSystem : EntitySystem
{
    /// <summary>The share of the range within which smoke hides nothing.</summary>
    const float SmokeMult = 0.15f;

    const float EyeHeight = 1;

    static readonly Query _Observers =
        Query.All<DetectionTarget, SelfVisibleTarget, DetectionData, TransformData>().None<DeadTag, ProjectileTag>();

    static readonly CollisionFilter _Missiles = CollisionFilter.Against(PhysicsCategoryConfig.Projectile);

    /// <summary>Missiles hide nothing.</summary>
    static readonly CollisionFilter _OpaqueWithSmoke =
        CollisionFilter.Against(PhysicsCategoryConfig.DetectionCast & ~PhysicsCategoryConfig.Projectile);

    static readonly CollisionFilter _Opaque =
        CollisionFilter.Against(PhysicsCategoryConfig.DetectionCast & ~PhysicsCategoryConfig.Projectile & ~PhysicsCategoryConfig.Smoke);

    double _FrameTime = -1;

    protected override void OnUpdate()
    {
        // Sightings are read once a frame, so those of all its steps must be kept: otherwise a slow machine would never see some players.
        bool isFirstStep = _FrameTime != World.ElapsedTime;
        _FrameTime = World.ElapsedTime;

        foreach (var wreck in World.Each<DeadTag, SelfVisibleTarget>())
            World.Buffer<SelfVisibleTarget>(wreck).Clear();

        foreach (var observer in World.Each(_Observers))
        {
            if (!IsPlaced(World.Get<TransformData>(observer)))
                continue;

            var seen = World.Buffer<SelfVisibleTarget>(observer);
            if (isFirstStep)
                seen.Clear();
            foreach (var candidate in World.Buffer<DetectionTarget>(observer))
            {
                if (Sees(observer, candidate.Entity))
                    seen.Add(new SelfVisibleTarget { Entity = candidate.Entity });
            }
        }
    }

    /// <summary>An entity exactly at the world's origin has not been given its position yet.</summary>
    static bool IsPlaced(in TransformData pose) => pose.Position != Vector3.Zero;

    bool Sees(Entity observer, Entity target)
    {
        var pose = World.Get<TransformData>(target);
        if (!IsPlaced(pose) || !World.TryGet(target, out DetectionData conspicuity))
            return false;

        var position = World.Get<TransformData>(observer).Position;
        var aimPoint = World.TryGet(target, out AimRailData rail) ? pose.TransformPoint(rail.LocalMidPoint) : pose.Position;
        float distance = Vector3.Distance(position, aimPoint);
        ref var eyes = ref World.Get<DetectionData>(observer);
        if (distance > World.SeenFrom(target, eyes))
            return false;

        bool smokeHides = distance > conspicuity.CurrentDetectionDistance * SmokeMult * eyes.DetectionMult;
        var eye = position + Vectors.Up * EyeHeight;
        bool meetsBody = World.Bodies.CastRay(eye, aimPoint, smokeHides ? _OpaqueWithSmoke : _Opaque, out var hit, except: observer);
        if (!World.Has<ProjectileTag>(target))
            return meetsBody && hit.Entity == target;

        // Any missile of a salvo gives the others away, so it is enough to see one in front of whatever hides the target.
        return !meetsBody || World.Bodies.CastRay(eye, hit.Point, _Missiles, out _);
    }
}
