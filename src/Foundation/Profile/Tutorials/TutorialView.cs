namespace Zeph.Profile.Tutorials;

/// <summary>A step, and the scene objects that exist only while it runs.</summary>
public sealed record StepContainer(TutorialStepBase Step, IReadOnlyList<SceneObject> ActiveStepObjects);

/// <summary>The steps of a tutorial in order, as defined by its scene or template.</summary>
public sealed class TutorialView : Component, ISceneSetting
{
    readonly List<StepContainer> _StepContainers = [];
    StepContainer? _CurrentActiveStep;

    public TutorialView Add(TutorialStepBase step, params SceneObject[] activeStepObjects)
    {
        _StepContainers.Add(new StepContainer(step, activeStepObjects));
        return this;
    }

    /// <summary>Hides the objects of all steps.</summary>
    public TutorialStepBase[] GetSteps()
    {
        _StepContainers.ForEach(container => Switch(container, active: false));
        return [.. _StepContainers.Select(container => container.Step)];
    }

    /// <summary>If two steps have the same id, the objects of the first are shown for both.</summary>
    public void ActivateStepObjects(string stepId)
    {
        Switch(_CurrentActiveStep, active: false);
        _CurrentActiveStep = _StepContainers.Find(container => container.Step.StepId == stepId);
        Switch(_CurrentActiveStep, active: true);
    }

    static void Switch(StepContainer? container, bool active)
    {
        foreach (var stepObject in container?.ActiveStepObjects ?? [])
            stepObject.Active = active;
    }
}
