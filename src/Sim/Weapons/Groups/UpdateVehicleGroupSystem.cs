/*
 * Rebuilds the sum of each vehicle group from nothing in every update, launcher by launcher in
 * buffer order. With reloads of 5 and 12 seconds the group shows 5, but its rounds and
 * availability are those of the second launcher.
 */
namespace Zeph.Weapons.Groups;

/// <summary>Sums up each group of launchers for its button: the shortest reload, and everything else from the last launcher.</summary>
public sealed class UpdateVehicleGroupSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var group in World.Each<VehicleSocketGroup, WeaponGroupData, SocketItemElementData>())
        {
            ref var sum = ref World.Get<WeaponGroupData>(group);
            // Needed before the loop: AimedCount only grows and RechargeTime only falls, so old
            // values would otherwise stay in the sum.
            sum.Reset();
            foreach (var launcher in World.Buffer<SocketItemElementData>(group))
                Add(ref sum, launcher.Entity);
        }
    }

    void Add(ref WeaponGroupData sum, Entity launcher)
    {
        var reserve = World.Get<AmmunitionData>(launcher);
        // Counts each launcher without asking whether it aims.
        sum.AimedCount++;
        sum.RechargeTime = MathF.Min(sum.RechargeTime, World.Get<RechargingData>(launcher).RechargeTime);
        sum.IsActivated = World.Get<ShootingStatusData>(launcher).IsActivated;
        sum.AmmunitionCount = reserve.AmmunitionCount;
        sum.AmmunitionInfinity = reserve.Infinity;
        sum.CurrentMagasin = World.Get<WeaponMagasinData>(launcher).CurrentMagasin;
        sum.Available = World.IsEnabled<WeaponAvailableTag>(launcher);
    }
}
