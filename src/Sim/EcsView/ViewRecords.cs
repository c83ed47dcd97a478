namespace Quill.EcsView;

// What the view state system hands to the services; none of them travels on the signal bus.

public readonly record struct EntityViewCreatedSignal(Entity Entity, View View);

/// <param name="View">The value that the view was created with.</param>
public readonly record struct EntityViewDestroyedSignal(Entity Entity, View View);

public readonly ref struct EntityViewsUpdateSignal(ReadOnlySpan<Entity> entities)
{
    public ReadOnlySpan<Entity> Entities { get; } = entities;
}

/// <summary>Entities and, at the same positions, their poses.</summary>
public readonly ref struct EntityTransformViewsUpdateSignal(ReadOnlySpan<Entity> entities, ReadOnlySpan<TransformViewData> datas)
{
    public ReadOnlySpan<Entity> Entities { get; } = entities;
    public ReadOnlySpan<TransformViewData> Datas { get; } = datas;
}
