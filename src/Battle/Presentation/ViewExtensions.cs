using Quill.Rendering.Effects;
using Zeph.Lifecycle;

namespace Zeph.Presentation;

/// <summary>What many view parts read from their entity and do with their effects.</summary>
static class ViewExtensions
{
    /// <summary>Metres a second ahead; negative astern.</summary>
    public static float ForwardSpeedOf(this World world, Entity entity) =>
        world.TryGet(entity, out TransformData pose) ? Vector3.Dot(world.VelocityOf(entity), pose.Forward) : 0;

    /// <summary>Stops an effect and lets go of it: its last particles fade where they are, and it returns to its pool.</summary>
    public static void Release(this AttachedParticleEffect effect)
    {
        if (!effect.IsAlive())
            return;
        effect.Stop();
        effect.Controller.ClearTarget();
    }

    public static Transform AddPoint(this SceneObject parent, string name, Vector3 place) =>
        new SceneObject(name, parent) { Transform = { LocalPosition = place } }.Transform;
}
