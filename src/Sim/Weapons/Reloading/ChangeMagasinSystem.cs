namespace Zeph.Weapons.Reloading;

/// <summary>Fills an empty magazine from the reserve once no reload is running, including that of a new weapon.</summary>
public sealed class ChangeMagasinSystem : EntitySystem
{
    static readonly Query _Weapons = Query.All<WeaponMagasinData, AmmunitionData, RechargingData>().Any<LocalTag, RemoteTag>();

    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each(_Weapons))
        {
            if (World.Get<WeaponMagasinData>(weapon).CurrentMagasin <= 0 && !World.Get<RechargingData>(weapon).IsRecharging)
                World.FillMagazine(weapon);
        }
    }
}
