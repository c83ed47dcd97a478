using Quill.Signals;
using Quill.Tasks;
using VantorDI;
using Zeph.Signals;

namespace Zeph.Tutorials;

/// <summary>A lesson begins with an empty screen, which its steps fill.</summary>
public sealed class DisableUITask : AutoCompletedTask
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly LessonScreen _LessonScreen = null!;

    protected override void AutoCompletedRun()
    {
        _SignalBus.FireSignal(new SetUIStateSignal(false));
        _LessonScreen.Skip.SetVisibility(false);
    }
}
