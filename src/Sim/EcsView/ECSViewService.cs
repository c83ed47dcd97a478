using System.Diagnostics.CodeAnalysis;
using Quill.Services;

namespace Quill.EcsView;

/// <summary>The scene object of every entity that has one. It acts only when the <see cref="ViewStateSystem"/> calls.</summary>
public sealed class ECSViewService : ILoadableService
{
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly World _World = null!;

    readonly Dictionary<int, ECSEntityViewConfig> _ConfigMap = [];
    readonly Dictionary<int, IEcsViewProcessor> _ProcessorsMap = [];
    readonly Dictionary<Entity, EntityView> _EntityViews = [];

    public void Load()
    {
        foreach (var config in ECSEntityViewConfig.All())
        {
            if (!_ConfigMap.TryAdd(config.ID, config))
                throw new PlainException($"The views '{_ConfigMap[config.ID].Prefab}' and '{config.Prefab}' have the same id: rename one.");
        }
    }

    /// <summary>Uses another template than the game's for an id. For the gallery and tests, before the first such view is made.</summary>
    [UnusedByGame]
    public void Use(ECSEntityViewConfig config) => _ConfigMap[config.ID] = config;

    public EntityView? GetEntityView(Entity entity) => _EntityViews.GetValueOrDefault(entity).IfAlive();

    [UnusedByGame]
    public bool TryGetEntityViewConfig(int viewId, [NotNullWhen(true)] out ECSEntityViewConfig? config) =>
        _ConfigMap.TryGetValue(viewId, out config);

    /// <summary>An entity whose view cannot be made stays unseen, and the log says why, once.</summary>
    public void OnViewCreated(EntityViewCreatedSignal signal)
    {
        if (!_ConfigMap.TryGetValue(signal.View.ViewId, out var config))
        {
            Log.Once(LogLevel.Error, $"No template under 'Views/' has the view id {signal.View.ViewId}: its entities stay unseen.");
            return;
        }

        try
        {
            var view = _EntityViews[signal.Entity] = ProcessorOf(config).AllocateView(signal.Entity, config);
            view.InitializeView(_World, signal.Entity);
        }
        catch (Exception exception)
        {
            Log.Once($"The view '{config.Prefab}'", exception);
        }
    }

    public void OnViewsUpdate(EntityViewsUpdateSignal signal)
    {
        foreach (var entity in signal.Entities)
        {
            // A part that was updated before may have destroyed this entity.
            if (_World.Has<View>(entity))
                GetEntityView(entity)?.UpdateView(_World, entity);
        }
    }

    public void OnViewDestroyed(EntityViewDestroyedSignal signal)
    {
        if (!_EntityViews.TryGetValue(signal.Entity, out var view))
            return;

        view.CleanUpView(_World, signal.Entity);
        if (view.IsAlive())
            _ProcessorsMap[signal.View.ViewId].DisposeView(view);
        _EntityViews.Remove(signal.Entity);
    }

    IEcsViewProcessor ProcessorOf(ECSEntityViewConfig config)
    {
        if (_ProcessorsMap.TryGetValue(config.ID, out var processor))
            return processor;

        processor = (IEcsViewProcessor)Activator.CreateInstance(config.ProcessorType)!;
        _Container.Inject(processor);
        processor.InitializeViewProcessor(config);
        return _ProcessorsMap[config.ID] = processor;
    }
}
