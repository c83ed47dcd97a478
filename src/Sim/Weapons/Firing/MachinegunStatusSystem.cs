namespace Zeph.Weapons.Firing;

/// <summary>A group of machine guns is in a burst for as long as any of them wants to fire; marks where one begins and ends.</summary>
public sealed class MachinegunStatusSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var group in World.Each<MachinegunShootingData, SocketItemElementData>())
        {
            bool isFiring = AnyFires(group) && World.IsLiving(World.OwnerOf(group));
            ref var burst = ref World.Get<MachinegunShootingData>(group);
            if (burst.IsShooting == isFiring)
                continue;

            burst.IsShooting = isFiring;
            World.Enable<MachinegunShootingStatusChanged>(group);
        }
    }

    bool AnyFires(Entity group)
    {
        foreach (var gun in World.Buffer<SocketItemElementData>(group))
        {
            if (World.Get<ShootingStatusData>(gun.Entity).Fire)
                return true;
        }

        return false;
    }
}
