namespace Zeph.Abilities.Use;

/// <summary>
/// Requests abilities of one kind that have no button, as a button would, when they are ready and their moment has come. A pawn holds only
/// one request: if there are two in a frame, the earlier one is repeated in the next.
/// </summary>
/// <typeparam name="TKind">What the abilities of the kind carry.</typeparam>
public abstract class PassiveAbilitySystem<TKind> : EntitySystem where TKind : IComponent
{
    static readonly Query _Watched =
        Query.All<TKind, PassiveAbilityTag, AbilityStatusData, AbilityIndexData, OwnerData>().None<ApplyAbility>();

    protected sealed override void OnUpdate()
    {
        foreach (var ability in World.Each(_Watched))
        {
            if (World.Get<AbilityStatusData>(ability).Status != AbilityStatus.Ready || !World.SuitsOwnerState(ability))
                continue;
            if (!IsTriggered(ability, ref World.Get<PassiveAbilityTag>(ability)))
                continue;

            int index = World.Get<AbilityIndexData>(ability).Index;
            World.Get<AbilityControlData>(World.OwnerOf(ability)) = new AbilityControlData { Activate = true, AbilityIndex = index };
        }
    }

    protected virtual bool IsTriggered(Entity ability, ref PassiveAbilityTag trigger) => true;
}
