using Quill.Composition;
using Quill.Signals;
using Quill.Tasks;
using Zeph.Contexts.Transitions;
using Zeph.Signals;

namespace Zeph.Contexts;

/// <summary>Leaves a battle: switches the context and also tells the battle's windows to close.</summary>
public sealed class ToMenuSwitchContextService
{
    [Dependency] readonly SwitchContextService _SwitchContextService = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly IContextFactory _Contexts = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>Does nothing while a switch is running: a battle may end just when the player leaves it.</summary>
    public void ReturnToPort()
    {
        if (!_CompositionRoot.SwitchInProgress)
            SwitchContext(_Contexts.CreateMenuContext(), typeof(DefaultSceneTransitionProcessor));
    }

    public void SwitchContext(
        CompositionRootContext context,
        Type processorType,
        Action? loadSuccess = null,
        Action<Task, Exception>? unloadFailed = null,
        Action<Task, Exception>? loadFailed = null)
    {
        _SwitchContextService.SwitchContext(context, processorType, loadSuccess, unloadFailed, loadFailed);
        _SignalBus.FireSignal(new SwitchContextSignal());
    }
}
