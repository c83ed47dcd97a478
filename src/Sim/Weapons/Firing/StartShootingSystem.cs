namespace Zeph.Weapons.Firing;

/// <summary>
/// Decides in every frame which own weapons want to fire. The trigger is the pawn's for the selected ones, a target for automatic ones and
/// an ability for hidden ones. Only a volley outlasts its trigger: it goes on until the magazine is empty. Those of other clients fire for
/// as long as their shots arrive.
/// </summary>
public sealed class StartShootingSystem : EntitySystem
{
    static readonly Query _Items = Query.All<ShootingStatusData, WeaponMagasinData, RechargingData, OwnerData, LocalTag>();
    static readonly Query _Weapons = _Items.And<AimData>().None<PawnLauncher>();
    static readonly Query _Launchers = _Items.And<PawnLauncher>();
    static readonly Query _Remote = Query.All<ShootingStatusData, AimData, RemoteTag>();

    protected override void OnUpdate()
    {
        bool isMatchOn = World.Any<GameInProgressTag>();
        foreach (var weapon in World.Each(_Weapons))
        {
            ref var status = ref World.Get<ShootingStatusData>(weapon);
            status.Fire = isMatchOn && WantsToFire(weapon, status);
        }

        foreach (var launcher in World.Each(_Launchers))
            StartLauncher(launcher, isMatchOn);

        foreach (var weapon in World.Each(_Remote))
        {
            ref var status = ref World.Get<ShootingStatusData>(weapon);
            status.RemoteFireTime = Maths.AtLeast(status.RemoteFireTime - DeltaTime, 0);
            status.Fire = status.RemoteFireTime > 0 && World.IsLoaded(weapon);
        }

        // An ability's request lasts one frame, whether or not its weapon could follow it.
        foreach (var weapon in World.Each<AbilityWeaponData, LocalTag>())
            World.Get<AbilityWeaponData>(weapon).Fire = false;
    }

    bool WantsToFire(Entity weapon, in ShootingStatusData status)
    {
        var pawn = World.CarrierOf(weapon);
        bool goesOn = status.Fire && World.Has<WeaponVolleyTag>(weapon) && World.Get<WeaponMagasinData>(weapon).CurrentMagasin > 0;
        bool wants = goesOn || (IsTriggered(weapon, pawn) && IsReady(weapon));
        return wants && World.IsLiving(pawn) && !(IsManual(weapon) && World.IsEnabled<TakeOffData>(pawn));
    }

    bool IsTriggered(Entity weapon, Entity pawn)
    {
        if (World.Has<HiddenWeaponTag>(weapon))
            return World.Get<AbilityWeaponData>(weapon).Fire;
        if (World.Has<AutoFireWeaponTag>(weapon))
            return !World.Get<TargetData>(weapon).Target.IsNull;
        return IsTriggeredByPawn(weapon, pawn);
    }

    bool IsReady(Entity weapon) => World.Get<AimData>(weapon).Aimed
        && World.IsEnabled<WeaponAvailableTag>(weapon)
        && World.IsEnabled<WeaponTargetLockTag>(weapon)
        && World.IsLoaded(weapon);

    /// <summary>
    /// While its squadron is out, the trigger of a launcher asks for control of that squadron instead. It does so once per press, because
    /// each request would put off the one before.
    /// </summary>
    void StartLauncher(Entity launcher, bool isMatchOn)
    {
        var pawn = World.CarrierOf(launcher);
        bool isTriggered = isMatchOn
            && IsTriggeredByPawn(launcher, pawn)
            && World.IsEnabled<WeaponAvailableTag>(launcher)
            && World.IsLiving(pawn);

        ref var status = ref World.Get<ShootingStatusData>(launcher);
        bool isPressed = isTriggered && !status.IsTriggerHeld;
        status.IsTriggerHeld = isTriggered;
        status.TransitionToSquadron |= isPressed && status.IsActivated && World.Has<LocalPlayerControlTag>(pawn);
        status.Fire = isTriggered && !status.IsActivated && World.IsLoaded(launcher);
    }

    bool IsTriggeredByPawn(Entity item, Entity pawn) =>
        World.IsEnabled<SelectedWeaponTag>(item) && World.TryGet(pawn, out FireData trigger) && trigger.Fire;

    bool IsManual(Entity weapon) => !World.Has<AutoFireWeaponTag>(weapon) && !World.Has<HiddenWeaponTag>(weapon);
}
