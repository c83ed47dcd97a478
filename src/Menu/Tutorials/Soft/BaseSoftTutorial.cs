using Quill.Toolbox;

namespace Zeph.Tutorials.Soft;

/// <summary>
/// Leads to one goal in steps, each of which sees from the screen whether it applies. The tutorial does not remember its position: the
/// first step that applies points, whatever the player has done before. While the goal is out of reach, it points to the Battle button.
/// </summary>
public abstract class BaseSoftTutorial : IDisposable
{
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    readonly BaseSoftTutorialStep[] _FallbackTutorialSteps = [new GoToBattleSoftTutorialStep()];
    BaseSoftTutorialStep[] _TutorialSteps = [];

    public BaseSoftTutorialStep? ActiveStep { get; private set; }

    protected virtual bool CanPlayTutorial => true;

    public virtual void StartTutorial()
    {
        _TutorialSteps = CreateSteps();
        foreach (var step in _TutorialSteps.Concat(_FallbackTutorialSteps))
            _Container.Inject(step);
        _VantorEventProvider.OnUpdate += Update;
    }

    public virtual void Dispose()
    {
        _VantorEventProvider.OnUpdate -= Update;
        Activate(null);
        GC.SuppressFinalize(this);
    }

    protected abstract BaseSoftTutorialStep[] CreateSteps();

    void Update()
    {
        Activate(Array.Find(CanPlayTutorial ? _TutorialSteps : _FallbackTutorialSteps, step => step.CanBeActive));
        ActiveStep?.PlayStep();
    }

    void Activate(BaseSoftTutorialStep? step)
    {
        if (step == ActiveStep)
            return;
        ActiveStep?.Finish();
        ActiveStep = step;
        step?.Initialize();
    }
}
