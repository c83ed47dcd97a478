using Quill.Protocol;
using Vantor.Bodies;
using Zeph.Items.Records;

namespace Zeph.Prefabs;

/// <summary>The templates of abilities, one for all levels, and those of smoke and status effects.</summary>
static class AbilityPrefabs
{
    const string UseRecord = PrefabPaths.Others + "AbilityUseData";
    const string SmokeScreen = PrefabPaths.Others + "SmokeScreen";
    const string SmokePuff = PrefabPaths.Others + "SmokePuff";

    static LastingEffects Numbers => ContentFiles.Shipped.Read<LastingEffects>(LastingEffects.Path);

    [TemplateFamily(PrefabPaths.Others)]
    static IEnumerable<Template> Abilities() => ItemCatalogue.Shipped.All<AbilityItem>()
        .Where(ability => ability.Cues is not null)
        .Select(ability => PrefabParts.Prefab(PrefabPaths.Others + ability.MainItemId, root => Fill(root, ability)));

    [TemplateFamily(PrefabPaths.Others)]
    static IEnumerable<Template> Effects() =>
    [
        PrefabParts.Prefab<AbilityUseDataAuthoring>(UseRecord),
        PrefabParts.Prefab(SmokeScreen, root =>
        {
            var smoke = Numbers.Smoke;
            root.Add(new BaseSmokeAuthoring
            {
                SubSmokePrefab = SmokePuff,
                SubSmokeSize = smoke.PuffSize,
                SubSmokeLifetime = smoke.PuffSeconds,
                ShiftToSpawnInPercent = smoke.PuffSpacing,
            });
            root.AddView();
        }),

        // A puff is scaled to its size when it is dropped.
        PrefabParts.Prefab(SmokePuff, root =>
            root.AddCollider(ColliderShape.Sphere(1), PhysicsCategoryConfig.Smoke, CollisionResponse.QueriesOnly)),
        StatusEffect(StatusEffectType.Fire, () => new FireStatusEffectAuthoring { DamagePercentPerTick = Numbers.Fire.DamageShare }),
        StatusEffect(StatusEffectType.Sink, () => Flooding(Numbers.Flooding)),

        // A mark shows only on the ship's marker.
        PrefabParts.Prefab<MarkStatusEffectAuthoring>(PrefabPaths.StatusEffect(StatusEffectType.Mark)),
    ];

    static Template StatusEffect(StatusEffectType type, Func<Authoring> kind) =>
        PrefabParts.Prefab(PrefabPaths.StatusEffect(type), root => root.Add(kind()).Object.AddView());

    static SinkStatusEffectAuthoring Flooding(FloodingNumbers flooding) =>
        new() { DamagePercentPerTick = flooding.DamageShare, EnginePowerMult = flooding.EnginePowerShare };

    static void Fill(SceneObject root, AbilityItem item)
    {
        var (type, cues) = (item.Stats.AbilityType, item.Cues!);
        BaseAbilityAuthoring ability = type switch
        {
            AbilityType.Flare => new FlareAbilityAuthoring { VFXName = cues.Effect },
            AbilityType.InstantHeal => new InstantHealAbilityAuthoring(),
            AbilityType.LongHeal => new LongHealAbilityAuthoring(),
            AbilityType.Smoke => new SmokeAbilityAuthoring { SmokePrefab = SmokeScreen },
            AbilityType.MineSpawner => new MineSpawnerAbilityAuthoring(),
            AbilityType.MarkTarget => new MarkTargetAbilityAuthoring(),
            AbilityType.GhostTrigger => new GhostTriggerAbilityAuthoring(),
            AbilityType.Brander =>
                new BranderAbilityAuthoring { VFXName = cues.Effect, BlastVFXName = cues.EndEffect, BlastSFXName = cues.EndSound },
            AbilityType.FireRaiser => new FireRaiserAbilityAuthoring(),
            _ => throw new PlainException($"There is no ability of type {type}."),
        };
        (ability.SFXName, ability.UseVoiceName, ability.ReadyVoiceName) = (cues.Sound, cues.UseVoice, cues.ReadyVoice);
        root.Add(ability);
        root.Add(new AbilityUsePrefabAuthoring { UsePrefab = UseRecord });
    }
}
