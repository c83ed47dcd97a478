using System.Diagnostics.CodeAnalysis;

namespace Zeph.Core.Lookup;

/// <summary>
/// A look-up that is built step by step and may be kept: entities with a <typeparamref name="T"/> whose value passes a check.
/// </summary>
public sealed class EntitiesRequest<T>(World world) where T : IComponent
{
    Query _Query = Query.All<T>();
    Predicate<T>? _CheckAction;

    [UnusedByGame]
    public EntitiesRequest<T> WithAll(params Type[]? types)
    {
        _Query = _Query.And(types ?? []);
        return this;
    }

    [UnusedByGame]
    public EntitiesRequest<T> WithNone(params Type[]? types)
    {
        _Query = _Query.None(types ?? []);
        return this;
    }

    /// <summary>Replaces the check; without one every entity passes.</summary>
    public EntitiesRequest<T> WithCheck(Predicate<T>? checkAction)
    {
        _CheckAction = checkAction;
        return this;
    }

    [UnusedByGame]
    public Query CreateEntityQuery() => _Query;

    public List<Entity> GetEntities() => world.Each(_Query).ToList().FindAll(Passes);

    public List<T> GetEntityDatas() => GetEntities().ConvertAll(entity => world.Get<T>(entity));

    /// <summary>The first that passes, or the null entity.</summary>
    [UnusedByGame]
    public Entity GetEntity()
    {
        foreach (var entity in world.Each(_Query))
        {
            if (Passes(entity))
                return entity;
        }

        return Entity.Null;
    }

    [UnusedByGame]
    public bool TryGetEntity(out Entity entity)
    {
        entity = GetEntity();
        return !entity.IsNull;
    }

    [UnusedByGame]
    public T? GetEntityData() => TryGetEntityData(out var data) ? data : default;

    [UnusedByGame]
    public bool TryGetEntityData([MaybeNullWhen(false)] out T data) => world.TryGet(GetEntity(), out data);

    bool Passes(Entity entity) => _CheckAction?.Invoke(world.Get<T>(entity)) ?? true;
}
