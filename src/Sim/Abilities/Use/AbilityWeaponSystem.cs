namespace Zeph.Abilities.Use;

/// <summary>Holds the triggers of a pawn's hidden weapons of one kind during a use. They fire and reload by their own rules.</summary>
public abstract class AbilityWeaponSystem<TAbility, TWeapon> : EntitySystem where TAbility : IComponent where TWeapon : IComponent
{
    static readonly Query _Hidden = Query.All<TWeapon, AbilityWeaponData>();

    protected sealed override void OnUpdate()
    {
        foreach (var ability in World.Each<ApplyAbility, TAbility, LocalTag>())
        {
            var pawn = World.OwnerOf(ability);
            foreach (var group in World.Buffer<SocketGroupElementData>(pawn))
            {
                foreach (var weapon in World.Buffer<SocketItemElementData>(group.Entity))
                {
                    if (World.Matches(weapon.Entity, _Hidden))
                        World.Get<AbilityWeaponData>(weapon.Entity).Fire = ShouldFire(pawn, group.Entity, weapon.Entity);
                }
            }
        }
    }

    protected abstract bool ShouldFire(Entity pawn, Entity group, Entity weapon);
}
