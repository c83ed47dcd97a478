/*
 * Lays a carrier's or landing ship's deck over the hull as 40 slices between stations, then paints
 * and furnishes it. Rim gives the deck edge at a station and Section extends it down to the hull,
 * so slab, edge lines and galleries agree on one outline. Build returns at once when the layout
 * has no flight deck, and the other methods rely on that check. Painted layers are kept apart by a
 * few thousandths of height, so changing one offset can hide or expose another layer. Yard.Roll
 * varies the galleries, tyre marks and parked aircraft.
 */
using Zeph.Models.Units;

namespace Zeph.Models.Ships;

/// <summary>The flat top of a carrier or a large landing ship, with its overhang, galleries, lines, lifts and deck park.</summary>
sealed class FlightDeck(Shipyard yard) : ShipSection(yard)
{
    /// <summary>
    /// Counts slices, so stations run from 0 at the stern to 40 at the bow, both included.
    /// </summary>
    const int Stations = 40;
    const float Thickness = 0.2f;

    static readonly Finish _Tarmac = new(new Vector3(0.03f, 0.035f, 0.043f), Surface.Deck);

    /// <summary>
    /// The null check in Build must come first; the operator here only silences the compiler.
    /// </summary>
    FlightDeckPlan Plan => Layout.FlightDeck!;

    public override void Build()
    {
        if (Layout.FlightDeck is null)
            return;
        Slab();
        foreach (var ramp in BodiesOf(BlockKind.Ramp))
            SkiJump(ramp);
        // Runs before the detail scope opens, so parked aircraft stay outside it; Tractor opens
        // its own.
        Park();
        using var detail = Mesh.Detail();
        foreach (int side in (int[])[1, -1])
        {
            Galleries(side);
            for (int i = 0; i < Stations; i++)
                Mesh.Line(Finish.White.Shade(0.7f), Rim(i, side, 0.1f), Rim(i + 1, side, 0.1f), 0.035f);
        }

        Lifts();
        if (Plan.IsAngled)
            AngledLines();
        else
            StraightLines();
    }

    /// <summary>
    /// Station 20 falls at share 0, amidships. A negative inset moves the point outboard of the
    /// edge, as Galleries needs.
    /// </summary>
    Vector3 Rim(int station, int side, float inset = 0)
    {
        float z = Along(station / (float)Stations - 0.5f);
        return OnDeck(side * (Plan.Edge(z, side) - inset), z);
    }

    /// <summary>The cut through one half of the deck: its edge, the foot of the edge, and where the overhang meets the hull.</summary>
    Vector3[] Section(int station, int side)
    {
        var rim = Rim(station, side);
        // The wider the overhang, the lower it meets the hull: an overhang of 1 ends 0.65 below
        // the freeboard, and from 1.4 on the depth stays at 0.81.
        float y = Shape.Freeboard - 0.25f - 0.4f * MathF.Min(1.4f, MathF.Abs(rim.X) - Outline.HalfWidthAtDeck(rim.Z));
        // A raked stem lies further aft lower down, so the foot is pulled back to where the hull
        // still exists.
        float z = MathF.Min(rim.Z, Outline.StemAt(y));
        // Ending 0.02 inside the hull hides the seam.
        return [rim, rim - Up * Thickness, new Vector3(side * (Outline.HalfWidth(z, y) - 0.02f), y, z)];
    }

    void Slab()
    {
        for (int i = 0; i < Stations; i++)
        {
            Mesh.Face(_Tarmac, Up, Rim(i, 1), Rim(i + 1, 1), Rim(i + 1, -1), Rim(i, -1));
            foreach (int side in (int[])[1, -1])
            {
                Vector3[] aft = Section(i, side), fore = Section(i + 1, side);
                Mesh.Face(Paint.Wall, Starboard * side, aft[0], fore[0], fore[1], aft[1]);
                Mesh.Face(Paint.Wall.Shade(0.9f), Starboard * side - Up, aft[1], fore[1], fore[2], aft[2]);
            }
        }

        // The slices leave both ends open; these caps join the starboard and port sections in two
        // bands, rim to lower edge and lower edge to hull.
        foreach (var (station, outward) in ((int, Vector3)[])[(0, -Ahead), (Stations, Ahead)])
        {
            Vector3[] right = Section(station, 1), left = Section(station, -1);
            for (int i = 0; i < 2; i++)
                Mesh.Face(Paint.Wall, outward, Proud(right[i]), Proud(right[i + 1]), Proud(left[i + 1]), Proud(left[i]));

            // Moves the caps 0.006 outward so that they are not flush with surfaces that end at
            // the same station.
            Vector3 Proud(Vector3 point) => point + outward * 0.006f;
        }
    }

    void SkiJump(Prism ramp)
    {
        const int Pieces = 8;
        var rows = new Vector3[Pieces + 1][];
        for (int i = 0; i <= Pieces; i++)
        {
            // The ramp is measured back from the bow, not from its body's own Z: a body 4 long
            // gives a ramp of 5.2.
            float along = i / (float)Pieces, z = Along(0.5f) - ramp.Size.Z * 1.3f * (1 - along);
            // The square makes the ramp leave the deck level and steepen forward, with a quarter
            // of the height reached halfway. The extra 0.012 keeps its start above the deck.
            float y = Plan.Height + 0.012f + ramp.Size.Y * 1.3f * along * along;
            // Where the deck narrows towards the bow, the port side follows the deck edge instead
            // of hanging over it.
            float port = MathF.Max(ramp.Foot.X - ramp.Size.X / 2, -Plan.Edge(z, -1));
            rows[i] = [new(port, y, z), new(ramp.Foot.X + ramp.Size.X / 2, y, z)];
        }

        Mesh.Loft(_Tarmac, rows, closed: false, outward: Up);
        Wall(rows[^1][0], rows[^1][1], Ahead);
        for (int i = 0; i < Pieces; i++)
        {
            Wall(rows[i][0], rows[i + 1][0], -Starboard);
            Wall(rows[i][1], rows[i + 1][1], Starboard);
            Mesh.Line(Finish.Yellow, rows[i][0] with { X = ramp.Foot.X }, rows[i + 1][0] with { X = ramp.Foot.X }, 0.06f);
        }

        void Wall(Vector3 from, Vector3 to, Vector3 outward) =>
            Mesh.Face(Paint.Wall, outward, from, to, to.WithY(Plan.Height), from.WithY(Plan.Height));
    }

    void Galleries(int side)
    {
        // Each gallery spans two slices, from station 1 to station 39, which leaves the first and
        // last slice bare.
        for (int i = 1; i + 2 < Stations; i += 2)
        {
            Vector3 from = Rim(i, side, -0.12f) - Up * Thickness, to = Rim(i + 2, side, -0.12f) - Up * Thickness, middle = (from + to) / 2;
            // A low roll leaves a gap in the row, and nothing is built within 1.2 of a seat in the
            // layout.
            if (Yard.Roll() < 0.15f || Layout.Seats.Any(seat => Vector3.Distance(seat, middle) < 1.2f))
                continue;
            float length = Vector3.Distance(from, to) - 0.12f;
            using var frame = Mesh.At(middle, yaw: (to - from).Heading());
            Mesh.Box(Paint.Metal, -Up * 0.03f, new Vector3(0.28f, 0.03f, length));
            Mesh.Railing(new Vector3(side * 0.135f, 0, -length / 2), new Vector3(side * 0.135f, 0, length / 2));
            int rafts = Yard.Roll() < 0.6f ? 4 : 0;
            for (int raft = 0; raft < rafts; raft++)
            {
                // The pitch of 0.27 leaves 0.07 between canisters 0.2 long, and the four together
                // are centred on the gallery.
                var start = new Vector3(side * 0.2f, -0.03f, raft * 0.27f - 0.5f);
                Mesh.Tube(Finish.White, start, start + Ahead * 0.2f, 0.052f);
            }

            // A gallery without canisters carries an outward-slanting rod instead.
            if (rafts == 0)
                Mesh.Rod(Paint.Light, Starboard * side * 0.14f, new Vector3(side * 0.75f, 0.55f, 0), 0.008f);
        }
    }

    void Lifts()
    {
        // Shares its positions with the hangar mouths in HangarSides, so lifts and openings stay
        // in line.
        foreach (float z in HangarSides.Lifts.Select(Along))
        {
            float outer = Plan.Edge(z, 1) - 0.2f, inner = outer - 1.4f;
            if (Layout.IsBlocked(OnDeck(outer - 0.7f, z), new Vector2(0.7f, 1)))
                continue;
            Vector3[] corners = [OnDeck(outer, z - 1), OnDeck(inner, z - 1), OnDeck(inner, z + 1), OnDeck(outer, z + 1)];
            Mesh.Line(_Tarmac.Shade(1.5f), (corners[0] + corners[1]) / 2 - Up * 0.004f, (corners[2] + corners[3]) / 2 - Up * 0.004f, 1.4f);
            // Three lines for four corners: the outboard side stays open.
            for (int i = 0; i < 3; i++)
                Mesh.Line(Finish.Yellow, corners[i], corners[i + 1], 0.05f);
        }
    }

    void AngledLines()
    {
        // The end is set 1.3 in from the port edge; with a half width of 1.05 the port line
        // finishes 0.25 short of it.
        Vector3 start = OnDeck(0.1f, Along(-0.49f)), end = OnDeck(1.3f - Plan.Edge(Along(0.17f), -1), Along(0.17f));
        Vector3 half = Starboard * 1.05f;
        Mesh.Line(_Tarmac.Shade(0.6f), start - Up * 0.004f, end - Up * 0.004f, 2.1f);
        Mesh.Line(Finish.White, start, end, 0.08f, dash: 0.7f);
        Mesh.Line(Finish.White, start + half, end + half, 0.08f);
        Mesh.Line(Finish.White, start - half, end - half, 0.08f);
        Mesh.Line(Finish.Red, start + half * 1.25f, end + half * 1.25f, 0.04f, dash: 0.3f);
        TyreMarks(start, end);
        for (int wire = 0; wire < 4; wire++)
        {
            // The wires cross at 0.16, 0.21, 0.26 and 0.31 of the way along, raised above the
            // paint.
            var middle = Vector3.Lerp(start, end, 0.16f + 0.05f * wire) + Up * 0.015f;
            Mesh.Rod(Paint.Light, middle - half * 1.1f, middle + half * 1.1f, 0.009f);
        }

        Mesh.BothSides(() =>
        {
            Vector3 shuttle = OnDeck(1.15f, Along(0.23f)), bow = OnDeck(0.95f, Along(0.495f));
            Mesh.Line(Finish.Soot, shuttle, bow, 0.1f);
            Mesh.Line(Finish.Yellow, shuttle + Starboard * 0.14f, bow + Starboard * 0.14f, 0.035f, dash: 0.4f);
            // The deflector plate is tilted up just behind the shuttle.
            using var raised = Mesh.At(shuttle - Ahead * 0.3f, pitch: -50);
            Mesh.Box(Paint.Slats, Vector3.Zero, new Vector3(1, 0.34f, 0.03f));
        });
        DeckNumber(0, 0.44f);
    }

    void StraightLines()
    {
        float x = -0.15f * Shape.Beam, front = Along(Shape.Style == ShipStyle.Carrier ? 0.34f : 0.33f);
        Mesh.Line(_Tarmac.Shade(0.6f), OnDeck(x, Along(-0.495f)) - Up * 0.004f, OnDeck(x, front) - Up * 0.004f, 2.2f);
        Mesh.Line(Finish.Yellow, OnDeck(x, Along(-0.4f)), OnDeck(x, front), 0.06f, dash: Shape.Style == ShipStyle.Carrier ? 0 : 0.4f);
        foreach (float edge in (float[])[-1.1f, 1.1f])
            Mesh.Line(Finish.White, OnDeck(x + edge, Along(-0.49f)), OnDeck(x + edge, front), 0.06f);
        // Gives five spots, at shares -0.33, -0.185, -0.04, 0.105 and 0.25.
        for (float share = -0.33f; share < 0.3f; share += 0.145f)
        {
            var spot = OnDeck(x, Along(share)) + Up * 0.003f;
            Mesh.Line(Finish.White, spot - Starboard * 0.8f, spot + Starboard * 0.8f, 0.05f);
            if (Shape.Style == ShipStyle.LandingShip)
                Mesh.Circle(Finish.White, spot, 0.8f, 0.05f);
        }

        TyreMarks(OnDeck(x, Along(-0.4f)), OnDeck(x, front));
        DeckNumber(x, -0.45f);
    }

    void TyreMarks(Vector3 start, Vector3 end)
    {
        for (int i = 0; i < 22; i++)
        {
            float along = Yard.Roll(0.08f, 0.45f);
            // At 0.002 down, the marks lie between the dark strip at 0.004 down and the painted
            // lines. The same sideways shift at both ends keeps a mark parallel to the runway.
            var aside = new Vector3(Yard.Roll(-0.5f, 0.5f), -0.002f, 0);
            Vector3 from = Vector3.Lerp(start, end, along), to = Vector3.Lerp(start, end, along + Yard.Roll(0.05f, 0.2f));
            Mesh.Line(_Tarmac.Shade(0.3f), from + aside, to + aside, Yard.Roll(0.02f, 0.05f));
        }
    }

    void DeckNumber(float x, float share) => Mesh.Number(Finish.White, Shape.Pennant, 0.9f, Up,
        point => OnDeck(x + point.X, Along(share) + point.Y) + Up * Markings.Lift);

    /// <summary>Aircraft and tractors along the starboard edge, wherever the island leaves room.</summary>
    void Park()
    {
        var aircraft = Shape.Style == ShipStyle.Carrier
            ? new UnitShape(IsStealthy ? UnitForm.StealthFighter : UnitForm.Fighter, 1.75f, 1.3f, Shape.Livery)
            : new UnitShape(UnitForm.Helicopter, 1.8f, 1.8f, Shape.Livery);
        for (float z = Along(-0.39f); z < Along(0.3f); z += 1.55f)
        {
            var place = OnDeck(Plan.Edge(z, 1) - 0.85f, z);
            // A blocked place is not rolled for; a blocked or left-out place gets a tractor
            // further inboard.
            if (Layout.IsBlocked(place, new Vector2(0.8f)) || Yard.Roll() < 0.25f)
            {
                Tractor(OnDeck(place.X - Yard.Roll(0.85f, 1.1f), z));
                continue;
            }

            using var parked = Mesh.At(place + Up * Aircraft.GroundClearance(aircraft), yaw: Yard.Roll(-58, -46));
            Aircraft.Build(Mesh, aircraft, isParked: true);
        }
    }

    void Tractor(Vector3 place)
    {
        using var detail = Mesh.Detail();
        using var frame = Mesh.At(place, yaw: Yard.Roll(-40, 40));
        Mesh.Block(Yard.Roll() < 0.7f ? Finish.Yellow : Finish.Red, new Prism(Up * 0.03f, new Vector3(0.2f, 0.09f, 0.4f), Front: 0.04f));
        Mesh.Box(Finish.Glass, new Vector3(0, 0.12f, -0.08f), new Vector3(0.15f, 0.07f, 0.12f));
        foreach (float z in (float[])[-0.12f, 0.12f])
            Mesh.Tube(Finish.Rubber, new Vector3(-0.11f, 0.04f, z), new Vector3(0.11f, 0.04f, z), 0.04f, sides: 6);
    }
}
