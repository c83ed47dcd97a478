using Quill.Services;
using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Profile.Tutorials;

/// <summary>
/// Runs the steps of its context's <see cref="TutorialView"/>, and reports them as signals. The tutorial ends with the context.
/// </summary>
public class BaseTutorialService<TController> : ILoadableService, IUnloadableService
    where TController : TutorialController<TutorialStepBase>, new()
{
    [Dependency] protected readonly TutorialService _TutorialService = null!;
    [Dependency] protected readonly Container _Container = null!;
    [Dependency] protected readonly SignalBus _SignalBus = null!;

    /// <summary>Null when no step is running.</summary>
    public TutorialStepBase? CurrentStep => Controller?.CurrentStep;

    /// <summary>Null before the start.</summary>
    protected TController? Controller { get; private set; }

    public virtual void Load() { }

    public virtual void Unload()
    {
        _SignalBus.UnSubscribeFromAll(this);
        Controller?.Dispose();
    }

    public virtual void StartTutorial()
    {
        // Resolved only now, because its scene may have been loaded after this service.
        var view = _Container.Require<TutorialView>();
        Controller?.Dispose();
        var controller = new TController();
        Controller = controller;
        _Container.Inject(controller);
        controller.Init(view.GetSteps());
        controller.TutorialStepStarted += (_, stepId) => view.ActivateStepObjects(stepId);
        controller.TutorialStepCompleted += OnStepCompleted;
        controller.OnTutorialComplete += OnTutorialComplete;
        controller.StartTutorial();
        _SignalBus.FireSignal(new TutorialStartedSignal(controller.TutorialId, TutorialService.GetTutorialIndex(controller.TutorialId)));
    }

    protected virtual void OnTutorialComplete(string tutorialId) { }

    /// <summary>Reports this to the analytics; the caller marks the tutorial as done in the profile.</summary>
    protected void ReportCompleted(string tutorialId, bool skipped = false) =>
        _SignalBus.FireSignal(new TutorialCompletedSignal(tutorialId, TutorialService.GetTutorialIndex(tutorialId), skipped));

    void OnStepCompleted(string tutorialId, string stepId, int stepNumber) =>
        _SignalBus.FireSignal(new TutorialStepCompleteSignal(tutorialId, TutorialService.GetTutorialIndex(tutorialId), stepId, stepNumber));
}
