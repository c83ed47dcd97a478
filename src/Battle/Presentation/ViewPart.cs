using Quill.EcsView;
using Quill.Signals;

namespace Zeph.Presentation;

/// <summary>A part of an entity's view that has the context's services, and receives signals only while it serves an entity.</summary>
public abstract class ViewPart : Component, IEntityView
{
    [Dependency] protected readonly SignalBus _SignalBus = null!;

    /// <summary>The entity that the part shows; the null entity while there is none.</summary>
    public Entity Owner { get; private set; }

    protected World World { get; private set; } = null!;

    public virtual void InitializeView(World world, Entity entity)
    {
        ContainerHolder.Container.Inject(this);
        World = world;
        Owner = entity;
    }

    public virtual void UpdateView(World world, Entity entity) { }

    public virtual void CleanUpView(World world, Entity entity)
    {
        _SignalBus.UnSubscribeFromAll(this);
        Owner = default;
    }
}
