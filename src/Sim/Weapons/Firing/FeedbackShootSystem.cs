namespace Zeph.Weapons.Firing;

/// <summary>Leaves a record for every shot that the player is to feel: those of the pawn they control, except automatic ones.</summary>
public sealed class FeedbackShootSystem : EntitySystem
{
    static readonly Query _Shooting =
        Query.All<IsShootingTag, ShootDataPrefabData, OwnerData, LocalTag>().None<AutoFireWeaponTag, HiddenWeaponTag>();

    protected override void OnUpdate()
    {
        foreach (var weapon in World.Each(_Shooting))
        {
            var template = World.Get<ShootDataPrefabData>(weapon).FeedbackSignalPrefab;
            if (!template.IsNull && World.Has<LocalPlayerControlTag>(World.CarrierOf(weapon)))
                World.Get<FeedbackSignalData>(World.Instantiate(template)).IsHeavyRocket = World.Has<HeavyRocketData>(weapon);
        }
    }
}
