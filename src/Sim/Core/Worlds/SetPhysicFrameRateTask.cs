using Quill.Tasks;

namespace Zeph.Core.Worlds;

/// <summary>Checks the rate of fixed steps that a context is tuned for. The frame has only one rate, so any other is an error.</summary>
public sealed class SetPhysicFrameRateTask(int physicFramePerSecond) : AutoCompletedTask
{
    protected override void AutoCompletedRun()
    {
        if (1f / physicFramePerSecond != Clock.FixedDeltaTime)
            throw new PlainException($"The frame makes {1 / Clock.FixedDeltaTime:0} fixed steps a second, not {physicFramePerSecond}.");
    }
}
