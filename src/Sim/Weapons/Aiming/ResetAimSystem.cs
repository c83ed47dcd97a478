namespace Zeph.Weapons.Aiming;

/// <summary>Every own weapon counts as aimed until one of its joints objects.</summary>
public sealed class ResetAimSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each<AimData, LocalTag>())
            World.Get<AimData>(weapon).Aimed = true;
    }
}
