/*
 * Adds to a finished hull shape what is fixed to its outside: screws, rudders, number, strake,
 * ports, anchors, and the doors and gates that its bow or stern form calls for. Positions come
 * from the hull outline, mostly through OnHull, so the fittings follow the skin when the shape
 * changes. Most are worked out for starboard only and mirrored by BothSides. Build works out the
 * number's place first, because strake and portholes must end abaft it.
 */
namespace Zeph.Models.Ships;

/// <summary>The fittings on the outside of a hull: strake, ports, anchors, doors, the number, rudders and screws.</summary>
sealed class HullFittings(Shipyard yard) : ShipSection(yard)
{
    static readonly Finish _Bottom = new(new Vector3(0.16f, 0.035f, 0.026f));

    /// <summary>
    /// Scale for anchors and rudders: 1 at a beam of 2.4, 1.5 at a beam of 3.6.
    /// </summary>
    float Size => Shape.Beam / 2.4f;

    public override void Build()
    {
        Mesh.BothSides(Screw);
        Rudder(1);
        Rudder(-1);
        // With a length of 20 and a freeboard of 1 the number stands at z = 10 - 2.6 - 0.4 = 7 and
        // is 0.4 high. Strake and portholes then end at 7 - 0.56 = 6.44; the strake runs at the
        // number's own height and would otherwise cross it.
        float numberAt = Along(0.5f) - 2.6f * Shape.Freeboard - 0.4f, height = MathF.Min(0.55f, Shape.Freeboard * 0.4f);
        HullNumber(numberAt, Outline.DeckHeight(numberAt) * 0.56f, height);
        if (Shape.Stern == SternForm.Dock)
            SternGate();
        if (Shape.Stern == SternForm.Round)
            SternNumber();
        // Holds until the end of Build, so everything from here on counts as detail; the screws,
        // rudders and stern gate above do not.
        using var detail = Mesh.Detail();
        Mesh.BothSides(() => Strake(numberAt - height * 1.4f));
        Mesh.BothSides(Anchor);
        if (!IsStealthy && Layout.FlightDeck is null)
            Mesh.BothSides(() => Portholes(numberAt - height * 1.4f));
        if (Shape.Stern is SternForm.Transom or SternForm.Square)
            Transom();
        if (Shape.Bow == BowForm.RampDoor)
            BowDoor();
    }

    void Screw()
    {
        float z = Along(-0.45f), radius = Shape.Draught * 0.26f;
        // The hub hangs 1.05 radii below the keel line, so the blades clear the hull. With a keel
        // depth of 0.4 here and a draught of 1, the radius is 0.26, the hub at -0.673 and the
        // blades sweep from -0.413 to -0.933.
        var hub = new Vector3(Shape.Beam * 0.19f, -Outline.KeelDepth(z) - radius * 1.05f, z);
        Mesh.Turning("Propeller", hub, Ahead, 0, 900, part => part.Propeller(Finish.Bronze, radius, 5, 0.6f));
        Mesh.Rod(Finish.Steel, hub, hub + new Vector3(0, 0.04f, Along(0.14f)), 0.035f);
        Mesh.Foil(_Bottom, hub + Ahead * 0.3f, 0.1f, hub with { Y = -0.1f } + Ahead * 0.34f, 0.14f, 0.03f);
    }

    /// <summary>The rudders are not mirrored, since both must swing the same way.</summary>
    void Rudder(int side)
    {
        // The stock starts at -0.12, which is why 0.12 is taken off again: the foot ends 0.53
        // draughts below the keel line, level with the lowest blade tip.
        float z = Along(-0.45f), depth = Outline.KeelDepth(z) + Shape.Draught * 0.53f - 0.12f;
        Mesh.Turning("Rudder", new Vector3(side * Shape.Beam * 0.19f, -0.12f, z - 0.24f), Up, 0, 0,
            part => part.Foil(_Bottom, Vector3.Zero, 0.42f * Size, new Vector3(0, -depth, -0.06f), 0.3f * Size, 0.07f));
    }

    void Strake(float end)
    {
        const int Pieces = 24;
        // A round stern curves away, so there the strake starts only where the rounding ends.
        float start = Along(Shape.Stern == SternForm.Round ? HullOutline.RoundStern - 0.5f : -0.495f);
        var rows = new Vector3[Pieces + 1][];
        for (int i = 0; i <= Pieces; i++)
        {
            float z = float.Lerp(start, end, i / (float)Pieces), y = Outline.DeckHeight(z) * 0.56f;
            // The forward end runs out flush with the skin, and so does the after end at a round
            // stern. At other sterns the strake stays proud up to the corner.
            float proud = i < Pieces && (i > 0 || Shape.Stern != SternForm.Round) ? 0.022f : 0;
            // The outer two lines lie 0.004 inside the skin, so no slit opens between strake and
            // hull.
            rows[i] = [OnHull(z, y - 0.03f, -0.004f), OnHull(z, y - 0.012f, proud), OnHull(z, y + 0.012f, proud),
                OnHull(z, y + 0.03f, -0.004f)];
        }

        Mesh.Loft(Paint.Metal, rows, closed: false, outward: Starboard);
    }

    void Portholes(float end)
    {
        // About one step in five is a long gap. Each step draws from the yard's one random
        // sequence, so a change to this loop also shifts the rolls made after it.
        for (float z = Along(-0.42f); z < end; z += Yard.Roll() < 0.2f ? 1.1f : 0.36f)
        {
            var centre = OnHull(z, Outline.DeckHeight(z) * 0.79f, 0.01f);
            Mesh.Disc(Finish.Glass, centre, NormalAt(centre), 0.03f);
        }
    }

    void Anchor()
    {
        float z = Outline.StemAt(Shape.Freeboard) - 0.95f * Shape.Freeboard;
        var hawse = OnHull(z, Outline.DeckHeight(z) * 0.78f, 0.012f);
        // Two cross products give axes on the skin: for an outward of +X, along is +Z and down is
        // -Y. On a flared bow, down follows the slope, and so the anchor lies against the plating.
        Vector3 outward = NormalAt(hawse), along = Vector3.Normalize(Vector3.Cross(outward, Up)), down = Vector3.Cross(outward, along);
        Mesh.Disc(Paint.Dark.Shade(0.5f), hawse, outward, 0.075f * Size, 10);
        // Stealthy ships keep just the dark hawse.
        if (IsStealthy)
            return;
        Vector3 ring = hawse + outward * 0.025f, crown = ring + down * 0.24f * Size;
        Mesh.Rod(Finish.Steel, ring, crown, 0.022f);
        foreach (int side in (int[])[1, -1])
            Mesh.Tube(Finish.Steel, crown, crown + (along * side - down) * 0.1f * Size, 0.03f, 0.01f, 5);
    }

    void Transom()
    {
        float half = Outline.HalfWidth(Along(-0.5f), Shape.Freeboard / 2), height = Shape.Freeboard;
        // Turned by 180 degrees, so that positive z in this frame points aft, out of the transom.
        using var wall = Mesh.At(Ahead * Along(-0.5f), yaw: 180);
        Mesh.Box(Paint.Light, Up * height * 0.3f, new Vector3(half * 0.74f + 0.06f, height * 0.48f + 0.03f, 0.024f));
        Mesh.Box(Paint.Slats, Up * height * 0.3f, new Vector3(half * 0.74f, height * 0.48f, 0.04f));
        Mesh.BothSides(() =>
        {
            foreach (float share in (float[])[0.58f, 0.78f])
            {
                Mesh.Box(Paint.Light, new Vector3(half * share, height * 0.6f, 0), new Vector3(half * 0.15f, height * 0.2f, 0.02f));
                // A panel is placed by its centre and a box by its foot, hence 0.7 here against
                // 0.6 for a frame 0.2 high.
                Mesh.Panel(Finish.Soot, new Vector3(half * share, height * 0.7f, 0.018f), half * 0.15f - 0.035f, height * 0.2f - 0.035f);
            }
        });
    }

    /// <summary>The number on the stern, which is what the player mostly sees of the ship.</summary>
    void SternNumber()
    {
        using var detail = Mesh.Detail();
        float middleHeight = Shape.Freeboard * 0.62f;
        Mesh.Number(Finish.White, Shape.Pennant, Shape.Freeboard * 0.34f, -Ahead, point => OnStern(point.X, point.Y + middleHeight));

        Vector3 OnStern(float x, float y)
        {
            float outside = Along(-0.5f), inside = outside + Along(HullOutline.RoundStern);
            // Bisects for the z where the hull is just as wide as x. A hull narrower than x at the
            // middle means the point lies outside, so the search moves forward. This relies on the
            // stern widening forward; ten halvings narrow a range of 2 to about 0.002, well under
            // the 0.02 of lift below.
            for (int halving = 0; halving < 10; halving++)
            {
                float middle = (outside + inside) / 2;
                (outside, inside) = Outline.HalfWidth(middle, y) < MathF.Abs(x) ? (middle, inside) : (outside, middle);
            }

            return new Vector3(x, y, outside - 0.02f);
        }
    }

    void SternGate()
    {
        float width = Outline.HalfWidth(Along(-0.5f)) * 1.35f, height = Shape.Freeboard * 0.7f;
        using var wall = Mesh.At(Ahead * Along(-0.5f), yaw: 180);
        Mesh.Box(Paint.Light, Vector3.Zero, new Vector3(width + 0.16f, height + 0.08f, 0.06f));
        // The dark opening lies at 0.04, behind the outer face of the raised gate at 0.085, and
        // shows once the gate swings down about its foot.
        Mesh.Panel(Finish.Soot, new Vector3(0, height / 2, 0.04f), width, height);
        Mesh.Turning(ModelView.Ramp, Ahead * 0.05f, Vector3.UnitX, idleSpeed: 0, fullSpeed: 0, gate =>
        {
            gate.Box(Paint.Wall.Shade(0.8f), Vector3.Zero, new Vector3(width, height, 0.07f));
            using var detail = gate.Detail();
            for (int rib = -3; rib <= 3; rib++)
                gate.Box(Paint.Metal, new Vector3(rib * width / 7, 0, 0.05f), new Vector3(0.04f, height, 0.05f));
        });
    }

    /// <summary>The seams of the two door leaves, and the horns that lower the ramp over them.</summary>
    void BowDoor() => Mesh.BothSides(() =>
    {
        float seam = Outline.StemAt(0) - 0.5f, top = Outline.DeckHeight(seam);
        // Four short rods instead of one, so that the seam follows the curve of the bow.
        for (int i = 0; i < 4; i++)
            Mesh.Rod(Paint.Dark, OnHull(seam, top * i / 4, 0.006f), OnHull(seam, top * (i + 1) / 4, 0.006f), 0.014f);
        var foot = OnDeck(0.42f, Along(0.5f) - 1.3f);
        Mesh.Foil(Paint.Plain, foot + Ahead * 0.5f, 0.6f, foot + new Vector3(0, 0.62f, 1.5f), 0.2f, 0.14f);
        // The bar ends at x = 0, where it meets its mirror image and joins the two horns.
        Mesh.Rod(Paint.Metal, foot + new Vector3(0, 0.58f, 1.4f), foot + new Vector3(-0.42f, 0.58f, 1.4f), 0.04f);
    });

    /// <summary>
    /// Takes the slope of the skin from points 0.05 to each side. The order of the cross product
    /// makes the normal point to starboard, so it holds for starboard points only.
    /// </summary>
    Vector3 NormalAt(Vector3 point)
    {
        Vector3 along = OnHull(point.Z + 0.05f, point.Y) - OnHull(point.Z - 0.05f, point.Y);
        Vector3 up = OnHull(point.Z, point.Y + 0.05f) - OnHull(point.Z, point.Y - 0.05f);
        return Vector3.Normalize(Vector3.Cross(up, along));
    }
}
