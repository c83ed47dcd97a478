/*
 * Turns an entity's list of modifications into the current values of its components.
 * RecalculateStatSystem calls ModifyStat once for each affected stat; it picks the method for that
 * stat, which runs ApplyBuffs on the unmodified field and stores the result in a separate one.
 * Single components go through Change, which first checks that the component is there, while
 * effect resistance loops over a buffer. The returned count tells the caller whether to remember
 * the stat for a later reset.
 */
using Quill.Protocol;
using Modifications = System.ReadOnlySpan<Zeph.Core.StatModificationElement>;

namespace Zeph.Stats;

/// <summary>Defines which fields each stat changes. A base is only ever read, so a recalculation can be repeated at will.</summary>
public static class UtilStatModificationExtension
{
    /// <summary>The base with the stat's modifications applied in the order in which they were added.</summary>
    public static float ApplyBuffs(Modifications modifications, StatType stat, float baseValue)
    {
        // With no entry for this stat the base comes back unchanged, which is how a stat returns
        // to normal after its last modification is removed.
        var value = baseValue;
        foreach (var modification in modifications)
        {
            if (modification.StatType == stat)
                value = value.Modify(modification.ModificationType, modification.ModificationValue, baseValue);
        }

        return value;
    }

    /// <summary>
    /// Writes one stat of the target and counts the modifications that took effect: none if it lacks what the stat changes.
    /// </summary>
    public static int ModifyStat(this World world, Entity target, StatType stat, Modifications modifications)
    {
        world.TryGet(target, out ShipControlsData controls);
        // Speed, turn and rudder speed are written to the engine and rudder entities that the
        // controls name; the other stats are on the target itself. A stat without a case writes
        // nothing and counts as zero.
        var written = stat switch
        {
            StatType.Speed => ModifySpeed(world, controls.Engine, modifications),
            StatType.Turn => ModifyRotation(world, controls.Rudder, modifications),
            StatType.RudderSpeed => ModifyRudderSpeed(world, controls.Rudder, modifications),
            StatType.Roll => ModifyRoll(world, target, modifications),
            StatType.Drag => ModifyDrag(world, target, modifications),
            StatType.EffectResistance => ModifyEffectResistance(world, target, modifications),
            StatType.OutgoingDamage => ModifyOutgoingDamage(world, target, modifications),
            StatType.Visibility => ModifyVisibility(world, target, modifications),
            _ => false,
        };

        // Two Speed entries and one Drag entry give 2 for Speed if an engine was written, and 0 if
        // not. A reset with no entries left also gives 0, so RecalculateStatSystem then forgets
        // the stat.
        var count = 0;
        foreach (var modification in modifications)
            count += written && modification.StatType == stat ? 1 : 0;
        return count;
    }

    static bool ModifySpeed(World world, Entity entity, Modifications modifications) => Change(world, entity, modifications,
        static (ref Engine engine, Modifications all) =>
            engine.CurrentEnginePower = ApplyBuffs(all, StatType.Speed, engine.MaxEnginePower));

    static bool ModifyRotation(World world, Entity entity, Modifications modifications) => Change(world, entity, modifications,
        static (ref Rudder rudder, Modifications all) =>
            rudder.CurrentMaxRudderAngle = ApplyBuffs(all, StatType.Turn, rudder.MaxRudderAngle));

    static bool ModifyRudderSpeed(World world, Entity entity, Modifications modifications) => Change(world, entity, modifications,
        static (ref Rudder rudder, Modifications all) =>
            rudder.CurrentRudderAngleSpeed = ApplyBuffs(all, StatType.RudderSpeed, rudder.RudderAngleSpeed));

    static bool ModifyRoll(World world, Entity entity, Modifications modifications) => Change(world, entity, modifications,
        static (ref BuoyantBody body, Modifications all) => body.CurrentRollCoeff = ApplyBuffs(all, StatType.Roll, body.RollCoeff));

    /// <summary>
    /// Drag starts from zero instead of a stored base, so BustDrag is 0 when no drag entry is left.
    /// </summary>
    static bool ModifyDrag(World world, Entity entity, Modifications modifications) => Change(world, entity, modifications,
        static (ref BuoyantBody body, Modifications all) => body.BustDrag = ApplyBuffs(all, StatType.Drag, 0));

    static bool ModifyOutgoingDamage(World world, Entity entity, Modifications modifications) => Change(world, entity, modifications,
        static (ref OutgoingDamageMultiplierData damage, Modifications all) =>
            damage.Multiplier = ApplyBuffs(all, StatType.OutgoingDamage, damage.DefaultMultiplier));

    static bool ModifyVisibility(World world, Entity entity, Modifications modifications) => Change(world, entity, modifications,
        static (ref DetectionData detection, Modifications all) =>
        {
            // Each distance starts from its own base, so the same Visibility entries are applied
            // to both separately.
            detection.BuffedBaseDetectionDistance = ApplyBuffs(all, StatType.Visibility, detection.BaseDetectionDistance);
            detection.BuffedMaxDetectionDistance = ApplyBuffs(all, StatType.Visibility, detection.MaxDetectionDistance);
        });

    static bool ModifyEffectResistance(World world, Entity entity, Modifications modifications)
    {
        if (!world.TryGetBuffer<StatusEffectResistanceData>(entity, out var resistances))
            return false;

        // Taken by ref, so that the result lands in the buffer's own element and not in a copy.
        foreach (ref var resistance in resistances)
            resistance.BuffedResistanceChance = ApplyBuffs(modifications, StatType.EffectResistance, resistance.ResistanceChance);
        // An empty buffer had nothing to write, so the modifications count as without effect.
        return !resistances.IsEmpty;
    }

    static bool Change<T>(World world, Entity entity, Modifications modifications, Writer<T> write) where T : IComponent
    {
        if (!world.Has<T>(entity))
        {
            Log.Once(LogLevel.Warning, $"A stat modification has no effect on a target without {typeof(T).Name}.");
            return false;
        }

        write(ref world.Get<T>(entity), modifications);
        return true;
    }

    /// <summary>
    /// Action cannot take its argument by ref, hence a delegate of its own; the modifications are a
    /// parameter because a lambda cannot capture a span.
    /// </summary>
    delegate void Writer<T>(ref T component, Modifications modifications);
}
