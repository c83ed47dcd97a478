using Quill.Services;

namespace Quill.Markers;

/// <summary>Keeps markers over the things they belong to.</summary>
[NotBuilt]
public sealed class MarkerService : ILoadableService
{
    public MarkerService(UpdateMode mode) { }

    public void Load() { }

    public void InitializeCanvases() { }
}
