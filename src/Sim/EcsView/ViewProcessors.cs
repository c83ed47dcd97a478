/*
 * Supplies the scene objects of entity views in three ways: a new copy of the prefab that is
 * destroyed after use, a pooled copy, or a pooled copy whose return waits for a callback.
 * InitializeViewProcessor has to run before the first AllocateView, which reads the container or
 * pool that it stores. AllocateView repeats that step itself once the stored object's transform is
 * no longer alive.
 */
using Quill.Toolbox;
using Zeph.EcsView;

namespace Quill.EcsView;

/// <summary>Provides and takes back the scene objects of one view id.</summary>
public interface IEcsViewProcessor
{
    /// <summary>Where in the scene the views live.</summary>
    const string HierarchyPath = "ECS/Views";

    void InitializeViewProcessor(ECSEntityViewConfig config);

    EntityView AllocateView(Entity entity, ECSEntityViewConfig config);

    bool DisposeView(EntityView view);
}

public sealed class PrefabViewProcessor : IEcsViewProcessor
{
    [Dependency] readonly SceneObjectHierarchyService _HierarchyService = null!;

    LeafContainer _Container = null!;

    public void InitializeViewProcessor(ECSEntityViewConfig config) =>
        _Container = _HierarchyService.Create(() => new LeafContainer(config.Prefab.Name), IEcsViewProcessor.HierarchyPath, false);

    public EntityView AllocateView(Entity entity, ECSEntityViewConfig config)
    {
        // The container goes with its scene, which a world can outlive.
        if (!_Container.Transform.IsAlive())
            InitializeViewProcessor(config);
        return config.Prefab.Instantiate<EntityView>(_Container.Transform.Object);
    }

    public bool DisposeView(EntityView view)
    {
        view.Object.Destroy();
        return true;
    }
}

public class PrefabPoolViewProcessor : IEcsViewProcessor
{
    [Dependency] protected readonly SceneObjectHierarchyService _HierarchyService = null!;

    PrefabPool<EntityView> _Pool = null!;

    public void InitializeViewProcessor(ECSEntityViewConfig config) => _Pool =
        _HierarchyService.Create(
            () => new PrefabPool<EntityView>(config.Prefab, config.Prefab.Name), IEcsViewProcessor.HierarchyPath, false);

    public EntityView AllocateView(Entity entity, ECSEntityViewConfig config)
    {
        // The field keeps its reference after the scene object is gone, so a null check would miss
        // the loss; the transform is asked instead.
        if (!_Pool.Transform.IsAlive())
            InitializeViewProcessor(config);
        return _Pool.Pop();
    }

    public virtual bool DisposeView(EntityView view)
    {
        _Pool.Push(view);
        return true;
    }
}

public sealed class ProjectilePrefabPoolViewProcessor : PrefabPoolViewProcessor
{
    public override bool DisposeView(EntityView view)
    {
        if (!view.TryGetEntityView<ProjectileTransformView>(out var flight))
        {
            // Without the component there is nothing to hold the callback, so the view goes back
            // to the pool at once.
            Log.Once(LogLevel.Error, $"The projectile view '{view.Object.Name}' has no {nameof(ProjectileTransformView)}.");
            return base.DisposeView(view);
        }

        // Push runs only when the callback is invoked, so a true result need not mean that Pop can
        // already hand this view out again.
        flight.SetDisposeMethod(() => base.DisposeView(view));
        return true;
    }
}
