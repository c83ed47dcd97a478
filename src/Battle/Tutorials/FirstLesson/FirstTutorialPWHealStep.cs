using System.Collections;
using Zeph.Abilities;
using Zeph.Bots;
using Zeph.Core.Lookup;
using Zeph.Hud.Abilities;
using Zeph.Hud.Hull;
using Zeph.Weapons;

namespace Zeph.Tutorials.FirstLesson;

/// <summary>The enemy fires back with a missile, and the player repairs the damage.</summary>
public sealed class FirstTutorialPWHealStep : LessonStep
{
    const string ShortAttackWaitKey = "ShortAttackWait";
    const float ShortAttackWait = 1, DamagedHealth = 0.97f;
    const float Beat = 0.5f, HullGestureSeconds = 2.8f;

    /// <summary>The ship's own defence may shoot the missiles down; after this many seconds the enemy switches to its guns.</summary>
    const float PatienceSeconds = 12;

    [Dependency] readonly HealthBarPanelSettings _HealthBarPanelSettings = null!;
    [Dependency] readonly AbilityPanelSettings _AbilityPanelSettings = null!;

    public override IEnumerator Run()
    {
        var repair = World.Buffer<AbilityElementData>(Ship).Select(element => element.Entity).Last(World.Has<HealAbilityTag>);
        Hide(UIPart.Crosshair, UIPart.WeaponGroups, UIPart.FireButton, UIPart.WeaponGroup1, UIPart.WeaponGroup2);
        Listen<ShootSignal>(_ => Bots.RemoveOverrideKey(ShortAttackWaitKey));
        HoldCameraOnEnemy();
        yield return Wait.Seconds(StartDelay);

        Announce(StepId);
        var attack = Start(AddDamageTask());
        yield return Wait.Until(() => IsDamaged() || Enemy.IsNull);
        if (!IsDamaged())
            yield break;
        attack.Stop();
        Bots.BlockAttack = true;
        yield return Wait.Seconds(Beat);

        Announce("FirstTutorialPWHealStep1");
        var gesture = Start(PointAt(_HealthBarPanelSettings.ShipWidget));
        Show(UIPart.Ability2, UIPart.Abilities);
        After(HullGestureSeconds, () =>
        {
            gesture.Stop();
            Prompt("FirstTutorialPWHealHintStep", _AbilityPanelSettings.AbilityGroupButtons[1]);
        });
        yield return Wait.Until(() => World.Get<AbilityStatusData>(repair).Status is AbilityStatus.Active or AbilityStatus.Reloading);
    }

    protected override void Leave()
    {
        Bots.RemoveOverrideKey(ShortAttackWaitKey);
        Bots.DisableAI();
        Bots.BlockAttack = Bots.BlockMovement = false;
        Bots.TargetBotWeaponType = PreferredBotWeaponType.None;
    }


    bool IsDamaged() => TutorialTools.ShipNormalizedHealth(World, Ship) < DamagedHealth;

    IEnumerator AddDamageTask()
    {
        Show(UIPart.ShipHealthBar);
        yield return Wait.Seconds(WaitTime);
        Bots.TargetBotWeaponType = PreferredBotWeaponType.Rocket;
        Bots.BlockMovement = true;
        Bots.EnableAI();
        yield return Wait.Seconds(Beat);
        foreach (var weapon in World.GetEntities<WeaponTargetLockData>())
            World.Get<WeaponTargetLockData>(weapon).TargetLockTime = 0;
        Bots.AddOverrideKey(ShortAttackWaitKey, ShortAttackWait);
        yield return Wait.Seconds(PatienceSeconds);
        Bots.TargetBotWeaponType = PreferredBotWeaponType.Cannon;
    }
}
