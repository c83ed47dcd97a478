/*
 * Declares a template for each shipped ability that has cues, and a fixed list for the ability-use
 * record and the status effects. PrefabParts.Prefab defers the filling, so Fill runs, and can
 * throw, when a template is built and not when it is listed. Fill looks up the authoring class by
 * the item's ability type in _Kinds, which is gathered from the classes marked with
 * AbilityKindAttribute.
 */
using System.Collections.Frozen;
using Quill.Protocol;
using Zeph.Items.Records;

namespace Zeph.Prefabs;

/// <summary>The templates of abilities, one for all levels, and those of status effects.</summary>
static class AbilityPrefabs
{
    /// <summary>
    /// Names a template in Effects and is also the reference that Fill gives each ability, so the
    /// two must stay equal.
    /// </summary>
    const string UseRecord = PrefabPaths.Others + "AbilityUseData";

    /// <summary>The authoring of each kind.</summary>
    static readonly FrozenDictionary<AbilityType, Type> _Kinds =
        GameTypes.MarkedWith<AbilityKindAttribute>().ToFrozenDictionary(kind => kind.Mark.Type, kind => kind.Type);

    [TemplateFamily(PrefabPaths.Others)]
    static IEnumerable<Template> Abilities() => ItemCatalogue.Shipped.All<AbilityItem>()
        .Where(ability => ability.Cues is not null)
        .Select(ability => PrefabParts.Prefab(PrefabPaths.Others + ability.MainItemId, root => Fill(root, ability)));

    [TemplateFamily(PrefabPaths.Others)]
    static IEnumerable<Template> Effects() =>
    [
        PrefabParts.Prefab<AbilityUseDataAuthoring>(UseRecord),
        StatusEffect(StatusEffectType.Fire, () => Burning(LastingEffects.Shipped.Fire)),
        StatusEffect(StatusEffectType.Sink, () => Flooding(LastingEffects.Shipped.Flooding)),

        // A mark shows only on the ship's marker.
        PrefabParts.Prefab<MarkStatusEffectAuthoring>(PrefabPaths.StatusEffect(StatusEffectType.Mark)),
    ];

    /// <summary>
    /// Takes a function, so that each build gets an authoring of its own.
    /// </summary>
    static Template StatusEffect(StatusEffectType type, Func<Authoring> kind) =>
        PrefabParts.Prefab(PrefabPaths.StatusEffect(type), root => root.Add(kind()).Object.AddView());

    static FireStatusEffectAuthoring Burning(FireNumbers fire) => new() { DamagePercentPerTick = fire.DamageShare };

    static SinkStatusEffectAuthoring Flooding(FloodingNumbers flooding) =>
        new() { DamagePercentPerTick = flooding.DamageShare, EnginePowerMult = flooding.EnginePowerShare };

    static void Fill(SceneObject root, AbilityItem item)
    {
        if (!_Kinds.TryGetValue(item.Stats.AbilityType, out var kind))
            throw new PlainException($"There is no ability of type {item.Stats.AbilityType}.");

        // A marked class needs a public parameterless constructor and must derive from
        // BaseAbilityAuthoring, or this line throws.
        var ability = (BaseAbilityAuthoring)Activator.CreateInstance(kind)!;
        // Not null here, as Abilities leaves out items without cues.
        ability.SetCues(item.Cues!);
        root.Add(ability);
        root.Add(new AbilityUsePrefabAuthoring { UsePrefab = UseRecord });
    }
}
