/*
 * Builds a wing ship's mesh around a closed tube hull. Build lofts the hull, lays paint and rails
 * just outside its skin, then hands each box of the layout to Add, which picks the shape by kind.
 * Wings, tailplanes and engine rows are made for starboard inside BothSides, while wing tips,
 * engine pods and fins take their side from their own box. Foils are given by their leading edge,
 * from which the chord runs aft. Windows, flaps and stripes go into detail scopes.
 */
namespace Zeph.Models.Ships;

/// <summary>A wing ship: a flying boat's body with stub wings, floats, jet engines and a high tail.</summary>
sealed class WingShipBody(Shipyard yard) : ShipSection(yard)
{
    public override void Build()
    {
        Mesh.Loft(Paint.Hull, TubeHull.Rows(Layout, 32, 24));
        Mesh.BothSides(SprayRail);
        PaintBand(Paint.Dark.Shade(0.5f), 0.43f, 0.5f);
        PaintBand(Paint.Accent, -0.325f, -0.305f);
        foreach (var (kind, box) in Layout.Structures)
            Add(kind, box);
        HullNumber(Along(0.27f), Shape.Freeboard * 0.46f, 0.26f);
        // Open until the method ends, so only the windows and the nose boom belong below it.
        using var detail = Mesh.Detail();
        Mesh.BothSides(() =>
        {
            for (float z = Along(-0.28f); z < Along(-0.17f); z += 0.26f)
                Mesh.Disc(Finish.Glass, OnHull(z, Outline.AxisHeight(z) + 0.12f, 0.008f), Vector3.Normalize(Starboard + Up * 0.25f),
                    0.045f);
        });
        // The boom starts 0.1 inside the nose, so no gap shows where it leaves the hull.
        var nose = new Vector3(0, Outline.AxisHeight(Along(0.5f)), Along(0.5f));
        Mesh.Rod(Finish.Steel, nose - Ahead * 0.1f, nose + Ahead * 0.35f, 0.012f);
    }

    void Add(BlockKind kind, Prism box)
    {
        float front = box.Foot.Z + box.Size.Z / 2;
        switch (kind)
        {
            case BlockKind.Cockpit:
                Cockpit(box);
                break;
            case BlockKind.MainWing:
                Mesh.BothSides(() => Wing(box));
                break;
            case BlockKind.WingTip:
                // The box lies on one side already, and the sign of its X leans the tip outwards;
                // mirroring it would make a second one.
                var root = new Vector3(box.Foot.X, box.Foot.Y, front + 0.2f);
                Mesh.Foil(Paint.Accent, root, box.Size.Z, root + new Vector3(MathF.Sign(root.X) * 0.25f, box.Size.Y, -0.9f),
                    box.Size.Z * 0.45f, 0.1f);
                break;
            case BlockKind.EnginePod:
                Engine(box.Foot + Up * box.Size.Y / 2, box.Size.X * 0.56f, box.Size.Z);
                Pylon(box.Foot + new Vector3(0, box.Size.Y / 2, box.Size.Z * 0.3f), box.Size.Z * 0.6f);
                break;
            case BlockKind.EngineRow:
                Mesh.BothSides(() => EngineRow(box));
                break;
            case BlockKind.TailFin:
                Fin(box);
                break;
            case BlockKind.TailWing:
                Mesh.BothSides(() => Mesh.Foil(Paint.Wall, new Vector3(0, box.Foot.Y, front - 0.3f), box.Size.Z * 1.3f,
                    new Vector3(box.Size.X / 2, box.Foot.Y + 0.2f, front - 0.85f), box.Size.Z * 0.7f, 0.11f));
                break;
        }
    }

    /// <summary>Paint all around the body, between two shares of its length.</summary>
    void PaintBand(Finish finish, float back, float front)
    {
        var rows = new Vector3[7][];
        for (int i = 0; i < rows.Length; i++)
        {
            // The sine sets the rings closer towards the front, where the bow curves: from 0.43 to
            // 0.5 the fourth lies at 0.479. The girth is a little above the hull's to keep the
            // paint outside it, and the 24 sides match the hull's.
            float z = Along(float.Lerp(back, front, MathF.Sin(i * MathF.PI / 12))), girth = Outline.Girth(z) * 1.02f + 0.012f;
            var centre = new Vector3(0, Outline.AxisHeight(z), z);
            rows[i] = Solids.Oval(centre, Shape.Beam / 2 * girth, (Shape.Freeboard + Shape.Draught) / 2 * girth, 24);
        }

        Mesh.Loft(finish, rows);
    }

    void SprayRail()
    {
        var rows = new Vector3[17][];
        for (int i = 0; i < rows.Length; i++)
        {
            // Only the middle line stands out, by 0.09; the lines above and below lie 0.01 under
            // the skin. At both ends it drops to the skin too, so the rail runs out instead of
            // stopping bluntly.
            float z = Along(-0.2f + 0.66f * i / 16), y = Outline.AxisHeight(z) - 0.06f, proud = i is 0 or 16 ? 0 : 0.09f;
            rows[i] = [OnHull(z, y + 0.06f, -0.01f), OnHull(z, y, proud), OnHull(z, y - 0.05f, -0.01f)];
        }

        Mesh.Loft(Paint.Plain.Shade(0.7f), rows, closed: false, outward: Starboard);
    }

    void Cockpit(Prism box)
    {
        float floor = Outline.AxisHeight(box.Foot.Z), top = box.Roof - 0.18f;
        var body = new Prism(box.Foot with { Y = floor } - Ahead * 0.2f, new Vector3(box.Size.X * 1.3f, top - floor, box.Size.Z + 1.1f),
            Front: 0.95f, Back: 0.9f, Side: box.Size.X * 0.26f, Cut: 0.14f, Nose: new Vector2(0.1f, 0.22f));
        Mesh.Block(Paint.Wall, body, Paint.Light);
        for (int wall = 0; wall <= Prism.PortWall; wall++)
        {
            // Glass takes up at most 0.7 of a wall, at its far end on wall 0 and at its near end
            // on the others. A wall 1.4 long gets three panes, centred at share 0.75 or 0.25; a
            // short wall still gets one.
            float length = body.WallLength(wall, top - 0.16f), used = MathF.Min(length, 0.7f);
            int panes = Math.Max(1, (int)(used / 0.2f));
            using var frame = Mesh.In(body.WallFrame(wall, wall == 0 ? 1 - used / length / 2 : used / length / 2, top - 0.16f));
            for (int pane = 0; pane < panes; pane++)
                Mesh.Panel(Finish.Glass, new Vector3(((pane + 0.5f) / panes - 0.5f) * used, 0, 0.012f), used / panes - 0.03f, 0.17f);
        }

        Radars.Bar(Mesh, Paint, body.Top, 0.17f);
    }

    void Wing(Prism box)
    {
        float front = box.Foot.Z + box.Size.Z / 2, span = box.Size.X / 2;
        // The root lies on the centreline, inside the hull, which hides the joint. The tip is 0.22
        // lower and further aft.
        Vector3 root = new(0, box.Foot.Y, front + 0.35f), tip = new(span, box.Foot.Y - 0.22f, front - box.Size.Z * 0.3f);
        float rootChord = box.Size.Z * 1.25f, tipChord = box.Size.Z * 0.72f;
        Mesh.Foil(Paint.Wall.Shade(0.62f), root, rootChord, tip, tipChord, box.Size.Y * 2.4f);
        Mesh.Rod(Paint.Light, root - Ahead * 0.03f, tip - Ahead * 0.03f, 0.055f);
        var keel = new Vector3(span, tip.Y - 0.18f, tip.Z - tipChord / 2);
        Mesh.Loft(Paint.Hull, [.. Enumerable.Range(0, 11).Select(i =>
        {
            // The cosine crowds the rings at the ends, where the float closes. Rounding could push
            // 1 - along² below zero, and Pow would then return NaN; the outer Max keeps the end
            // rings from shrinking to a point.
            float along = -MathF.Cos(i * MathF.PI / 10), girth = MathF.Max(0.01f, MathF.Pow(MathF.Max(0, 1 - along * along), 0.6f));
            return Solids.Oval(keel + new Vector3(0, 0.12f * along * along, along * tipChord * 0.68f), 0.15f * girth, 0.3f * girth);
        })]);
        Mesh.Ball(Finish.WarmLamp, keel + new Vector3(0.12f, 0.16f, tipChord * 0.3f), 0.03f, 6);
        using var detail = Mesh.Detail();
        foreach (var (from, to, finish) in ((float, float, Finish)[])[(0.78f, 0.85f, Paint.Accent), (0.865f, 0.885f, Finish.White)])
        {
            // A slice of the wing, made slightly longer and thicker so that it wraps around the
            // surface. Its thickness shrinks with the chord: at share 0.78 it is 0.67 of the
            // root's before the 0.025 is added.
            Mesh.Foil(finish, Vector3.Lerp(root, tip, from) + Ahead * 0.008f, float.Lerp(rootChord, tipChord, from) + 0.016f,
                Vector3.Lerp(root, tip, to) + Ahead * 0.008f, float.Lerp(rootChord, tipChord, to) + 0.016f,
                box.Size.Y * 2.4f * float.Lerp(1, tipChord / rootChord, from) + 0.025f);
        }

        for (int flap = 0; flap < 3; flap++)
        {
            // The flaps cover 0.27 to 0.425, 0.435 to 0.59 and 0.6 to 0.755, which leaves narrow
            // gaps and ends before the stripes at 0.78. Each starts 0.2 ahead of the trailing edge
            // and reaches 0.26 behind it.
            Vector3 inner = Trailing(0.27f + flap * 0.165f), outer = Trailing(0.425f + flap * 0.165f);
            Mesh.Foil(Paint.Dark, inner + Ahead * 0.2f, 0.46f, outer + Ahead * 0.2f, 0.46f, 0.1f);
        }

        Vector3 Trailing(float share) => Vector3.Lerp(root - Ahead * rootChord, tip - Ahead * tipChord, share);
    }

    void Fin(Prism box)
    {
        float front = box.Foot.Z + box.Size.Z / 2;
        // The root keeps 0.15 of the box's X and the tip takes 1.5 of it, so a fin off the
        // centreline leans outwards and one on it stands upright.
        var root = new Vector3(box.Foot.X * 0.15f, Outline.AxisHeight(front), front + 0.8f);
        var tip = new Vector3(box.Foot.X * 1.5f, box.Roof, front - 0.5f);
        var band = Vector3.Lerp(root, tip, 0.72f);
        float chord = float.Lerp(1.7f, 0.9f, 0.72f) * box.Size.Z;
        Mesh.Foil(Paint.Wall, root, box.Size.Z * 1.7f, band, chord, box.Size.X * 1.2f);
        // Carries on from the lower foil at the same point and chord, 1.124 of the box's length.
        // Scaling the thickness by the ratio of the chords lets the two meet without a step.
        Mesh.Foil(Paint.Accent, band, chord, tip, box.Size.Z * 0.9f, box.Size.X * 1.2f * chord / (box.Size.Z * 1.7f));
        Mesh.Lathe(Paint.Light, tip, -Ahead, 10, new(-0.25f, 0), new(-0.08f, 0.075f), new(box.Size.Z * 0.6f, 0.085f),
            new(box.Size.Z * 1.1f, 0));
    }

    void EngineRow(Prism box)
    {
        float radius = box.Size.Y * 0.52f;
        var outer = new Vector3(box.Size.X / 2 + radius, box.Foot.Y, box.Foot.Z);
        // Steps inwards from the outermost engine; 2.05 radii leave a slit of 0.05 radius between
        // neighbours. The single pylon runs from the centreline to the outermost engine and so
        // passes the inner ones.
        for (int i = 0; i < 3; i++)
            Engine(outer - Starboard * i * radius * 2.05f, radius, box.Size.Z);
        Pylon(outer + Ahead * box.Size.Z * 0.3f, box.Size.Z * 0.6f);
    }

    /// <summary>
    /// Starts 0.25 below the deck line to be rooted in the hull.
    /// </summary>
    void Pylon(Vector3 end, float chord) =>
        Mesh.Foil(Paint.Plain, new Vector3(0, Outline.DeckHeight(end.Z) - 0.25f, end.Z), chord * 1.2f, end, chord, 0.16f);

    void Engine(Vector3 middle, float radius, float length)
    {
        float half = length / 2;
        Mesh.Lathe(Paint.Wall.Shade(0.62f), middle, Ahead, 16, new(-half * 0.7f, radius * 0.8f), new(0, radius), new(half * 0.8f, radius));
        // The lip turns back inside the intake to 0.7 of the half-length, where the dark disc
        // closes it. The fan sits just ahead of that disc, and its radius of 0.76 clears the lip's
        // 0.78.
        Mesh.Lathe(Paint.Light.As(Surface.Metal), middle, Ahead, 16, new(half * 0.8f, radius), new(half, radius * 0.88f),
            new(half * 0.7f, radius * 0.78f));
        Mesh.Lathe(Finish.Steel, middle, Ahead, 16, new(-half, radius * 0.6f), new(-half * 0.7f, radius * 0.8f));
        Mesh.Disc(Finish.Soot, middle + Ahead * half * 0.7f, Ahead, radius * 0.8f, 16);
        Mesh.Disc(Finish.Soot, middle - Ahead * half, -Ahead, radius * 0.6f, 16);
        Mesh.Turning("Fan", middle + Ahead * half * 0.8f, Ahead, 500, 1700, part =>
            part.Propeller(Finish.Soot.Shade(2), radius * 0.76f, 9, 0.3f));
    }
}
