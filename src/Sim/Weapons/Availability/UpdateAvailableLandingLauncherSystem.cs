namespace Zeph.Weapons.Availability;

/// <summary>A landing can be sent only while its group aims at a landing point.</summary>
public sealed class UpdateAvailableLandingLauncherSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var launcher in World.Each<LandingLauncher, OwnerData, LocalTag>())
        {
            var point = World.Get<TargetData>(World.OwnerOf(launcher)).Target;
            World.Enable<WeaponAvailableTag>(launcher, World.Has<LandingPointData>(point));
        }
    }
}
