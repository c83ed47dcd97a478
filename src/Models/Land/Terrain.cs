namespace Zeph.Models.Land;

/// <summary>The height of the ground anywhere on a map, the same on every machine. It can be used from any thread.</summary>
public sealed class Terrain(MapLayout map)
{
    /// <summary>Metres from the beach at which the shelf ends, and at which the full depth is reached.</summary>
    const float ShelfWidth = 8, BankWidth = 20;

    /// <summary>How far the outline may stray from the circle, in radii.</summary>
    const float Raggedness = 0.3f;

    const float TerraceHeight = 1.6f;

    /// <summary>Metres around a landing zone over which the ground returns to its own height.</summary>
    const float LandingZoneVerge = 16;

    public MapLayout Map => map;

    /// <summary>Beyond this distance from its middle an island has sunk to the sea bed.</summary>
    public static float Reach(Island island) => island.Radius * (1 + Raggedness) + BankWidth;

    public float HeightAt(Vector2 place)
    {
        float height = -map.Depth;
        for (int i = 0; i < map.Islands.Count; i++)
            height = MathF.Max(height, HeightOf(map.Islands[i], place));
        return height;
    }

    /// <summary>The height of a place from one island alone.</summary>
    public float HeightOf(Island island, Vector2 place)
    {
        if (Vector2.Distance(place, island.Place) >= Reach(island))
            return -map.Depth;
        float height = NaturalHeight(island, place);
        for (int i = 0; i < map.Harbours.Count; i++)
            height = WithHarbour(height, map.Harbours[i].Quay.ToLocal(place));
        for (int i = 0; i < map.LandingZones.Count; i++)
            height = WithLandingZone(height, map.LandingZones[i], place);
        return height;
    }

    /// <summary>From 0 to 1: where woods grow. Trees stand there, and the ground under them is dark.</summary>
    public float ForestAt(Island island, Vector2 place, float height)
    {
        if (height < 0.6f || IsCleared(place))
            return 0;
        float patches = Maths.Clamp01((Relief.SignedNoise(place * 0.05f, 4, 77) + map.Ground.Woodland - 0.4f) * 7);
        float treeLine = MathF.Max(4, island.Height * map.Ground.TreeLine);
        return patches * Maths.Clamp01((height - 0.6f) / 0.5f) * Maths.Clamp01((treeLine - height) / 2);
    }

    /// <summary>Whether a place belongs to a town or a landing zone.</summary>
    public bool IsCleared(Vector2 place)
    {
        for (int i = 0; i < map.Harbours.Count; i++)
        {
            if (OutsideTown(map.Harbours[i].Quay.ToLocal(place)) < 1)
                return true;
        }

        for (int i = 0; i < map.LandingZones.Count; i++)
        {
            if (IsNear(map.LandingZones[i], place) && map.LandingZones[i].DistanceTo(place) < 1)
                return true;
        }

        return false;
    }

    /// <inheritdoc cref="GroundCast"/>
    public GroundHit? Cast(Vector3 from, Vector3 to, GroundLayers layers)
    {
        const float Step = 0.7f;
        const int Halvings = 6;
        var way = to - from;
        bool isUpright = way.XZ() == Vector2.Zero;
        float end = SeaEntry(from, to, layers) ?? 1, before = 0;
        int steps = isUpright ? 1 : Maths.CeilToInt(way.Length() * end / Step);
        for (int i = 1; i <= steps && (layers & (GroundLayers.Ground | GroundLayers.Cleared)) != 0; i++)
        {
            float after = end * i / steps;
            if (!IsBelowGround(after))
            {
                before = after;
                continue;
            }

            for (int halving = 0; halving < Halvings && !isUpright; halving++)
                (before, after) = IsBelowGround((before + after) / 2) ? (before, (before + after) / 2) : ((before + after) / 2, after);
            var place = (from + way * after).XZ();
            var layer = IsCleared(place) ? GroundLayers.Cleared : GroundLayers.Ground;
            return (layers & layer) != 0 ? new GroundHit(place.AtHeight(HeightAt(place)), NormalAt(place), layer) : null;
        }

        return end < 1 ? new GroundHit(from + way * end, Vectors.Up, GroundLayers.Ocean) : null;

        bool IsBelowGround(float share)
        {
            var point = from + way * share;
            return point.Y <= HeightAt(point.XZ());
        }
    }

    public Vector3 NormalAt(Vector2 place)
    {
        const float Reach = 0.5f;
        float east = HeightAt(place + Vector2.UnitX * Reach) - HeightAt(place - Vector2.UnitX * Reach);
        float north = HeightAt(place + Vector2.UnitY * Reach) - HeightAt(place - Vector2.UnitY * Reach);
        return Vector3.Normalize(new Vector3(-east, 2 * Reach, -north));
    }

    /// <summary>The island whose land is highest at a place.</summary>
    public Island IslandAt(Vector2 place) => map.Islands.MaxBy(island => HeightOf(island, place))!;

    /// <summary>Where a line enters the water, as a share of its length.</summary>
    static float? SeaEntry(Vector3 from, Vector3 to, GroundLayers layers) =>
        (layers & GroundLayers.Ocean) != 0 && from.Y > 0 && to.Y < 0 ? from.Y / (from.Y - to.Y) : null;

    float NaturalHeight(Island island, Vector2 place)
    {
        Vector2 offset = (place - island.Place) / island.Radius, at = offset * 1.3f + Relief.NoiseOrigin(island);
        float warp = Relief.SignedNoise(at, 4, island.Seed);
        float inland = 1 - offset.Length() - Math.Clamp(warp * 0.62f, -Raggedness, Raggedness);
        if (inland <= 0)
            return SeaBed(-inland * island.Radius);

        var form = island.Form ?? map.Landform;
        float height = 0.38f * MathF.Min(1, inland * island.Radius / 3.5f) + Relief.At(form, island, offset, inland);
        if (form is Landform.Cliffs or Landform.Volcano)
            return height;

        // Soft terraces that look like cliffs.
        float step = MathF.Floor(height / TerraceHeight);
        float terraced = (step + Maths.SmoothStep(0.1f, 0.9f, height / TerraceHeight - step)) * TerraceHeight;
        return float.Lerp(height, terraced, 0.42f * Maths.SmoothStep(1, 2, height));
    }

    float SeaBed(float offshore) =>
        MathF.Max(-map.Depth, -0.13f * offshore - map.Depth * Maths.SmoothStep(ShelfWidth, BankWidth, offshore));

    float WithHarbour(float height, Vector2 seen)
    {
        const float Rounding = 16, ValleyWidth = 110, Influence = 150;
        if (MathF.Abs(seen.X) > Influence || MathF.Abs(seen.Y) > Influence)
            return height;
        var corner = new Vector2(MathF.Abs(seen.X) - Harbour.HalfWidth, -seen.Y) + new Vector2(Rounding);
        float inland = Vector2.Max(corner, Vector2.Zero).Length() + MathF.Min(0, MathF.Max(corner.X, corner.Y)) - Rounding;
        inland += 5 * Relief.SignedNoise(seen * 0.09f, 2, 31);
        height = MathF.Min(height, inland < 0 ? SeaBed(-inland) : 0.12f * inland + 0.016f * inland * inland);

        // The town lies in a valley: the hills keep their shape but rise slowly behind it.
        if (height > Harbour.QuayHeight)
            height = float.Lerp(Harbour.QuayHeight, height, 1 - Maths.Square(1 - Maths.Clamp01(OutsideTown(seen) / ValleyWidth)));
        float townness = (1 - Maths.SmoothStep(0, 13, OutsideTown(seen))) * (1 - Maths.SmoothStep(-2, 1, seen.Y));
        height = float.Lerp(height, Harbour.QuayHeight - 0.05f, townness * Maths.SmoothStep(-6, -1, height));

        // The step down to the dredged basin is hidden under the quay.
        float alongQuay = 1 - Maths.SmoothStep(Harbour.QuayHalfLength - 7, Harbour.QuayHalfLength - 1, MathF.Abs(seen.X));
        return float.Lerp(height, -map.Depth, alongQuay * Maths.SmoothStep(-3.6f, -1.6f, seen.Y));
    }

    /// <summary>Hills are cut down to the zone's level. Hollows are filled, but not the deep water before its beach.</summary>
    static float WithLandingZone(float height, LandingZone zone, Vector2 place)
    {
        if (!IsNear(zone, place))
            return height;
        float seaward = zone.Site.ToLocal(place).Y, level = LandingZone.HeightAt(seaward), outside = zone.DistanceTo(place);
        float share = height > level
            ? 1 - Maths.SmoothStep(0, LandingZoneVerge, outside)
            : 1 - Maths.SmoothStep(0, LandingZoneVerge / 3, outside);
        return float.Lerp(height, level, share * Maths.SmoothStep(-ShelfWidth, -1, height));
    }

    /// <summary>A quick test that saves the exact one for most of the map.</summary>
    static bool IsNear(LandingZone zone, Vector2 place) =>
        Vector2.DistanceSquared(place, zone.Place) < Maths.Square(LandingZone.HalfWidth + LandingZone.Waterline + LandingZoneVerge);

    static float OutsideTown(Vector2 seen) => Vector2.Max(
        new Vector2(MathF.Abs(seen.X) - Harbour.QuayHalfLength, MathF.Abs(seen.Y + Harbour.TownDepth / 2) - Harbour.TownDepth / 2),
        Vector2.Zero).Length();
}
