namespace Zeph.Detection;

/// <summary>What the local player may be shown.</summary>
public static class DetectionExtensions
{
    public static bool CheckLocalVisible(this World world, Entity entity) => world.Has<LocalVisibleTag>(entity);

    /// <summary>A projectile shows once it is launched, unless it must be detected first.</summary>
    public static bool CheckProjectileLocalVisible(this World world, Entity entity) =>
        (!world.Has<DetectableTag>(entity) || world.CheckLocalVisible(entity)) && world.IsEnabled<ProjectileLaunchedTag>(entity);

    /// <summary>Marks the entity's current place for a number of seconds; does nothing for 0.</summary>
    public static void LeaveGhost(this World world, Entity entity, float seconds)
    {
        if (seconds <= 0 || !world.TryGet(entity, out TransformData pose))
            return;
        world.Add(entity, new LocalGhostData { LastKnowPosition = pose.Position, LastKnowRotation = pose.Rotation, TimeToHide = seconds });
    }
}
