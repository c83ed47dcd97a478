namespace Zeph.Models.Land;

/// <summary>A level clearing behind a beach, with a row of emplacements for landing units. It faces the sea.</summary>
/// <remarks>Local places are metres to the right and towards the sea from its middle.</remarks>
public sealed record LandingZone(string Name, Vector2 Place, float Heading)
{
    public const int Points = 3;

    /// <summary>One track for each vehicle of the largest landing squadron.</summary>
    public const int TracksAPoint = 2;

    /// <summary>The clearing's height above the sea, and how far it reaches to each side and inland.</summary>
    public const float Level = 0.9f, HalfWidth = 10, Depth = 8;

    /// <summary>Towards the sea: where helicopters set down, where the vehicles stand, where the beach begins and where it ends.</summary>
    public const float SetDown = -2.2f, Stand = 1, BeachTop = 3.5f, Waterline = 9;

    /// <summary>Towards the sea: where the tracks begin, in water that is deep enough for any ship.</summary>
    public const float Roadstead = 30;

    const float PointGap = 6, TrackGap = 2.6f;

    public MapPlace Site => new(Place, Heading);

    /// <summary>
    /// Metres to the right of the middle. The first point lies in the middle, the others alternate to its right and left.
    /// </summary>
    public static float PointOffset(int point) => (point + 1) / 2 * (point % 2 == 1 ? PointGap : -PointGap);

    public static float TrackOffset(int point, int track) => PointOffset(point) + (track - (TracksAPoint - 1) / 2f) * TrackGap;

    /// <summary>The height of the clearing, of its beach and of the shallows before it.</summary>
    public static float HeightAt(float seaward) => Level * MathF.Min(1, (Waterline - seaward) / (Waterline - BeachTop));

    /// <summary>Metres from a place of the map to the clearing and its beach; 0 on them.</summary>
    public float DistanceTo(Vector2 place)
    {
        const float Rounding = 3;
        var local = Site.ToLocal(place);
        var corner = new Vector2(MathF.Abs(local.X) - HalfWidth, MathF.Max(-Depth - local.Y, local.Y - Waterline - Rounding));
        return MathF.Max(0, Vector2.Max(corner + new Vector2(Rounding), Vector2.Zero).Length() - Rounding);
    }
}
