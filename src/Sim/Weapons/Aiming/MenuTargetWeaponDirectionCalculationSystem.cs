namespace Zeph.Weapons.Aiming;

/// <summary>In the port every weapon's direction is that of its ship's bow.</summary>
public sealed class MenuTargetWeaponDirectionCalculationSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each<TargetWeaponDirectionData, OwnerData>())
        {
            if (World.TryGet(World.CarrierOf(weapon), out WorldMatrix ship))
                World.Get<TargetWeaponDirectionData>(weapon).Direction = ship.Forward;
        }
    }
}
