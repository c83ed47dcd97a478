/*
 * Wraps world queries in single calls that return a list, or a success flag with one result. Plain
 * entity lists come straight from the world, while value lists and predicate searches build a new
 * EntitiesRequest, narrow it by component types and run it. The shorter overloads only turn a type
 * argument into a type array and pass it on. Searches for an entity and searches for a value
 * settle ties differently, so they are not interchangeable when several entities pass.
 */
namespace Zeph.Core.Lookup;

/// <summary>
/// One-call look-ups for services and tutorials. They scan and allocate: a system should iterate its own query instead, and an entity is
/// found by its game id with <c>world.Find&lt;GameEntityId&gt;(id)</c>.
/// </summary>
public static class EntitiesExtension
{
    /// <summary>
    /// ToList finishes the query before returning, so the caller walks a list of its own and not
    /// the running query.
    /// </summary>
    public static List<Entity> GetEntities<T>(this World world) where T : IEntityData => world.Each<T>().ToList();

    [UnusedByGame]
    public static List<Entity> GetEntities<T1, T2>(this World world) where T1 : IEntityData where T2 : IEntityData =>
        world.Each<T1, T2>().ToList();

    [UnusedByGame]
    public static List<Entity> GetEntities<T1, T2, T3>(this World world)
        where T1 : IEntityData where T2 : IEntityData where T3 : IEntityData =>
        world.Each<T1, T2, T3>().ToList();

    /// <summary>
    /// Leaving out the second array excludes nothing, because null becomes an empty list of types.
    /// </summary>
    [UnusedByGame]
    public static List<Entity> GetEntities(this World world, Type[] allComponentTypes, Type[]? noneComponentTypes = null) =>
        world.Each(Query.All(allComponentTypes).None(noneComponentTypes ?? [])).ToList();

    public static List<T> GetEntitiesData<T>(this World world) where T : IComponent => world.GetEntitiesDataRequest<T>().GetEntityDatas();

    [UnusedByGame]
    public static List<T> GetEntitiesData<T, TAdditional>(this World world) where T : IComponent where TAdditional : IEntityData =>
        world.GetEntitiesData<T>([typeof(TAdditional)]);

    /// <summary>
    /// An entity needs T as well as the listed types, since the request starts from a query for T
    /// and WithAll adds to it. A null exclusion list is accepted by WithNone and excludes nothing.
    /// </summary>
    [UnusedByGame]
    public static List<T> GetEntitiesData<T>(this World world, Type[] allComponentTypes, Type[]? noneComponentTypes = null)
        where T : IComponent => world.GetEntitiesDataRequest<T>().WithAll(allComponentTypes).WithNone(noneComponentTypes).GetEntityDatas();

    /// <summary>If several entities pass, the last one is found; a request gives the first.</summary>
    [UnusedByGame]
    public static bool TryGetEntity<TLooking>(this World world, out Entity entity, Predicate<TLooking> checkAction)
        where TLooking : IComponent => world.TryGetEntity(out entity, [], checkAction);

    /// <inheritdoc cref="TryGetEntity{TLooking}(World, out Entity, Predicate{TLooking})"/>
    [UnusedByGame]
    public static bool TryGetEntity<TLooking, TAdditional>(this World world, out Entity entity, Predicate<TLooking> checkAction)
        where TLooking : IComponent where TAdditional : IEntityData => world.TryGetEntity(out entity, [typeof(TAdditional)], checkAction);

    /// <inheritdoc cref="TryGetEntity{TLooking}(World, out Entity, Predicate{TLooking})"/>
    [UnusedByGame]
    public static bool TryGetEntity<TLooking>(this World world, out Entity entity, Type[] componentTypes, Predicate<TLooking> checkAction)
        where TLooking : IComponent
    {
        // GetEntities checks every candidate before the last is taken. If A, B and C are scanned
        // in that order and B and C pass, the result is C, whereas TryGetEntityData stops at B.
        // With no match, LastOrDefault gives the default entity and the method returns false.
        entity = world.GetEntitiesDataRequest<TLooking>().WithAll(componentTypes).WithCheck(checkAction).GetEntities().LastOrDefault();
        return !entity.IsNull;
    }

    /// <summary>
    /// Reads the given entity directly, with no query or scan, unlike the overloads that take a
    /// predicate.
    /// </summary>
    [UnusedByGame]
    public static bool TryGetEntityData<T>(this World world, Entity entity, out T data) where T : struct, IComponent =>
        world.TryGet(entity, out data);

    /// <summary>Of several values that pass, the first.</summary>
    [UnusedByGame]
    public static bool TryGetEntityData<TLooking>(this World world, out TLooking data, Predicate<TLooking> checkAction)
        where TLooking : struct, IComponent => world.TryGetEntityData(out data, [], checkAction);

    /// <summary>
    /// TAdditional only narrows which entities are considered; the predicate still sees nothing but
    /// the TLooking value.
    /// </summary>
    [UnusedByGame]
    public static bool TryGetEntityData<TLooking, TAdditional>(this World world, out TLooking data, Predicate<TLooking> checkAction)
        where TLooking : struct, IComponent where TAdditional : IEntityData =>
        world.TryGetEntityData(out data, [typeof(TAdditional)], checkAction);

    [UnusedByGame]
    public static bool TryGetEntityData<TLooking>(
        this World world, out TLooking data, Type[] componentTypes, Predicate<TLooking> checkAction)
        where TLooking : struct, IComponent =>
        world.GetEntitiesDataRequest<TLooking>().WithAll(componentTypes).WithCheck(checkAction).TryGetEntityData(out data);

    /// <summary>
    /// Each call makes a new request. Its With methods change that same object and return it, so a
    /// request that is kept also keeps its filters and its check.
    /// </summary>
    public static EntitiesRequest<T> GetEntitiesDataRequest<T>(this World world) where T : IComponent => new(world);
}
