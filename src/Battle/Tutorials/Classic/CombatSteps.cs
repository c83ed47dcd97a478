using System.Collections;

namespace Zeph.Tutorials.Classic;

/// <summary>Firing, until the first hit.</summary>
public sealed class ShootStep : LessonStep
{
    public float AfterShootDelay { get; init; } = 2;

    public override IEnumerator Run()
    {
        bool hasHit = false;
        Show(UIPart.WeaponGroups, UIPart.FireButton, UIPart.WeaponGroup1);
        Listen<LocalPlayerApplyDamageSignal>(_ => hasHit = true);
        yield return Wait.Seconds(StartDelay);
        Prompt(StepId, Weapons.FireButton);
        yield return Wait.Until(() => hasHit || Enemy.IsNull);
        ClosePrompt();
        yield return Wait.Seconds(AfterShootDelay);
    }
}

/// <summary>Choosing another weapon, and sinking the first enemy.</summary>
public sealed class ChangeWeaponAndKillStep : LessonStep
{
    public override IEnumerator Run()
    {
        int initialGroup = SelectedGroup;

        // The third button launches landing craft, which would use up the troops that the helicopters are to carry.
        Lock(UIInteractablePart.WeaponGroup3);
        Show(UIPart.WeaponGroup2, UIPart.WeaponGroup3);
        yield return Wait.Seconds(StartDelay);
        Prompt("ChangeWeaponStep", Weapons.WeaponGroupButtons[1]);
        yield return Wait.Until(() => SelectedGroup != initialGroup || Enemy.IsNull);
        Prompt(nameof(KillStep));
        yield return Wait.Until(() => Enemy.IsNull);
    }

    protected override void Leave() => Fire(new ZoomChangedSignal(false));
}

/// <summary>A second enemy puts to sea, and is to be sunk.</summary>
public sealed class KillStep : LessonStep
{
    public const int SecondEnemyNumber = 3;

    public override IEnumerator Run()
    {
        CallForBot(SecondEnemyNumber);
        yield return Wait.Seconds(StartDelay);
        if (Bot(SecondEnemyNumber).IsNull)
            yield break;
        Announce("SecondEnemyStep");
        Prompt(StepId);
        yield return Wait.Until(() => Bot(SecondEnemyNumber).IsNull);
    }

    protected override void Leave() => Fire(new ZoomChangedSignal(false));
}
