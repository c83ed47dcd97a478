using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Weapons.Groups;

/// <summary>Announces launches for the crew's voices. A launch is recognised by how the status of a selected group changes.</summary>
public sealed class StartWeaponNotifySystem : EntitySystem
{
    static readonly Query _Manual = Query.All<WeaponGroupStatusData>().None<AutoFireWeaponTag>();
    static readonly Query _New = _Manual.None<NotifiedWeaponStatusData>();
    static readonly Query _Selected = _Manual.And<NotifiedWeaponStatusData, SelectedSocketGroupTag>();

    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void OnUpdate()
    {
        foreach (var group in World.Each(_New))
            World.Add(group, new NotifiedWeaponStatusData { Status = World.Get<WeaponGroupStatusData>(group).Status });

        foreach (var group in World.Each(_Selected))
        {
            ref var notified = ref World.Get<NotifiedWeaponStatusData>(group);
            var before = notified.Status;
            notified.Status = World.Get<WeaponGroupStatusData>(group).Status;
            if (notified.Status != before && IsLaunch(group, before, notified.Status))
                _SignalBus.FireSignal(new LaunchWeaponSignal(group, World.OwnerOf(group)));
        }
    }

    /// <summary>
    /// A weapon with a single round goes from ready to reloading within one frame, or to empty with its last round, and is never seen
    /// active. So does a weapon that the player reloads early, but it fires nothing.
    /// </summary>
    bool IsLaunch(Entity group, WeaponStatus before, WeaponStatus now) =>
        now is WeaponStatus.Active
        || (before is WeaponStatus.Ready && now is WeaponStatus.Reloading or WeaponStatus.NoAmmo && Fires(group));

    bool Fires(Entity group)
    {
        foreach (var weapon in World.Buffer<SocketItemElementData>(group))
        {
            if (World.IsEnabled<IsShootingTag>(weapon.Entity))
                return true;
        }

        return false;
    }
}
