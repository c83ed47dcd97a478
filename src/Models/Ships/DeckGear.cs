/*
 * Builds the fittings of the open main deck from the layout's bodies and from fixed shares of the
 * ship's length. The order in Build matters: pads reserve their stretch of deck before Boats asks
 * the yard for places, and the foredeck is reserved once the boats are in. Anchor gear, bollards
 * and mine rails are written for starboard and mirrored by Mesh.BothSides, while boats claim a
 * place on either side separately. A ship with a flight deck gets its cranes from here and nothing
 * else.
 */
namespace Zeph.Models.Ships;

/// <summary>
/// The gear with a fixed place on the main deck: anchor gear, bollards, boats, the helicopter pad, mine rails, cranes, the flag.
/// </summary>
sealed class DeckGear(Shipyard yard) : ShipSection(yard)
{
    public override void Build()
    {
        foreach (var crane in BodiesOf(BlockKind.Crane))
            Crane(crane);
        // Cranes are built above this test because a ship with a flight deck can carry them too.
        if (Layout.FlightDeck is not null)
            return;
        foreach (var pad in BodiesOf(BlockKind.FlightDeck))
            Pad(pad);
        Boats();
        // This scope lasts to the end of the method, so it covers all the calls below; Boats runs
        // before it and opens its own scope for the small parts.
        using var detail = Mesh.Detail();
        Mesh.BothSides(AnchorGear);
        // The vector holds half extents, as in Pad, so this reserves 0.395 to 0.505 of the length,
        // where the capstan and hawse stand.
        Yard.Reserve(OnDeck(0, Along(0.45f)), new Vector2(Shape.Beam, Along(0.055f)));
        Mesh.BothSides(Bollards);
        Staffs();
        if (Shape.Mounts.Any(mount => mount.Kind == MountKind.NavalMine))
            Mesh.BothSides(MineRail);
    }

    void Pad(Prism pad)
    {
        // A pad body may run past the stern, so its back is held at the stern before the 0.15
        // margin is taken off.
        float back = MathF.Max(pad.Foot.Z - pad.Size.Z / 2, Along(-0.5f)) + 0.15f, front = pad.Foot.Z + pad.Size.Z / 2 - 0.15f;
        // The width at the back end serves for the whole pad, which keeps the side lines parallel.
        float half = Outline.HalfWidthAtDeck(back) - 0.12f;
        Yard.Reserve(OnDeck(0, pad.Foot.Z), new Vector2(Shape.Beam, pad.Size.Z / 2));
        using var detail = Mesh.Detail();
        // One landing circle for each 2.1 half widths of length: with half = 0.8 and 3.5 of
        // length, 3.5 / 1.68 gives 2, centred at a quarter and three quarters. A short pad still
        // gets one.
        int spots = Math.Max(1, (int)((front - back) / (2.1f * half)));
        for (int i = 0; i < spots; i++)
        {
            var centre = OnDeck(0, float.Lerp(back, front, (i + 0.5f) / spots));
            Mesh.Circle(Finish.White, centre, half * 0.78f, 0.05f);
            Mesh.Circle(Finish.Yellow, centre, half * 0.3f, 0.04f);
            Mesh.Line(Finish.White, centre - Starboard * half * 0.78f, centre + Starboard * half * 0.78f, 0.035f);
        }

        Mesh.Line(Finish.White, OnDeck(0, back), OnDeck(0, front), 0.035f);
        Mesh.Line(Finish.White, OnDeck(-half, back), OnDeck(half, back), 0.035f);
        Mesh.BothSides(() =>
        {
            Mesh.Line(Finish.White, OnDeck(half, back), OnDeck(half, front), 0.035f);
            // Nets are 0.35 long at a pitch of 0.4, which leaves gaps of 0.05; each is placed by
            // the hull width at its own middle, so the row follows the deck edge.
            for (float z = back; z < front - 0.3f; z += 0.4f)
                Net(OnDeck(Outline.HalfWidthAtDeck(z + 0.18f), z + 0.18f));
        });
    }

    void Net(Vector3 hinge)
    {
        // The box is shifted by half its width, so its inner edge stays on the hinge when the
        // frame rolls.
        using var folded = Mesh.At(hinge - Up * 0.02f, roll: 12);
        Mesh.Box(Paint.Slats.Shade(0.6f), Starboard * 0.09f, new Vector3(0.18f, 0.012f, 0.35f));
    }

    void Boats()
    {
        var half = new Vector2(0.16f, 0.52f);
        int wanted = Shape.Length > 20.6f ? 2 : 1;
        // Searches from just ahead of midships towards the stern. The step of 0.1 is far shorter
        // than a boat, so keeping boats apart rests on Yard.Claim.
        for (float z = Along(0.03f); z > Along(-0.33f) && wanted > 0; z -= 0.1f)
        {
            bool isOnCitadel = IsStealthy && Layout.FloorAt(Shape.Beam * 0.35f, z) > Shape.Freeboard;
            // Measured at the boat's after end; beside a raised citadel floor the boat sits 0.2
            // further inboard.
            float x = Outline.HalfWidthAtDeck(z - half.Y) - (isOnCitadel ? 0.44f : 0.24f);
            Vector3?[] places = [Yard.Claim(x, z, half), Yard.Claim(-x, z, half)];
            foreach (var place in places.OfType<Vector3>())
                Boat(place);
            // The port place does the counting, so a boat that finds room to starboard alone
            // leaves the quota as it was.
            if (places[1] is not null)
                wanted--;
        }
    }

    void Boat(Vector3 place)
    {
        // Scaling by the sign of X before moving mirrors a port boat about its own centreline,
        // which puts the davits, drawn at negative X, inboard on both sides. X must not be 0, or
        // the boat would be flattened.
        using var frame = Mesh.In(Matrix4x4.CreateScale(MathF.Sign(place.X), 1, 1) * Matrix4x4.CreateTranslation(place));
        var rows = new Vector3[7][];
        for (int i = 0; i < rows.Length; i++)
        {
            // Sections run from the stern to the bow. The fourth power keeps the boat full for
            // most of its length: the half width is still 0.1225 halfway and drops to about 0.01
            // at the bow.
            float along = i / 6f, half = 0.13f * (1 - 0.92f * MathF.Pow(along, 4)), z = (along - 0.5f) * 0.92f;
            float rise = along * along * 0.05f;
            rows[i] = [new(-half, 0.22f + rise, z), new(-half * 0.7f, 0.12f + rise, z), new(0, 0.08f + 2 * rise, z),
                new(half * 0.7f, 0.12f + rise, z), new(half, 0.22f + rise, z)];
        }

        Mesh.Loft(Paint.Light, rows, closed: false, outward: -Up);
        Mesh.Face(Paint.Light, -Ahead, rows[0]);
        Mesh.Loft(Paint.Dark, Array.ConvertAll(rows, row => new[] { row[0], row[^1] }), closed: false, outward: Up);
        Mesh.BothSides(() => Mesh.Loft(Finish.Orange, Array.ConvertAll(rows, row => Solids.Oval(row[^1], 0.034f, 0.034f, 6))));
        using var detail = Mesh.Detail();
        Mesh.Block(Finish.White, new Prism(new(0, 0.22f, -0.06f), new(0.1f, 0.11f, 0.14f), Front: 0.04f));
        Mesh.Box(Finish.Soot, new(0, 0.17f, -0.47f), new(0.07f, 0.13f, 0.08f));
        foreach (float z in (float[])[-0.28f, 0.22f])
        {
            Mesh.Box(Paint.Metal, new(0, -0.02f, z), new(0.24f, 0.14f, 0.04f));
            Mesh.Rod(Paint.Light, new(-0.17f, 0, z), new(-0.17f, 0.42f, z), 0.02f);
            Mesh.Rod(Paint.Light, new(-0.17f, 0.42f, z), new(0.02f, 0.54f, z), 0.018f);
            Mesh.Rod(Finish.Steel, new(0, 0.52f, z), new(0, 0.24f, z), 0.005f);
        }
    }

    void AnchorGear()
    {
        if (Shape.Bow is BowForm.Inverted or BowForm.RampDoor)
            return;
        Vector3 capstan = OnDeck(0.17f, Along(0.425f)), hawse = OnDeck(0.14f, Along(0.465f));
        // Each pair is a height along the axis and a radius; the last radius of 0 closes the top.
        Mesh.Lathe(Paint.Metal, capstan, Up, 8, new(-0.02f, 0.09f), new(0.04f, 0.08f), new(0.07f, 0.045f), new(0.13f, 0.07f),
            new(0.14f, 0));
        Mesh.Rod(Finish.Steel, capstan + Up * 0.03f, hawse + Up * 0.012f, 0.018f);
        Mesh.Post(Finish.Soot, hawse - Up * 0.02f, 0.045f, 0.05f);
        float z = Along(0.385f);
        Vector3 apex = OnDeck(0, z + 0.36f), end = OnDeck(Outline.HalfWidthAtDeck(z) * 0.78f, z);
        var lean = new Vector3(0, 0.12f, 0.04f);
        // The breakwater is a V with its point forward; its outer ends are 0.6 as high as the
        // middle.
        Mesh.Sheet(Paint.Plain, apex, end, end + lean * 0.6f, apex + lean);
    }

    void Bollards()
    {
        foreach (float share in (float[])[-0.465f, -0.31f, 0.24f, 0.36f, 0.43f])
        {
            // The width is taken 0.1 ahead of the middle, near the forward end of the plate, where
            // a tapering bow leaves less deck.
            var middle = OnDeck(Outline.HalfWidthAtDeck(Along(share) + 0.1f) - 0.13f, Along(share));
            Mesh.Box(Finish.Steel, middle - Up * 0.01f, new Vector3(0.08f, 0.025f, 0.22f));
            foreach (float z in (float[])[-0.06f, 0.06f])
                Mesh.Post(Finish.Steel, middle + Ahead * z, 0.085f, 0.024f, 0.032f, 6);
        }
    }

    void Staffs()
    {
        Vector3 jack = OnDeck(0, Outline.StemAt(Outline.DeckHeight(Along(0.5f))) - 0.2f);
        Mesh.Rod(Paint.Light, jack, jack + Up * 0.55f, 0.008f);
        // A helicopter pad takes the stern, so such a ship has the jackstaff but no ensign.
        if (BodiesOf(BlockKind.FlightDeck).Any())
            return;
        Vector3 foot = OnDeck(0, Along(-0.5f) + 0.08f), head = foot + new Vector3(0, 0.68f, -0.14f);
        Mesh.Staff(Paint.Light, foot, head, 0.009f);
        Flags.Ensign(Mesh, Paint, head, 0.36f);
    }

    void MineRail()
    {
        var start = OnDeck(Outline.HalfWidthAtDeck(Along(-0.5f)) - 0.28f, Along(-0.5f));
        // Centred 0.2 ahead of the stern and 0.56 long, the rails stick out 0.08 past it.
        foreach (float x in (float[])[-0.05f, 0.05f])
            Mesh.Box(Finish.Steel, start + new Vector3(x, 0, 0.2f), new Vector3(0.016f, 0.03f, 0.56f));
        foreach (float z in (float[])[0.12f, 0.32f])
            Mesh.Ball(Finish.Rubber, start + new Vector3(0, 0.1f, z), 0.078f, 8);
    }

    void Crane(Prism box)
    {
        // All heights are shares of the body's: the jib starts at 0.55 of it and its tip reaches
        // the full height, one body length aft of the foot.
        Vector3 foot = box.Foot - Ahead * box.Size.Z * 0.1f, head = foot + Up * box.Size.Y * 0.55f;
        Vector3 tip = foot + new Vector3(-0.1f, box.Size.Y, -box.Size.Z);
        Mesh.Post(Paint.Wall, foot, box.Size.Y * 0.45f, 0.17f, 0.13f, 10);
        Mesh.Block(Paint.Wall, new Prism(head - Up * 0.16f, new Vector3(0.36f, 0.32f, 0.46f), Back: 0.1f, Cut: 0.05f));
        Mesh.Tube(Finish.Yellow, head, tip, 0.075f, 0.04f, 4);
        using var detail = Mesh.Detail();
        Mesh.Rod(Finish.Steel, head + Up * 0.4f, tip, 0.007f);
        Mesh.Rod(Paint.Metal, head, head + Up * 0.4f, 0.025f);
        Mesh.Rod(Finish.Steel, tip, tip - Up * 0.55f, 0.007f);
        Mesh.Ball(Finish.Red, tip - Up * 0.58f, 0.04f, 6);
    }
}
