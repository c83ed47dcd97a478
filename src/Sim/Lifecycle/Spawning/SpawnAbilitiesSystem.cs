/*
 * Serves the SpawnAbilityIntention that SpawnSystem creates for each pawn. Every ability is built
 * in its own Attempt: it is instantiated, attached to the pawn, filled from stats and linked. It
 * has to run after SpawnSystem and before DestroySpawnIntentionSystem, which destroys the requests
 * that are left.
 */
using Quill.Protocol.Configs;
using Zeph.Items.Stats;
using Zeph.Net.Pawns;

namespace Zeph.Lifecycle.Spawning;

/// <summary>Gives a new pawn one child entity for each of its abilities. They all start on their cooldown.</summary>
public sealed class SpawnAbilitiesSystem : SpawningSystem
{
    [Dependency] readonly AbilityConfigs? _AbilityConfigs;
    [Dependency] readonly AbilityService? _AbilityService;
    [Dependency] readonly IAmmunitionService? _AmmunitionService;

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<SpawnAbilityIntention>())
        {
            var request = World.Get<SpawnAbilityIntention>(entity);
            // The request is a class instance, so it can still be read below after its entity is
            // gone.
            World.Destroy(entity);
            foreach (var ability in request.EquippedAbilities)
                Attempt(ability.ItemId, made => Spawn(request, ability, made));
        }
    }

    void Spawn(SpawnAbilityIntention request, AbilitySpawnData data, List<Entity> made)
    {
        var template = TemplateOf(PrefabPaths.Others, data.ItemId);
        if (template.IsNull)
            return;

        // Without configs, or without an entry for this id, the ability gets no buffs and index 0.
        var config = _AbilityConfigs?.Abilities.Find(entry => entry.GameId == data.GameId);
        var stats = GetStats(data.ItemId, mergeTier: 0, config?.Buffs);
        var ability = Instantiate(template, made);
        World.Attach(ability, request.PawnEntity, TransformData.Identity);
        World.Get<GameEntityId>(ability).Id = data.GameId;
        World.Get<OwnerData>(ability).Entity = request.PawnEntity;
        World.Get<ItemIdData>(ability).ItemId = data.ItemId;
        World.Get<AbilityIndexData>(ability).Index = config?.Index ?? 0;
        World.Get<AbilityTimeSettingsData>(ability) = new()
        {
            ActivationDelay = stats.GetStatValue<float>(AbilityStatId.ActivationDelay),
            DurationOfApply = stats.GetStatValue<float>(AbilityStatId.Duration),
        };
        World.Disable<UseRecommendationTag>(ability);

        float cooldown = stats.GetStatValue<float>(AbilityStatId.Cooldown);
        // Both fields get the full cooldown: with a Cooldown of 60, RechargeTime also starts at 60
        // and not at 0.
        World.Get<RechargingData>(ability) = new() { RechargeCooldownTime = cooldown, RechargeTime = cooldown };
        if (stats.GetStatValue<AbilityUseType>(AbilityStatId.AbilityUseType) == AbilityUseType.Passive)
        {
            // The timer starts at the full delay, the same value that is kept beside it as
            // CheckActivationDelay.
            float delay = stats.GetStatValue<float>(AbilityStatId.CheckPassiveActivationDelay);
            World.Add(ability, new PassiveAbilityTag
            {
                TriggerValue = stats.GetStatValue<float>(AbilityStatId.PassiveTriggerValue),
                CheckActivationTimer = delay,
                CheckActivationDelay = delay,
            });
        }

        SetOwnershipTag(ability, IsControlledByLocal(request.IsLocalPlayer, request.ShortPlayerId));
        _AbilityService?.RegisterStats(data.GameId, stats);
        _AmmunitionService?.UpdateWeapon(ability);
        Link(request.PawnEntity, ability);
        // Added as the last step, so the pawn's list holds no ability whose setup threw halfway.
        World.Buffer<AbilityElementData>(request.PawnEntity).Add(new AbilityElementData { Entity = ability });
    }
}
