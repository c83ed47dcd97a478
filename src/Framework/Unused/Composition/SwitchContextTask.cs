using Quill.Tasks;
using VantorDI;

namespace Quill.Composition;

/// <summary>Starts a switch of context and completes without waiting for its outcome.</summary>
[UnusedByGame]
public class SwitchContextTask(CompositionRootContext context) : AutoCompletedTask
{
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;

    protected override void AutoCompletedRun() => _CompositionRoot.SwitchContext(context);
}
