using Quill.Protocol;

namespace Zeph.Abilities;

/// <summary>The stretches of a hull, each of which can burn, flood or detonate on its own.</summary>
public static class StatusEffectExtensions
{
    /// <summary>The sector that a hit affects, from 1 at the bow to the pawn's number of sectors at the stern.</summary>
    public static int GetAffectedSector(this World world, Entity target, Vector3 position)
    {
        const float StandOff = 5;

        var rail = world.Get<AimRailData>(target);
        var pose = world.Get<TransformData>(target);
        int count = world.Get<PawnSectorCountData>(target).Count;

        // A hit on the centre line is viewed from starboard, since it lies on neither side.
        var outward = pose.InverseTransformPoint(position).X < 0 ? -pose.Right : pose.Right;
        var onRail = rail.Raycast(world, pose.Forward, position + StandOff * outward, -outward);
        float share = Vector3.Distance(world.PositionOf(rail.Start), onRail) / rail.Length;
        return Math.Min((int)(share * count) + 1, count);
    }

    /// <summary>Whether a fire or a leak harms the pawn now: under water a fire does not.</summary>
    public static bool BurnsOrFloods(this World world, Entity pawn)
    {
        if (!world.TryGetBuffer<ActiveStatusEffectData>(pawn, out var effects))
            return false;
        foreach (var effect in effects)
        {
            if (effect.StatusEffectType is StatusEffectType.Sink
                || (effect.StatusEffectType is StatusEffectType.Fire && !world.IsUnderWater(pawn)))
                return true;
        }

        return false;
    }

    /// <summary>Whether the pawn has the very same effect already: a fire in this sector, for instance.</summary>
    public static bool HasEffect(this World world, Entity pawn, string effectId)
    {
        foreach (var effect in world.Buffer<ActiveStatusEffectData>(pawn))
        {
            if (effect.EffectId == effectId)
                return true;
        }

        return false;
    }

    /// <summary>Where an effect is seen: on the centre line, in the middle of its sector. Null for an effect without a sector.</summary>
    public static Vector3? PlaceOfEffect(this World world, Entity effect)
    {
        var unit = world.OwnerOf(effect);
        if (!world.TryGet(effect, out StatusEffectSectorData sector) || !world.TryGet(unit, out AimRailData rail))
            return null;
        float share = (sector.SectorIndex - 0.5f) / world.Get<PawnSectorCountData>(unit).Count;
        return world.Get<TransformData>(unit).TransformPoint(rail.GetPoint(world, Maths.Clamp01(share)));
    }
}
