namespace Vantor.Entities;

/// <summary>Added to a scene's object by baking: holds the entity that was made from it, and destroys it with the object.</summary>
public sealed class SceneEntity(World world, Entity entity) : Component
{
    public World World => world;
    public Entity Entity => entity;

    protected override void OnDestroyed() => world.Destroy(entity);
}
