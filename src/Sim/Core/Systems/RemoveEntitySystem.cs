namespace Zeph.Core.Systems;

/// <summary>Destroys what was tagged last frame, each with its linked group; so nothing vanishes in the middle of a frame.</summary>
public sealed class RemoveEntitySystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<RemoveTag>())
            World.Destroy(entity);
    }
}
