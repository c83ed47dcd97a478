namespace Zeph.Weapons.Availability;

/// <summary>A landing vehicle fires nothing until it has deployed; its heavy rockets also follow their own rule.</summary>
public sealed class UpdateAvailableForLandingVehicleSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var vehicle in World.Each<LandingVehicleTag, SocketGroupElementData, LocalTag>())
        {
            bool isDeployed = World.Has<LandingReady>(vehicle);
            foreach (var group in World.Buffer<SocketGroupElementData>(vehicle))
            {
                foreach (var weapon in World.Buffer<SocketItemElementData>(group.Entity))
                {
                    if (!isDeployed || !World.Has<HeavyRocketData>(weapon.Entity))
                        World.Enable<WeaponAvailableTag>(weapon.Entity, isDeployed);
                }
            }
        }
    }
}
