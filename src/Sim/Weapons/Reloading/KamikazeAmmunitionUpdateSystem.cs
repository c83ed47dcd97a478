namespace Zeph.Weapons.Reloading;

/// <summary>The rounds of a kamikaze launcher are the members of its squadron: one loaded, the others in reserve.</summary>
public sealed class KamikazeAmmunitionUpdateSystem : EntitySystem
{
    static readonly Query _Launchers = Query.All<KamikazeLauncherTag, AmmunitionData, WeaponMagasinData, OwnerData, LocalTag>();

    protected override void OnUpdate()
    {
        foreach (var launcher in World.Each(_Launchers))
        {
            var squadron = World.OwnerOf(World.CarrierOf(launcher));
            int members = World.TryGetBuffer<SquadronParticipantElement>(squadron, out var list) ? list.Count : 0;
            int loaded = Math.Min(members, 1);
            World.Get<WeaponMagasinData>(launcher) = new WeaponMagasinData { CurrentMagasin = loaded, MagasinSize = 1 };
            World.Get<AmmunitionData>(launcher) = new AmmunitionData { AmmunitionCount = members - loaded };
        }
    }
}
