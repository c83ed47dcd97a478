using System.Collections;
using Quill.Composition;
using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Contexts.Transitions;

/// <summary>Takes every change of scene through three steps. Each is a routine; if it fails, so does the task that runs it.</summary>
public sealed class SceneTransitionService
{
    [Dependency] readonly SwitchContextService _SwitchContextService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    BaseSceneTransitionProcessor? _CurrentTransitionProcessor;

    BaseSceneTransitionProcessor Current =>
        _CurrentTransitionProcessor ?? throw new InvalidOperationException("No scene transition has been prepared.");

    /// <summary>
    /// Starts a transition of the kind set in the switch service. A transition that a failure has left unfinished ends here.
    /// </summary>
    public IEnumerator PrepareSceneTransition()
    {
        var type = _SwitchContextService.TransitionProcessorType ?? throw new InvalidOperationException("No kind of transition is set.");
        var processor = (BaseSceneTransitionProcessor)Activator.CreateInstance(type)!;
        CompositionRoot.GlobalContainer.Inject(processor);
        _CurrentTransitionProcessor?.Abandon();
        _CurrentTransitionProcessor = processor;
        return processor.PrepareTransition();
    }

    public IEnumerator StartSceneTransition(string sceneName, Action<bool> loaded) => Current.StartTransition(sceneName, loaded);

    public IEnumerator FinishSceneTransition()
    {
        yield return Current.FinishTransition();
        _CurrentTransitionProcessor = null;
        _SignalBus.FireSignal(new AnalyticsSceneLoadComplete(App.Current.Stage.Active.Name));
    }
}
