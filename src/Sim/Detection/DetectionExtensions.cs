namespace Zeph.Detection;

/// <summary>From how far something is seen, who sees it, and what the local player may be shown.</summary>
public static class DetectionExtensions
{
    static readonly Query _Observers = Query.All<DetectionTarget, TeamData, DetectionData>().None<DeadTag, ProjectileTag>();

    static readonly DetectionData _OrdinaryEyes = new() { DetectionMult = 1, UnderwaterDetectionMult = 1 };

    public static bool CheckLocalVisible(this World world, Entity entity) => world.Has<LocalVisibleTag>(entity);

    /// <summary>A projectile shows once it is launched, unless it must be detected first.</summary>
    public static bool CheckProjectileLocalVisible(this World world, Entity entity) =>
        (!world.Has<DetectableTag>(entity) || world.CheckLocalVisible(entity)) && world.IsEnabled<ProjectileLaunchedTag>(entity);

    public static bool Includes(this Buffer<PossibleTarget> seen, Entity target)
    {
        foreach (ref var possible in seen.Span)
        {
            if (possible.Entity == target)
                return true;
        }

        return false;
    }

    /// <summary>Marks the entity's current place for a number of seconds; does nothing for 0.</summary>
    public static void LeaveGhost(this World world, Entity entity, float seconds)
    {
        if (seconds <= 0 || !world.TryGet(entity, out TransformData pose))
            return;
        world.Add(entity, new LocalGhostData { LastKnowPosition = pose.Position, LastKnowRotation = pose.Rotation, TimeToHide = seconds });
    }

    /// <summary>
    /// Metres from which the most watchful enemy sees the unit; while there is no enemy, the distance in its stats. Enemy aircraft and
    /// troops count only while the player sees them, or the figure would give away their launch.
    /// </summary>
    public static float SeenFrom(this World world, Entity unit)
    {
        byte team = world.Get<TeamData>(unit).TeamID;
        float farthest = 0;
        foreach (var observer in world.Each(_Observers))
        {
            bool isKnown = world.Has<ShipTag>(observer) || world.CheckLocalVisible(observer);
            if (isKnown && world.Get<TeamData>(observer).TeamID != team)
                farthest = MathF.Max(farthest, world.SeenFrom(unit, world.Get<DetectionData>(observer)));
        }

        return farthest > 0 ? farthest : world.SeenFrom(unit, _OrdinaryEyes);
    }

    /// <summary>Metres from which these eyes see the entity when nothing stands between.</summary>
    public static float SeenFrom(this World world, Entity entity, in DetectionData eyes)
    {
        ref var conspicuity = ref world.Get<DetectionData>(entity);
        if (!world.IsInLayers(entity, FocusLayerType.Underwater))
            return conspicuity.CurrentDetectionDistance * eyes.DetectionMult;

        // Torpedoes and mines lie so shallow that a lookout finds them too, where the sonar is poor.
        float ears = conspicuity.UnderwaterDistanceMult * eyes.UnderwaterDetectionMult;
        return conspicuity.CurrentDetectionDistance * (world.Has<ProjectileTag>(entity) ? MathF.Max(ears, eyes.DetectionMult) : ears);
    }
}
