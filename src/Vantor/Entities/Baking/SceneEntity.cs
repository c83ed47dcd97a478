namespace Vantor.Entities;

/// <summary>Put on a scene's object by baking: names the entity that was made from it, and takes it along when the object goes.</summary>
public sealed class SceneEntity(World world, Entity entity) : Component
{
    public World World => world;
    public Entity Entity => entity;

    protected override void OnDestroyed() => world.Destroy(entity);
}
