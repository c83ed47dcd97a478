using Quill.Tasks;

namespace Quill.Composition;

/// <summary>Creates the composition root. It must come before every task that registers something.</summary>
public class CompositionRootSetupTask : AutoCompletedTask
{
    protected override void AutoCompletedRun() => _ = new CompositionRoot();
}
