namespace Quill.EcsView;

/// <summary>Lets a view that was held back appear once its entity has become real.</summary>
public sealed class RealViewCreateSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<ManualView, RealTag>())
        {
            Later.Set(entity, new View { ViewId = World.Get<ManualView>(entity).ViewId });
            Later.Disable<ManualView>(entity);
        }
    }
}
