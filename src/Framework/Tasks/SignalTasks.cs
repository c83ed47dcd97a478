using Quill.Signals;
using VantorDI;

namespace Quill.Tasks;

public class FireSignal<TSignal>(TSignal signal) : AutoCompletedTask
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void AutoCompletedRun() => _SignalBus.FireSignal(signal);
}

/// <summary>Fires a signal without data.</summary>
public class SendSignalTask<TSignal>() : FireSignal<TSignal>(new TSignal()) where TSignal : new();
