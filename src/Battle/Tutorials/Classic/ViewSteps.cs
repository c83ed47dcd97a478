using System.Collections;

namespace Zeph.Tutorials.Classic;

/// <summary>Turning the view a little.</summary>
public sealed class CameraControlStep : LessonStep
{
    public float AngleTarget { get; init; } = 10;

    public override IEnumerator Run()
    {
        yield return Wait.Seconds(StartDelay);
        var startDirection = Camera.Forward;
        Show(UIPart.CameraInput);
        PromptToLookAtEnemy(StepId);
        yield return Wait.Until(() => Vectors.Angle(startDirection, Camera.Forward) >= AngleTarget);
    }
}

/// <summary>Bringing the sight onto the enemy. The step takes its minimum time even if the sight is there already.</summary>
public sealed class FocusStep : LessonStep
{
    public float MinTime { get; init; } = 2;
    public float TargetAngle { get; init; } = 10;

    public override IEnumerator Run()
    {
        Show(UIPart.Crosshair, UIPart.Radar);
        yield return Wait.Seconds(StartDelay);
        PromptToLookAtEnemy(StepId);
        yield return Wait.Seconds(MinTime);
        yield return Wait.Until(() => Enemy.IsNull || TutorialTools.CheckCameraLookAtTarget(Camera, EnemyPosition, TargetAngle));
    }
}

/// <summary>The sight's zoom.</summary>
public sealed class ZoomStep : LessonStep
{
    public override IEnumerator Run()
    {
        bool hasZoomed = false;
        Show(UIPart.ZoomButton);
        Listen<ZoomChangedSignal>(_ => hasZoomed = true);
        yield return Wait.Seconds(StartDelay);
        Prompt(StepId, Weapons.ZoomButton);
        yield return Wait.Until(() => hasZoomed);
    }
}
