using Quill.Tasks;
using VantorDI;

namespace Zeph.Core.Worlds;

/// <summary>Injects services into the systems that the frame table marks; one of them then sets the world running.</summary>
public sealed class InjectSystemsTask : AutoCompletedTask
{
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly World _World = null!;

    protected override void AutoCompletedRun()
    {
        foreach (var system in _World.Systems.Injected)
            _Container.Inject(system);
    }
}
