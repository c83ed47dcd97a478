namespace Zeph.Core.Systems;

/// <summary>Copies each entity's place in the world to where its view looks for it.</summary>
public sealed class TransformViewSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<TransformViewData, WorldMatrix>())
            World.Get<TransformViewData>(entity) = new TransformViewData(World.Get<WorldMatrix>(entity));
    }
}
