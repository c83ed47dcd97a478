using Quill.Signals;
using Quill.Tasks;
using Zeph.Signals;

namespace Zeph.Core.Worlds;

/// <summary>Ends the current world, if there is one, and tells the services.</summary>
public sealed class DefaultWorldDisposeTask : AutoCompletedTask
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun()
    {
        if (World.Current is not { } world)
            return;

        world.Dispose();
        _Container.Unregister<World>();
        _SignalBus.FireSignal(new WorldDisposeSignal());
    }
}

/// <summary>Makes sure that the context's world ends in order, while the scenes still exist, if the player quits first.</summary>
public sealed class ControlWorldDestroyTask : AutoCompletedTask
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly World _World = null!;

    protected override void AutoCompletedRun()
    {
        App.Current.Quitting += OnQuit;
        _SignalBus.Subscribe<WorldDisposeSignal>(_ => StopWatching(), this);
    }

    void OnQuit()
    {
        StopWatching();
        _World.Dispose();
    }

    void StopWatching()
    {
        App.Current.Quitting -= OnQuit;
        _SignalBus.UnSubscribeFromAll(this);
    }
}
