namespace Zeph.Detection;

/// <summary>What the local player may be shown.</summary>
public static class DetectionExtensions
{
    public static bool CheckLocalVisible(this World world, Entity entity) => world.Has<LocalVisibleTag>(entity);

    /// <summary>A projectile shows once it is launched, unless it must be detected first.</summary>
    public static bool CheckProjectileLocalVisible(this World world, Entity entity) =>
        (!world.Has<DetectableTag>(entity) || world.CheckLocalVisible(entity)) && world.IsEnabled<ProjectileLaunchedTag>(entity);
}
