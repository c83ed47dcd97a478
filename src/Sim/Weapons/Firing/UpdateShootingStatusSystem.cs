namespace Zeph.Weapons.Firing;

/// <summary>Tags the weapons that fire in this frame, so that each kind's launch need only look at those.</summary>
public sealed class UpdateShootingStatusSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each<ShootingStatusData>())
            World.Enable<IsShootingTag>(weapon, World.Get<ShootingStatusData>(weapon).IsShooting);
    }
}
