namespace Zeph.Models.Shapes;

/// <summary>The lines of a hull as plain functions, in metres of model space: for its mesh, its colliders and its buoyancy.</summary>
public sealed class HullOutline(ShipShape shape)
{
    /// <summary>Where the bow begins to narrow (0 stern, 1 bow), how full it is, and its overhang and sheer in freeboards.</summary>
    readonly (float Entry, float Fullness, float Rake, float Sheer) _Bow = shape.Bow switch
    {
        BowForm.Clipper => (0.52f, 1.7f, 1.45f, 0.42f),
        BowForm.Straight => (0.5f, 1.6f, 0.4f, 0.26f),
        BowForm.Inverted => (0.56f, 1.75f, -0.9f, 0),
        BowForm.Flared => (0.58f, 2f, 0.8f, 0),
        BowForm.RampDoor => (0.66f, 2.3f, 0.75f, 0.1f),
        _ => (0.52f, 1.75f, 1.15f, 0.3f),
    };

    /// <summary>The share of the hull's length over which a round stern curves.</summary>
    public const float RoundStern = 0.07f;

    /// <summary>Whether the hull is a tube with closed ends instead of an open hull under a deck.</summary>
    public bool IsTube => shape.Style is ShipStyle.Submarine or ShipStyle.WingShip;

    float HalfLength => shape.Length / 2;

    /// <summary>Half the width at the waterline; 0 beyond the ends.</summary>
    public float HalfWidth(float z) => HalfWidth(z, 0);

    public float HalfWidthAtDeck(float z) => IsTube ? 0.4f * shape.Beam / 2 * Girth(z) : HalfWidth(z, DeckHeight(z));

    /// <summary>Half the width at a height; 0 where there is no hull.</summary>
    public float HalfWidth(float z, float y)
    {
        if (IsTube)
            return TubeHalfWidth(z, y);
        float stem = StemAt(y);
        if (z < -HalfLength - 0.001f || z > stem + 0.001f)
            return 0;
        float station = Math.Clamp((z + HalfLength) / (stem + HalfLength), 0, 1);
        if (shape.Style == ShipStyle.Hovercraft)
            return shape.Beam / 2 * CushionPlan(station);

        float water = Plan(station, _Bow.Entry, _Bow.Fullness, 0) * (shape.Bow == BowForm.Inverted ? 1 : 0.93f);
        if (y < 0)
            return shape.Beam / 2 * water * MathF.Pow(Math.Clamp(1 + y / KeelDepth(z), 0, 1), 0.35f);
        float rise = Math.Clamp(y / DeckHeight(z), 0, 1);
        float flare = float.Lerp(rise, rise * rise, 0.5f * Maths.SmoothStep(0.5f, 0.75f, station));
        return shape.Beam / 2 * float.Lerp(water, DeckPlan(station), flare);
    }

    public float DeckHeight(float z)
    {
        if (IsTube)
            return AxisHeight(z) + (shape.Freeboard + shape.Draught) / 2 * Girth(z);
        float ahead = Math.Clamp((z / shape.Length - 0.1f) / 0.4f, 0, 1);
        return shape.Freeboard * (1 + (shape.Style == ShipStyle.Hovercraft ? 0 : _Bow.Sheer) * ahead * ahead);
    }

    /// <summary>How far the bottom lies below the waterline.</summary>
    public float KeelDepth(float z)
    {
        if (IsTube)
            return (shape.Freeboard + shape.Draught) / 2 * Girth(z) - AxisHeight(z);
        return shape.Style == ShipStyle.Hovercraft
            ? shape.Draught
            : shape.Draught * (0.25f + 0.75f * Maths.SmoothStep(-0.5f, -0.28f, z / shape.Length));
    }

    /// <summary>The z of the bow's edge at a height.</summary>
    public float StemAt(float y)
    {
        if (IsTube || shape.Style == ShipStyle.Hovercraft)
            return HalfLength;
        float rake = _Bow.Rake * shape.Freeboard, rise = Math.Clamp(y / (shape.Freeboard * (1 + _Bow.Sheer)), 0, 1);
        float forefoot = 0.5f * MathF.Min(y, 0) * MathF.Min(y, 0) / shape.Draught;
        if (shape.Bow == BowForm.Clipper)
            rise = 0.45f * rise + 0.55f * rise * rise;
        return HalfLength - forefoot - (rake < 0 ? -rake * rise : rake * (1 - rise));
    }

    /// <summary>The thickness of a tube hull as a share of its greatest.</summary>
    public float Girth(float z)
    {
        float station = Math.Clamp(z / shape.Length + 0.5f, 0, 1);
        var (nose, power) = shape.Bow == BowForm.Needle ? (0.36f, 0.8f) : (0.13f, 0.5f);
        float intoNose = MathF.Max(0, station - (1 - nose)) / nose, intoTail = MathF.Max(0, 0.32f - station) / 0.32f;
        float tip = shape.Style == ShipStyle.WingShip ? 0.24f : 0.1f;
        return MathF.Pow(MathF.Max(0, 1 - intoNose * intoNose), power) * (1 - (1 - tip) * intoTail * intoTail);
    }

    /// <summary>The height of a tube hull's centre line; a wing ship's tail and nose are drawn up clear of the waves.</summary>
    public float AxisHeight(float z)
    {
        float radius = (shape.Freeboard + shape.Draught) / 2, middle = shape.Freeboard - radius;
        if (shape.Style != ShipStyle.WingShip)
            return middle;
        return middle + radius * (1 - Girth(z)) * (z < 0 ? 0.98f : 0.3f);
    }

    float TubeHalfWidth(float z, float y)
    {
        float girth = Girth(z);
        if (girth <= 0 || MathF.Abs(z) > HalfLength)
            return 0;
        float height = (y - AxisHeight(z)) / ((shape.Freeboard + shape.Draught) / 2 * girth);
        return shape.Beam / 2 * girth * MathF.Sqrt(MathF.Max(0, 1 - height * height));
    }

    float DeckPlan(float station) => shape.Bow switch
    {
        BowForm.Inverted => 0.97f * Plan(station, _Bow.Entry + 0.06f, _Bow.Fullness + 0.1f, 0),
        BowForm.RampDoor => Plan(station, 0.78f, 2.6f, 0.34f),
        BowForm.Flared => Plan(station, 0.76f, 2.8f, 0.3f),
        _ => Plan(station, _Bow.Entry + 0.12f, _Bow.Fullness + 0.6f, 0),
    };

    float Plan(float station, float entry, float fullness, float tip)
    {
        if (station > entry)
            return 1 - (1 - tip) * MathF.Pow((station - entry) / (1 - entry), fullness);
        float intoRun = MathF.Max(0, 0.34f - station) / 0.34f;
        if (shape.Stern != SternForm.Round)
            return 1 - (shape.Stern == SternForm.Transom ? 0.17f : 0.07f) * intoRun * intoRun;
        float intoCurve = MathF.Max(0, RoundStern - station) / RoundStern;
        return (1 - 0.24f * intoRun * intoRun) * MathF.Sqrt(1 - 0.98f * intoCurve * intoCurve);
    }

    static float CushionPlan(float station)
    {
        float intoBow = MathF.Max(0, station - 0.84f) / 0.16f, intoStern = MathF.Max(0, 0.06f - station) / 0.06f;
        return 1 - 0.5f * (1 - MathF.Sqrt(MathF.Max(0, 1 - intoBow * intoBow)))
                 - 0.2f * (1 - MathF.Sqrt(MathF.Max(0, 1 - intoStern * intoStern)));
    }
}
