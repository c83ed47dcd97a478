using Quill.Signals;
using Quill.Tasks;

namespace Zeph.Tutorials;

/// <summary>Empties the screen at the start of a lesson, whose steps then fill it.</summary>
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
