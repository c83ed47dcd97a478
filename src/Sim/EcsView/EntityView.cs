using System.Diagnostics.CodeAnalysis;
using Zeph.EcsView;

namespace Quill.EcsView;

/// <summary>The root of an entity's scene object: it passes the calls of the bridge on to the parts on and below it.</summary>
public sealed class EntityView : Component
{
    [Dependency] TransformViewService? _TransformViewService;

    readonly List<IEntityView> _EntityViews = [];

    enum Call { InitializeView, UpdateView, CleanUpView }

    public void InitializeView(World world, Entity entity)
    {
        // Injected every time, so that a pooled object has the services of the context that uses it now.
        ContainerHolder.Container.Inject(this);
        _EntityViews.Clear();
        Object.FindAll(_EntityViews, Scope.Descendants, inactiveToo: true);
        foreach (var part in _EntityViews)
        {
            CallPart(part, Call.InitializeView, world, entity);
            if (part is TransformView transform)
                _TransformViewService?.RegisterEntity(entity, transform);
        }
    }

    public void UpdateView(World world, Entity entity)
    {
        foreach (var part in _EntityViews)
            CallPart(part, Call.UpdateView, world, entity);
    }

    public void CleanUpView(World world, Entity entity)
    {
        foreach (var part in _EntityViews)
            CallPart(part, Call.CleanUpView, world, entity);
        _TransformViewService?.UnregisterEntity(entity);
        _TransformViewService = null;
    }

    /// <summary>The first part of exactly this class; a base class or an interface finds nothing.</summary>
    public bool TryGetEntityView<T>([NotNullWhen(true)] out T? part) where T : class
    {
        part = _EntityViews.Find(static candidate => candidate.GetType() == typeof(T)) as T;
        return part is not null;
    }

    /// <summary>A part that fails costs only its own call: a broken trail must not freeze the fleet.</summary>
    static void CallPart(IEntityView part, Call call, World world, Entity entity)
    {
        try
        {
            if (call is Call.UpdateView)
                part.UpdateView(world, entity);
            else if (call is Call.InitializeView)
                part.InitializeView(world, entity);
            else
                part.CleanUpView(world, entity);
        }
        catch (Exception exception)
        {
            Log.Once($"{call} of {part}", exception);
        }
    }
}
