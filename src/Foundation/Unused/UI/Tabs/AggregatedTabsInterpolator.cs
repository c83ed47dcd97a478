using Quill.UI.Interpolators;

namespace Quill.UI.Tabs;

/// <summary>A highlight that is lit while any of its tabs is selected.</summary>
[UnusedByGame]
public sealed class AggregatedTabsInterpolator : Component
{
    int _EnabledCount;

    public UIInterpolatorDriver? InterpolatorDriver { get; init; }

    public void NotifySelectionChanged(bool selected, bool immediate)
    {
        _EnabledCount += selected ? 1 : -1;
        InterpolatorDriver?.Steer(_EnabledCount > 0, immediate);
    }
}
