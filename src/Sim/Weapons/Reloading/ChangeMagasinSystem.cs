namespace Zeph.Weapons.Reloading;

/// <summary>Fills an empty magazine from the reserve once no reload is running; so also that of a new weapon.</summary>
public sealed class ChangeMagasinSystem : EntitySystem
{
    static readonly Query _Weapons = Query.All<WeaponMagasinData, AmmunitionData, RechargingData, LocalTag>();

    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each(_Weapons))
        {
            ref var magazine = ref World.Get<WeaponMagasinData>(weapon);
            if (magazine.CurrentMagasin > 0 || World.Get<RechargingData>(weapon).IsRecharging)
                continue;

            ref var reserve = ref World.Get<AmmunitionData>(weapon);
            if (reserve.Infinity)
            {
                magazine.CurrentMagasin = magazine.MagasinSize;
            }
            else if (reserve.HasAmmunition)
            {
                magazine.CurrentMagasin = Math.Min(reserve.AmmunitionCount, magazine.MagasinSize);
                reserve.AmmunitionCount -= magazine.CurrentMagasin;
            }
        }
    }
}
