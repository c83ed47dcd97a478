namespace Zeph.Weapons.Availability;

/// <summary>Holds back the guns, rockets and aircraft of a pawn that has dived, and heavy rockets whose point is out of range.</summary>
public sealed class UpdateAvailableUnderwaterWeaponSystem : EntitySystem
{
    /// <summary>The height that a launcher of aircraft must stand above.</summary>
    const float DryDeckHeight = 0.02f;

    static readonly Query _Floodable = Query.All<PossibleUnderwaterTag, OwnerData>().None<UnderwaterFireTag>();
    static readonly Query _Guns = _Floodable.Any<TurretTag, MortarTag, RocketLauncherTag>();
    static readonly Query _Decks = _Floodable.And<PawnLauncher, WorldMatrix>();
    static readonly Query _HeavyRockets = Query.All<HeavyRocketData, RocketLauncherTag, OwnerData>();

    protected override void OnUpdate()
    {
        foreach (var gun in World.Each(_Guns))
            World.Enable<WeaponAvailableTag>(gun, IsAfloat(gun));

        foreach (var launcher in World.Each(_Decks))
            World.Enable<WeaponAvailableTag>(launcher, IsDeckDry(launcher));

        foreach (var launcher in World.Each(_HeavyRockets))
        {
            bool isFlooded = World.Matches(launcher, _Floodable) && !IsAfloat(launcher);
            bool isOutOfRange = World.Get<WeaponGroupData>(World.OwnerOf(launcher)).TargetIsOutOfRange;
            World.Enable<WeaponAvailableTag>(launcher, !isFlooded && !isOutOfRange);
        }
    }

    bool IsAfloat(Entity weapon) => World.PositionOf(World.OwnerOf(weapon)).Y > ShipDiveData.UnderWaterLevel;

    bool IsDeckDry(Entity launcher) => !World.TryGet(World.CarrierOf(launcher), out ShipDiveData diving)
        || (!diving.Dive && World.PositionOf(launcher).Y > DryDeckHeight);
}
