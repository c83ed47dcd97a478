using System.Collections;

namespace Zeph.Tutorials.FirstLesson;

/// <summary>A free fight with all that was learnt. It cannot be lost: the enemy spares a ship that is badly hurt.</summary>
public sealed class FirstTutorialPWKillEnemyStep : LessonStep
{
    const float SparedBelowHealth = 0.7f;

    public override IEnumerator Run()
    {
        yield return Wait.Seconds(StartDelay);

        // Only here may the ship go where she runs aground or leaves the map. Until it disappears, the announcement covers such warnings.
        Announce(StepId, onHide: () => Show(UIPart.Alerts));
        Show(UIPart.ShipMovementControl, UIPart.CameraInput, UIPart.Crosshair, UIPart.ZoomButton);
        Show(UIPart.WeaponGroups, UIPart.FireButton, UIPart.WeaponGroup1, UIPart.WeaponGroup2);
        Unlock([UIInteractablePart.WeaponGroup1, .. HelmControls]);
        Prompt("FirstTutorialPWKillEnemyHintStep");
        Bots.EnableAI();
        while (!Enemy.IsNull)
        {
            Bots.BlockAttack = TutorialTools.ShipNormalizedHealth(World, Ship) < SparedBelowHealth;
            yield return Wait.NextFrame;
        }
    }

    protected override void Leave()
    {
        Bots.DisableAI();
        Bots.BlockAttack = false;
        Fire(new ZoomChangedSignal(false));
    }
}
