namespace Zeph.Core.Lookup;

/// <summary>
/// One-call look-ups for services and tutorials. They scan and allocate: a system should iterate its own query instead, and an entity is
/// found by its game id with <c>world.Find&lt;GameEntityId&gt;(id)</c>.
/// </summary>
public static partial class EntitiesExtension
{
    public static List<Entity> GetEntities<T>(this World world) where T : IEntityData => world.Each<T>().ToList();

    public static List<T> GetEntitiesData<T>(this World world) where T : IComponent => world.GetEntitiesDataRequest<T>().GetEntityDatas();

    public static EntitiesRequest<T> GetEntitiesDataRequest<T>(this World world) where T : IComponent => new(world);
}
