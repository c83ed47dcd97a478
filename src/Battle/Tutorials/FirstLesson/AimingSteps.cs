using System.Collections;
using TamberLib.Fleet.Equipment;

namespace Zeph.Tutorials.FirstLesson;

/// <summary>The enemy appears, and the player turns the view until it is roughly there.</summary>
public sealed class FirstTutorialPWFindAnEnemyStep : LessonStep
{
    /// <summary>Metres from which the enemy and the player see each other from now on.</summary>
    const float SeenBase = 300, SeenMax = 500;

    /// <summary>Metres by which the view may pass the enemy.</summary>
    const float AimTolerance = 22;

    public override IEnumerator Run()
    {
        MarkBot(EnemyNumber, true);
        Fire(new ChangeVisionSignal(Enemy, SeenBase, SeenMax));
        Fire(new ChangeVisionSignal(Ship, SeenBase, SeenMax));
        Hide(UIPart.ShipMovementControl);
        StopShip();
        yield return Wait.Seconds(StartDelay);
        Announce(StepId);
        Show(UIPart.CameraInput);
        PromptToLookAtEnemy("FirstTutorialPWFindAnEnemyHintStep");
        yield return Wait.Until(() => TutorialTools.CheckShipAimFactor(Camera.Position, Camera.Forward, EnemyPosition, AimTolerance));
    }

    protected override void Leave() => Hide(UIPart.CameraInput);
}

/// <summary>The player brings the sight near the enemy, and the lesson centres it.</summary>
public sealed class FirstTutorialPWFocusOnEnemyStep : LessonStep
{
    public float TargetAngle { get; init; } = 5;

    public override IEnumerator Run()
    {
        StopShip();
        yield return Wait.Seconds(StartDelay);
        Announce(StepId);
        Show(UIPart.CameraInput, UIPart.Crosshair);
        PromptToLookAtEnemy("FirstTutorialPWFocusOnEnemyHintStep");
        yield return Wait.Until(() => TutorialTools.CheckCameraLookAtTarget(Camera, EnemyPosition, TargetAngle));
        Hide(UIPart.CameraInput);
        ClosePrompt();
        yield return CentreOn(() => TutorialTools.GetAutoAimPosition(EnemyPosition));
    }
}

/// <summary>The guns, until the first hit.</summary>
public sealed class FirstTutorialPWFireSingleStep : LessonStep
{
    public float AfterShootDelay { get; init; } = 2;

    public override IEnumerator Run()
    {
        bool hasHit = false;
        Listen<LocalPlayerApplyDamageSignal>(_ => hasHit = true);
        HoldCameraOnEnemy();
        yield return Wait.Seconds(StartDelay);
        Announce(StepId);
        Show(UIPart.WeaponGroups, UIPart.FireButton, UIPart.WeaponGroup1);
        Prompt("FirstTutorialPWFireSingleHintStep", Weapons.FireButton);
        yield return Wait.Until(() => hasHit);
        ClosePrompt();
        yield return Wait.Seconds(AfterShootDelay);
    }
}

/// <summary>Choosing the missiles and firing them, until one hits.</summary>
public sealed class FirstTutorialPWRocketFireStep : LessonStep
{
    public float AfterShootDelay { get; init; } = 2;

    public override IEnumerator Run()
    {
        int guns = SelectedGroup;
        Lock(UIInteractablePart.FireButton, UIInteractablePart.WeaponGroup1);
        HoldCameraOnEnemy();
        yield return Wait.Seconds(StartDelay);
        if (Enemy.IsNull)
            yield break;

        Announce(StepId);
        Show(UIPart.WeaponGroup2);
        Prompt("FirstTutorialPWRocketChoiceHintStep", Weapons.WeaponGroupButtons[1]);
        yield return Wait.Until(() => SelectedGroup != guns);

        // The trigger stays locked until here, or the guns could sink the enemy that the next step needs.
        bool hasHit = false;
        Listen<LocalPlayerApplyDamageSignal>(hit => hasHit |= hit.EquipmentSlotType is EquipmentSlotType.GuidedMissile);
        Unlock(UIInteractablePart.FireButton);
        Prompt("FirstTutorialPWRocketFireHintStep", Weapons.FireButton);
        yield return Wait.Until(() => hasHit || Enemy.IsNull);
        ClosePrompt();
        yield return Wait.Seconds(AfterShootDelay);
    }

    protected override void Leave() => Unlock(UIInteractablePart.FireButton);
}
