namespace Zeph.Weapons.Reloading;

/// <summary>Carries out requests to change torpedo tubes between their two spread widths.</summary>
public sealed class ChangeSectorAngleSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var request in World.Each<WeaponChangeSectorData>())
        {
            World.Add<RemoveTag>(request);
            var tubes = World.Get<WeaponChangeSectorData>(request).Entity;
            if (World.TryGet(tubes, out ShootSectorData fan) && fan.HasAdditionalRange)
                World.Get<ShootSectorData>(tubes).SelectAdditionalSector = !fan.SelectAdditionalSector;
        }
    }
}
