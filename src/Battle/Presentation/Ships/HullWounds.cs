using Zeph.Models;
using Zeph.Models.Shapes;

namespace Zeph.Presentation.Ships;

/// <summary>
/// Where a hull was hit, and what share of its health each hit cost. Losses to fire, floods and rams make the wounds larger.
/// </summary>
sealed class HullWounds(ShipLayout layout)
{
    /// <summary>The share of a hull's length within which two hits make one wound.</summary>
    const float TogetherWithin = 0.07f;

    /// <summary>The share of a hull's length within which two hits make one wound once no more wounds can be shown.</summary>
    const float CrowdedWithin = 0.2f;

    /// <summary>Nobody sees both sides of a hull at once, so wounds on different sides count as this many times further apart.</summary>
    const float SidesApart = 3;

    /// <summary>The share of a hull's length that is burnt around a wound that cost all her health.</summary>
    const float Reach = 0.25f;

    /// <summary>The share of a hull's length from its middle within which wounds smoke.</summary>
    const float BurnsWithin = 0.34f;

    /// <summary>Repairs close a wound, but leave this share of its scorched paint.</summary>
    const float Scar = 0.45f;

    /// <summary>Parts on deck are blackened this many times as far away as the deck itself.</summary>
    const float SmokeReach = 1.6f;

    /// <summary>How fast a wound spreads to its full size, in shares of a hull's health a second.</summary>
    const float SpreadPerSecond = 0.25f;

    /// <summary>How fast a tear runs on to the next hit, in metres a second.</summary>
    const float TearPerSecond = 6;

    /// <summary>Half the width in metres of the widest tear.</summary>
    const float MaxTearHalfWidth = 0.4f;

    readonly Wound[] _Wounds = new Wound[ModelView.MaxWounds];
    readonly Vector4[] _Burnt = new Vector4[ModelView.MaxWounds], _Torn = new Vector4[ModelView.MaxWounds];
    float _Worst;

    /// <summary>The share of its health that the hull has lost.</summary>
    public float Lost { get; private set; }

    /// <summary>Where most health was lost: from -1 for port and aft to 1 for starboard and ahead.</summary>
    public Vector2 Lean { get; private set; }

    /// <summary>The places of the wounds, and the metres around each that have burnt.</summary>
    public ReadOnlySpan<Vector4> Burnt => _Burnt.AsSpan(0, Count);

    /// <summary>The vector of each tear from the place of its wound, and half the width of the tear.</summary>
    public ReadOnlySpan<Vector4> Torn => _Torn.AsSpan(0, Count);

    /// <summary>Changes whenever <see cref="Burnt"/> does.</summary>
    public int Revision { get; private set; }

    int Count { get; set; }

    public void Clear()
    {
        Count = 0;
        Lost = 0;
        _Worst = 0;
        Lean = Vector2.Zero;
        Array.Clear(_Wounds);
        Array.Clear(_Burnt);
        Revision++;
    }

    /// <param name="place">In the hull's own axes. A blast near by counts at the nearest point of the hull.</param>
    public void Add(Vector3 place, float harm)
    {
        var shape = layout.Shape;
        float z = Math.Clamp(place.Z, -0.47f * shape.Length, 0.45f * shape.Length);
        float y = Math.Clamp(place.Y, 0, MathF.Max(layout.FloorAt(Math.Clamp(place.X, -0.3f * shape.Beam, 0.3f * shape.Beam), z), 0));
        float side = MathF.Max(layout.Outline.HalfWidth(z, MathF.Min(y, 0.9f * layout.DeckAt(z))), 0.2f * shape.Beam);
        place = new Vector3(Math.Clamp(place.X, -side, side), y, z);

        bool isCrowded = Count == _Wounds.Length;
        int nearest = NearestTo(place);
        if (nearest < 0 || DistanceTo(nearest, place) > (isCrowded ? CrowdedWithin : TogetherWithin) * shape.Length)
        {
            int index = isCrowded ? Lightest() : Count++;
            _Wounds[index] = new Wound { Place = place, Harm = _Wounds[index].Harm + harm };
            return;
        }

        // An existing hole stays where it is, and tears open towards the new one.
        ref var wound = ref _Wounds[nearest];
        wound.Harm += harm;
        if (DistanceTo(nearest, place) <= TogetherWithin * shape.Length
            && Vector3.Dot(place - wound.Place, wound.Tear) >= wound.Tear.LengthSquared())
            wound.Tear = place - wound.Place;
    }

    /// <summary>Fits the wounds to the health that is left.</summary>
    public void Follow(float lost, float seconds)
    {
        Lost = lost;
        _Worst = MathF.Max(_Worst, lost);
        if (Count == 0 && lost > 0)
            Add(new Vector3(0, layout.Height, 0.1f * layout.Shape.Length), lost);

        float sum = 0;
        foreach (ref var wound in _Wounds.AsSpan(0, Count))
            sum += wound.Harm;
        if (sum <= 0)
            return;

        float burnt = Maths.Lerp(lost, _Worst, Scar);
        var (shape, lean) = (layout.Shape, Vector2.Zero);
        for (int i = 0; i < Count; i++)
        {
            ref var wound = ref _Wounds[i];
            float share = wound.Harm / sum;
            wound.Shown = Maths.MoveTowards(wound.Shown, share * burnt, SpreadPerSecond * seconds);
            var shown = new Vector4(wound.Place, Reach * shape.Length * MathF.Sqrt(wound.Shown));
            if (shown != _Burnt[i])
                Revision++;
            _Burnt[i] = shown;
            wound.ShownTear = Vector3.Lerp(wound.ShownTear, wound.Tear, Maths.Clamp01(TearPerSecond * seconds));
            _Torn[i] = new Vector4(wound.ShownTear, MathF.Min((0.06f + 0.05f * shown.W) * shown.W, MaxTearHalfWidth));
            lean += 2 * share * new Vector2(wound.Place.X / (shape.Beam / 2), wound.Place.Z / (shape.Length / 2));
        }

        Lean = Vector2.Clamp(lean, -Vector2.One, Vector2.One);
    }

    /// <summary>The place of the wound with the given rank, 0 being the worst, on the deck or roof above it.</summary>
    public Vector3 HearthOf(int rank)
    {
        int chosen = 0;
        for (int i = 0; i < Count; i++)
        {
            if (RankOf(i) == Math.Min(rank, Count - 1))
                chosen = i;
        }

        // At the narrow ends it would burn beside the hull.
        var place = _Wounds[chosen].Place;
        float x = 0.7f * place.X, z = Math.Clamp(place.Z, -BurnsWithin * layout.Shape.Length, BurnsWithin * layout.Shape.Length);
        return new Vector3(x, layout.FloorAt(x, z), z);
    }

    /// <summary>From 0 to 1: how much soot lies on anything at a place of the hull.</summary>
    public float SootAt(Vector3 place)
    {
        float soot = 0;
        foreach (var burnt in Burnt)
        {
            if (burnt.W > 0)
                soot = MathF.Max(soot, 1 - Vector3.Distance(burnt.AsVector3(), place) / (SmokeReach * burnt.W));
        }

        return soot;
    }

    /// <summary>The number of worse wounds. Of two that are equally bad, the one with the lower index counts as worse.</summary>
    int RankOf(int wound)
    {
        int worse = 0;
        float harm = _Wounds[wound].Harm;
        for (int other = 0; other < Count; other++)
        {
            if (_Wounds[other].Harm > harm || (_Wounds[other].Harm == harm && other < wound))
                worse++;
        }

        return worse;
    }

    int NearestTo(Vector3 place)
    {
        int nearest = -1;
        for (int i = 0; i < Count; i++)
        {
            if (nearest < 0 || DistanceTo(i, place) < DistanceTo(nearest, place))
                nearest = i;
        }

        return nearest;
    }

    float DistanceTo(int wound, Vector3 place) => ((_Wounds[wound].Place - place) * new Vector3(SidesApart, 1, 1)).Length();

    int Lightest()
    {
        int lightest = 0;
        for (int i = 1; i < Count; i++)
        {
            if (_Wounds[i].Harm < _Wounds[lightest].Harm)
                lightest = i;
        }

        return lightest;
    }

    struct Wound
    {
        public Vector3 Place;

        /// <summary>From the place to the farthest hit that counts to this wound, and how much of that shows.</summary>
        public Vector3 Tear, ShownTear;

        /// <summary>The share of the hull's health that was lost here, and how much of it shows.</summary>
        public float Harm, Shown;
    }
}
