namespace Zeph.Abilities.Use;

/// <summary>Grants a pawn's request if the ability that it names is idle, cooled down and has a charge.</summary>
public sealed class StartAbilityUseSystem : EntitySystem
{
    static readonly Query _Idle =
        Query.All<AbilityUseStatusData, AbilityIndexData, RechargingData, AmmunitionData, OwnerData>().None<ActiveAbility>();

    protected override void OnUpdate()
    {
        foreach (var ability in World.Each(_Idle))
        {
            bool isAsked = World.TryGet(World.OwnerOf(ability), out AbilityControlData request)
                && request.Activate && request.AbilityIndex == World.Get<AbilityIndexData>(ability).Index;
            World.Get<AbilityUseStatusData>(ability).Use = isAsked
                && World.SuitsOwnerState(ability)
                && !World.Get<RechargingData>(ability).IsRecharging
                && World.Get<AmmunitionData>(ability).HasAmmunition;
        }
    }
}
