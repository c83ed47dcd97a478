namespace Zeph.Weapons.Reloading;

/// <summary>Carries out requests to reload early. The rounds that were left in the magazine are lost.</summary>
public sealed class RechargeSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var request in World.Each<WeaponRechargeData>())
        {
            World.Add<RemoveTag>(request);
            var weapon = World.Get<WeaponRechargeData>(request).Entity;
            if (WouldGain(weapon))
                World.StartReload(weapon);
        }
    }

    /// <summary>Whether reloading early is of any use. A weapon that is reloading already would only begin again.</summary>
    bool WouldGain(Entity weapon) => World.TryGet(weapon, out AmmunitionData reserve)
        && reserve.HasAmmunition
        && !World.Get<RechargingData>(weapon).IsRecharging
        && !(World.TryGet(weapon, out WeaponMagasinData magazine) && magazine.CurrentMagasin >= magazine.MagasinSize);
}
