/*
 * Swaps the crosshair of a local landing vehicle's groups for the default one while the vehicle
 * lacks LandingReady, and puts the old one back afterwards. ChangedCrosshairData on a group holds
 * the saved crosshair and also marks the swap as done, so neither step repeats from frame to
 * frame.
 */
namespace Zeph.Weapons.Availability;

/// <summary>A landing vehicle shows the plain crosshair until it has deployed.</summary>
public sealed class UpdateCrosshairForLandingSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var vehicle in World.Each<LandingVehicleTag, SocketGroupElementData, LocalTag>())
        {
            bool isDeployed = World.Has<LandingReady>(vehicle);
            foreach (var group in World.Buffer<SocketGroupElementData>(vehicle))
            {
                bool isSwapped = World.Has<ChangedCrosshairData>(group.Entity);
                if (!isDeployed && !isSwapped)
                    DisableCrosshair(group.Entity);
                else if (isDeployed && isSwapped)
                    RevertCrosshair(group.Entity);
            }
        }
    }

    void DisableCrosshair(Entity group)
    {
        ref var shown = ref World.Get<CrosshairTypeData>(group);
        // Must come before the overwrite, or Default would be saved as the crosshair to go back
        // to.
        World.Add(group, new ChangedCrosshairData { SavedCrosshairType = shown.Crosshair });
        shown.Crosshair = CrosshairType.Default;
    }

    void RevertCrosshair(Entity group)
    {
        World.Get<CrosshairTypeData>(group).Crosshair = World.Get<ChangedCrosshairData>(group).SavedCrosshairType;
        World.Remove<ChangedCrosshairData>(group);
    }
}
