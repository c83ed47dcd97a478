using Quill.Rendering.Effects;

namespace Zeph.Rendering.Effects;

/// <summary>Gives access to the effect library for effects that nobody misses when they are far away or out of view.</summary>
public sealed class FilteredVisualEffectService
{
    [Dependency] readonly VisualEffectService _VisualEffectService = null!;
    [Dependency] readonly GlobalVFXFilterSettings _GlobalVFXFilterSettings = null!;

    readonly Dictionary<string, List<IVFXFilter>> _VFXFilters = [];

    /// <summary>An idle effect for the caller to place and play, or null when it would not be seen there.</summary>
    public VisualEffect? GetEffect(string name, Vector3 effectPosition)
    {
        if (!_VFXFilters.TryGetValue(name, out var filters))
            _VFXFilters[name] = filters = FiltersOf(_VisualEffectService.TemplateOf(name));
        return TryFilters(filters, effectPosition) ? _VisualEffectService.GetEffect(name) : null;
    }

    [UnusedByGame]
    public T? GetEffect<T>(string name, Vector3 effectPosition) where T : VisualEffect => (T?)GetEffect(name, effectPosition);

    public static bool TryFilters(List<IVFXFilter> filters, Vector3 effectPosition)
    {
        foreach (var filter in filters)
        {
            if (!filter.Filter(effectPosition))
                return false;
        }

        return true;
    }

    /// <summary>Read from a copy that never plays: an effect from the pool only returns to it after playing.</summary>
    List<IVFXFilter> FiltersOf(Template effect)
    {
        var sample = effect.BuildDetached();
        var views = sample.FindAll<IVFXFilterView>(Scope.Self, inactiveToo: true);
        sample.DestroyNow();
        return views.Exists(view => view is IgnoreFiltersView)
            ? []
            : [_GlobalVFXFilterSettings.GetFilter(), new InViewVFXFilter(), .. views.Select(view => view.GetFilter()).OfType<IVFXFilter>()];
    }
}
