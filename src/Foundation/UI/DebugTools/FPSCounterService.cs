using Quill.Services;
using Quill.Toolbox;

namespace Quill.UI.DebugTools;

/// <summary>The frame rate, for code that samples a battle's performance.</summary>
public class FPSCounterService : ILoadableService, IUnloadableService
{
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    FPSCounterObject? _FPSCounter;

    public int CurrentFPS => _FPSCounter?.CurrentFPS ?? 0;

    public void Load()
    {
        _FPSCounter = new FPSCounterObject();
        _VantorEventProvider.OnUpdate += OnUpdate;
    }

    public void Unload() => _VantorEventProvider.OnUpdate -= OnUpdate;

    void OnUpdate() => _FPSCounter?.Update();
}
