using Quill.Composition;
using Quill.Tasks;
using TamberLib.Online.Backend;
using Zeph.Contexts.Transitions;
using Zeph.UI;

namespace Zeph.Contexts;

/// <summary>Every switch between contexts goes through this service. It also stores the kind of the next transition.</summary>
public sealed class SwitchContextService
{
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly Container _Container = null!;

    public Type? TransitionProcessorType { get; private set; }

    /// <summary>While the backend client has stopped, nothing may begin that changes the player's state.</summary>
    public bool IsBlocked => _Container.Resolve<RequestQueue>() is { IsFrozen: true };

    public void SetTransitionProcessor(Type processorType) => TransitionProcessorType = processorType;

    /// <summary>Starts a switch, unless <see cref="IsBlocked"/>. A failure without a callback is shown to the player.</summary>
    /// <exception cref="InvalidOperationException">Another switch is running.</exception>
    public void SwitchContext(
        CompositionRootContext context,
        Type processorType,
        Action? loadSuccess = null,
        Action<Task, Exception>? unloadFailed = null,
        Action<Task, Exception>? loadFailed = null)
    {
        if (IsBlocked)
        {
            Log.Warning($"No switch to {context.GetType().Name}: the request queue is frozen.");
            return;
        }

        // A refused switch must not change the transition of the running one.
        if (!_CompositionRoot.SwitchInProgress)
            TransitionProcessorType = processorType;
        _CompositionRoot.SwitchContext(context, loadSuccess, unloadFailed ?? UnloadFailed, loadFailed ?? LoadFailed);

        void UnloadFailed(Task task, Exception exception)
        {
            Log.Error($"The way to {context.GetType().Name} failed on task {task}: {exception.Message}");
            Failures.CannotGoOn(exception);
        }

        void LoadFailed(Task task, Exception exception)
        {
            Log.Error($"{context.GetType().Name} failed to load on task {task}: {exception.Message}");
            Failures.CannotLoad(exception, retry: () => SwitchContext(context, typeof(DefaultSceneTransitionProcessor), loadSuccess));
        }
    }
}
