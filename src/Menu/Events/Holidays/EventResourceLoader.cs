using Quill.Rendering.Effects;
using Zeph.Bundles;
using Zeph.Models.Holidays;
using Zeph.Models.Land;

namespace Zeph.Events.Holidays;

/// <summary>Puts the running holiday's decoration into the port.</summary>
[ExecutionOrder(25)]
public sealed class EventResourceLoader : Component, ISceneSetting
{
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly VisualEffectService _VisualEffectService = null!;

    SceneObject? _Decoration;

    public required MapLayout Map { get; init; }

    /// <summary>True once nothing is left to wait for, with an event or without.</summary>
    public bool Completed { get; private set; }

    public void LoadResource()
    {
        ContainerHolder.Container.Inject(this);
        _Decoration?.Destroy();
        if (HolidayEventResources.Of(_HolidayEventService.CurrentEvent)?.Decoration is { } decoration)
        {
            _Decoration = HarbourDecorations.Build(decoration, Map, Object);
            _Decoration.Add(new Fireworks { Effects = _VisualEffectService, Decoration = decoration, Middle = Map.Harbours[0].Quay });
        }

        Completed = true;
    }
}
