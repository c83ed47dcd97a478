using Quill.Services;

namespace Zeph.Devices;

/// <summary>Owns the action map of the running game and keeps it enabled.</summary>
public sealed class InputService : ILoadableService, IUnloadableService
{
    public InputControls InputControls { get; private set; } = null!;

    public void Load()
    {
        InputControls = new InputControls();
        InputControls.Enable();
    }

    public void Unload() => InputControls?.Dispose();
}
