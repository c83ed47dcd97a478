using Quill.Toolbox;
using VantorDI;

namespace Zeph.Tutorials.Soft;

/// <summary>
/// The way to one goal, as steps that each know from the screen whether they apply. It has no place in that list: the first step that
/// applies points, whatever road the player has taken. While the goal is out of reach it points into battle.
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
