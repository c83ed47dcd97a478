using System.Collections;
using Quill.Toolbox;

namespace Zeph.Profile.Tutorials;

/// <summary>Runs the steps of a tutorial one after another. A step that throws is logged and skipped, so that nobody gets stuck.</summary>
public abstract class TutorialController<TStep> : IDisposable where TStep : TutorialStepBase
{
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly Container _Container = null!;
    readonly List<TStep> _Steps = [];
    Routine? _TutorialFiber, _StepFiber;
    bool _StepFailed;

    /// <summary>Passes the ids of the tutorial and the step.</summary>
    public event Action<string, string>? TutorialStepStarted;

    /// <summary>Passes the ids of the tutorial and the step, and the step's index in the list.</summary>
    public event Action<string, string, int>? TutorialStepCompleted;
    public event Action<string>? OnTutorialComplete;

    public abstract string TutorialId { get; }
    public IReadOnlyList<TStep> TutorialSteps => _Steps;

    /// <summary>Null before the first step and after the last.</summary>
    public TStep? CurrentStep { get; private set; }

    public void Init(IEnumerable<TStep> steps) => _Steps.AddRange(steps);

    /// <summary>The first step starts during the call.</summary>
    public void StartTutorial()
    {
        Halt();
        _VantorEventProvider.StartFiberSafe(TutorialTask(), ref _TutorialFiber);
    }

    /// <summary>Lets every step clean up, even those that never ran.</summary>
    public void StopTutorial()
    {
        Halt();
        _Steps.ForEach(End);
    }

    public void Dispose()
    {
        Halt();
        _Steps.ForEach(step => step.Dispose());
        GC.SuppressFinalize(this);
    }

    protected virtual void BeforeSteps()
    {
        foreach (var step in _Steps)
        {
            _Container.Inject(step);
            step.Setup();
        }
    }

    static void End(TStep step)
    {
        try
        {
            step.Release();
            step.DeInitialize();
        }
        catch (Exception exception)
        {
            Log.Once($"Tutorial step {step.StepId}, while ending", exception);
        }
    }

    IEnumerator TutorialTask()
    {
        BeforeSteps();
        int index = 0;
        while (index < _Steps.Count)
        {
            var step = _Steps[index];
            CurrentStep = step;
            _StepFailed = false;
            step.Failed += OnStepFailed;

            // The step has a separate routine, so that its exceptions do not end this one.
            _StepFiber = _VantorEventProvider.Start(StepTask(step, index));
            yield return _StepFiber;
            Log.Info($"Finished tutorial step {index}");
            EndCurrentStep();

            if (_StepFailed)
            {
                index = Math.Max(0, index - 1);
                yield return Wait.NextFrame;
                continue;
            }

            if (step.StepId != "")
                TutorialStepCompleted?.Invoke(TutorialId, step.StepId + step.AnalyticsPostfix, index);
            index++;
        }

        OnTutorialComplete?.Invoke(TutorialId);
    }

    IEnumerator StepTask(TStep step, int index)
    {
        step.Initialize();
        if (step.StepId != "")
            TutorialStepStarted?.Invoke(TutorialId, step.StepId);
        Log.Info($"Started tutorial step {index}");
        yield return step.Run();
    }

    void OnStepFailed() => _StepFailed = true;

    void Halt()
    {
        _TutorialFiber?.Stop();
        _StepFiber?.Stop();
        EndCurrentStep();
    }

    void EndCurrentStep()
    {
        if (CurrentStep is not { } step)
            return;
        CurrentStep = null;
        step.Failed -= OnStepFailed;
        End(step);
    }
}
