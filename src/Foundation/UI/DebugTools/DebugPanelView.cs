using Quill.UI.Interpolators;

namespace Quill.UI.DebugTools;

/// <summary>A debug panel that begins closed and slides open and shut with its driver.</summary>
public sealed class DebugPanelView : Component
{
    bool _IsOpen;

    public required UIInterpolatorDriver Driver { get; init; }

    public void InvertState()
    {
        _IsOpen = !_IsOpen;
        Driver.Steer(_IsOpen);
    }

    protected override void OnCreated() => Driver.Steer(on: false, immediate: true);
}
