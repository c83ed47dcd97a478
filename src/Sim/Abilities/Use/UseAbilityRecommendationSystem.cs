/*
 * Switches UseRecommendationTag on or off for each ability of a local pawn, every frame. Only a
 * Ready ability can be advised, so the advice depends on what UpdateAbilityStatusSystem wrote
 * last.
 */
namespace Zeph.Abilities.Use;

/// <summary>Advises a defence against a swarm of missiles, and a repair to a pawn that is badly hurt or getting worse.</summary>
public sealed class UseAbilityRecommendationSystem : EntitySystem
{
    /// <summary>
    /// The comparison is strict: three missiles bring no advice, four do.
    /// </summary>
    const int BearableMissiles = 3;

    /// <summary>Shares of full health.</summary>
    const float Low = 0.3f, Hurt = 0.7f;

    static readonly Query _Pawns = Query.All<LocalTag, ProjectileDangerAlertData, HealthData, AbilityElementData, ActiveStatusEffectData>()
        .Any<MainPawnTag, PawnTag>();

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each(_Pawns))
        {
            foreach (var element in World.Buffer<AbilityElementData>(pawn))
            {
                // Dead pawns are not skipped, because advice given while they lived must be
                // withdrawn.
                bool isAdvised = !World.Has<DeadTag>(pawn) && WouldHelp(element.Entity, pawn);
                if (isAdvised != World.IsEnabled<UseRecommendationTag>(element.Entity))
                    World.Enable<UseRecommendationTag>(element.Entity, isAdvised);
            }
        }
    }

    bool WouldHelp(Entity ability, Entity pawn)
    {
        if (!World.TryGet(ability, out AbilityStatusData state) || state.Status != AbilityStatus.Ready)
            return false;
        // For a missile defence the missile count alone decides, even if the ability also carries
        // HealAbilityTag.
        if (World.Has<MissileDefenceTag>(ability))
            return World.Get<ProjectileDangerAlertData>(pawn).MissileDangers > BearableMissiles;
        return World.Has<HealAbilityTag>(ability) && NeedsRepair(pawn);
    }

    bool NeedsRepair(Entity pawn)
    {
        var health = World.Get<HealthData>(pawn);
        if (health.MaxHealth <= 0)
            return false;

        float share = health.RawHealth / health.MaxHealth;
        // With 1000 full health, 250 is advised outright, 500 only while the pawn burns or floods,
        // and 800 not at all.
        return share < Low || (share < Hurt && World.BurnsOrFloods(pawn));
    }
}
