/*
 * Builds a submarine's mesh from the boxes that the layout has worked out. Build lofts the hull
 * and its long casing, then hands each box to Add, which picks the shape by kind and uses the box
 * for place and size only. Planes, hatch lids and the screw become turning parts, whose points are
 * relative to their pivot. Small things go into detail scopes, and what is alike on both sides is
 * made for starboard and mirrored.
 */
namespace Zeph.Models.Ships;

/// <summary>A submarine: the tiled pressure hull under its casing, the sail with its masts, planes, fins and the screw.</summary>
sealed class SubmarineBody(Shipyard yard) : ShipSection(yard)
{
    static readonly Finish _Skin = new(new Vector3(0.018f, 0.023f, 0.031f), Surface.Tiles);
    static readonly Finish _TubeMouth = new(Vector3.Zero, Surface.Rubber);
    /// <summary>
    /// Static fields are set in the order they are written, so _Skin has to stand above _Smooth,
    /// which is derived from it.
    /// </summary>
    static readonly Finish _Smooth = _Skin.As(Surface.Plain), _Walkway = new(new Vector3(0.014f, 0.017f, 0.022f), Surface.Deck);

    /// <summary>Periscope, aerial and snorkel: place along the sail, share of the periscope's height, radius.</summary>
    static readonly (float Share, float Rise, float Radius)[] _SailMasts =
        [(0.12f, 1, 0.018f), (0.02f, 0.72f, 0.026f), (-0.24f, 0.42f, 0.045f)];

    /// <summary>
    /// Equals the half-height of a TubeHull ring at full girth, so that parts can be measured
    /// against the hull.
    /// </summary>
    float HalfHeight => (Shape.Freeboard + Shape.Draught) / 2;

    public override void Build()
    {
        Mesh.Loft(_Skin, TubeHull.Rows(Layout, 40, 24));
        Casing(Along(-0.3f), Along(0.41f), Shape.Beam * 0.24f, 0.035f);
        foreach (var (kind, box) in Layout.Structures)
            Add(kind, box);
        Screw();
        // The scope stays open to the end of the method and takes in all that follows, so the
        // hull, the structures and the screw have to come before it.
        using var detail = Mesh.Detail();
        Mesh.BothSides(SideFittings);
        foreach (float share in (float[])[-0.26f, 0.32f])
        {
            var hatch = OnDeck(0, Along(share)) + Up * 0.035f;
            Mesh.Circle(Finish.White, hatch, 0.13f, 0.025f);
            Mesh.Post(_Smooth.Shade(2), hatch, 0.025f, 0.08f, 0.07f, 10);
        }
    }

    /// <summary>
    /// Kinds without a case add nothing here; the periscope's box, for one, is only measured by
    /// Sail.
    /// </summary>
    void Add(BlockKind kind, Prism box)
    {
        float front = box.Foot.Z + box.Size.Z / 2, axis = Outline.AxisHeight(front);
        switch (kind)
        {
            case BlockKind.Sail:
                Sail(box);
                break;
            case BlockKind.SailFillet:
                Mesh.Loft(_Skin, [.. Enumerable.Range(0, 7).Select(i => FilletRow(box, i / 6f))]);
                break;
            case BlockKind.SailPlanes or BlockKind.BowPlanes:
                float reach = box.Size.X / 2 + 0.16f;
                // Root and tip are relative to the pivot, which lies at the middle of the box.
                // With Foot.Z = 10 and a length of 1 the pivot is at z = 10 and the leading edge
                // at 10.5, so the planes tilt about a line within their chord.
                Vector3 root = Ahead * box.Size.Z / 2, tip = root + new Vector3(reach, 0, -0.1f);
                Mesh.Turning("Planes", new Vector3(0, box.Foot.Y, front) - root, Starboard, 0, 0,
                    part => part.BothSides(() => part.Foil(_Smooth, root, box.Size.Z * 1.2f, tip, box.Size.Z * 0.7f, 0.07f)));
                break;
            case BlockKind.Hump or BlockKind.MissileDeck:
                // Reaches from -0.7 to 0.75 of the box's length about its foot, since Casing
                // tapers at its ends. Full height then holds from about -0.47 to 0.55, which
                // covers the rows of lids from -0.42 to 0.46.
                Casing(box.Foot.Z - box.Size.Z * 0.7f, front + box.Size.Z * 0.25f, box.Size.X / 2, box.Size.Y);
                Hatches(box);
                break;
            case BlockKind.SternFin or BlockKind.SternCross or BlockKind.SternX:
                float span = kind == BlockKind.SternX ? box.Size.X * 0.78f : box.Roof - axis;
                for (int i = 0; i < 4; i++)
                {
                    // Each turn ends with its pass, so the rolls don't add up. The blade i = 0
                    // points straight up, except on an X stern, where 45 degrees are added and all
                    // four have the same length.
                    using var turned = Mesh.At(new Vector3(0, axis, front + 0.45f), roll: i * 90 + (kind == BlockKind.SternX ? 45 : 0));
                    float length = kind == BlockKind.SternX || i == 0 ? span : Shape.Beam * 0.62f;
                    Mesh.Foil(_Smooth, Vector3.Zero, box.Size.Z * 1.35f, new Vector3(0, length, -box.Size.Z * 0.5f), box.Size.Z * 0.75f,
                        0.11f);
                }

                break;
        }
    }

    /// <summary>A flat-topped fairing along the back that runs out into the hull at both ends.</summary>
    void Casing(float back, float front, float halfWidth, float height)
    {
        const int Pieces = 20;
        Vector3[][] flank = new Vector3[Pieces + 1][], top = new Vector3[Pieces + 1][];
        for (int i = 0; i <= Pieces; i++)
        {
            float along = i / (float)Pieces, z = float.Lerp(back, front, along);
            // Rises over the first 16% and falls over the last 14%. At 0 the top lies 0.06 below
            // the deck line and the width is 45%, which hides the ends in the hull; at 0.5 the
            // width is 72.5%.
            float full = Maths.SmoothStep(0, 0.16f, along) * Maths.SmoothStep(0, 0.14f, 1 - along);
            float half = halfWidth * (0.45f + 0.55f * full);
            float y = Outline.DeckHeight(z) + float.Lerp(-0.06f, height, full), foot = Outline.DeckHeight(z) - HalfHeight * 0.5f;
            flank[i] = [new(half * 1.45f, foot, z), new(half * 1.08f, y - 0.07f, z), new(half * 0.95f, y - 0.015f, z),
                new(half * 0.8f, y, z)];
            // Starts at the last point of the flank, so the two strips meet without a gap.
            top[i] = [flank[i][^1], flank[i][^1] with { X = 0 }];
        }

        Mesh.BothSides(() =>
        {
            Mesh.Loft(_Skin, flank, closed: false, outward: Starboard + Up);
            Mesh.Loft(_Walkway, top, closed: false, outward: Up);
        });
    }

    /// <summary>Two rows of lids over the missile tubes. Each row swings outwards as one.</summary>
    void Hatches(Prism box)
    {
        // A box 2 wide gives lids of radius 0.32, centred 0.368 from the middle and 0.8 apart. The
        // list holds the starboard row only; it needs a box longer than zero, because the hinge is
        // taken from its middle entry.
        float radius = box.Size.X * 0.16f, across = radius * 1.15f;
        List<Vector3> tubes = [];
        for (float z = -box.Size.Z * 0.42f; z < box.Size.Z * 0.46f; z += radius * 2.5f)
            tubes.Add(OnDeck(across, box.Foot.Z + z) + Up * box.Size.Y);

        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The hinge lies at the outer rim of the middle lid. Port negates X and the axis as
            // well, which makes both rows open away from the centreline.
            var hinge = tubes[tubes.Count / 2] + new Vector3(radius, 0, 0);
            Mesh.Turning(ModelView.Hatches, hinge * new Vector3(side, 1, 1), Ahead * -side, idleSpeed: 0, fullSpeed: 0, lids =>
            {
                foreach (var tube in tubes)
                {
                    var lid = (tube - hinge) * new Vector3(side, 1, 1);
                    lids.Post(_Smooth.Shade(1.7f), lid, 0.022f, radius, radius * 0.9f, 12);
                    lids.Disc(_Smooth, lid, -Up, radius);
                }
            });
        }

        using var detail = Mesh.Detail();
        foreach (var tube in tubes)
        {
            Mesh.BothSides(() =>
            {
                // The discs lie 0.004 and 0.008 above the casing, clear of its surface and of each
                // other, yet under the 0.022 thick lids while these are shut.
                Mesh.Disc(_TubeMouth, tube + Up * 0.004f, Up, radius * 0.86f);
                Mesh.Disc(Finish.White.Shade(0.3f), tube + Up * 0.008f, Up, radius * 0.5f);
            });
        }
    }

    void Sail(Prism box)
    {
        float height = box.Size.Y;
        // The first row is wider and 0.2 below the foot, which sinks the flare into the hull. The
        // rows climb in order only if the sail is higher than 0.36.
        Mesh.Loft(_Skin, [Row(-0.2f, 1.5f, 1.14f), Row(0.1f, 1.1f, 1.04f), Row(0.24f, 1, 1), Row(height - 0.12f, 0.92f, 0.94f),
            Row(height - 0.03f, 0.82f, 0.91f), Row(height, 0.6f, 0.84f)]);
        Mesh.Face(_Walkway, Up, Row(height, 0.6f, 0.84f));
        // The tallest periscope sets the scale for the masts and the flag. Max would throw on an
        // empty sequence, hence the 0.5.
        float mast = BodiesOf(BlockKind.Periscope).Select(periscope => periscope.Size.Y).DefaultIfEmpty(0.5f).Max();
        foreach (var (share, rise, radius) in _SailMasts)
        {
            var foot = box.Top + Ahead * share * box.Size.Z;
            Mesh.Post(_Smooth.Shade(4), foot, mast * rise * 0.5f, radius * 1.7f);
            Mesh.Post(Finish.Steel.Shade(2), foot, mast * rise, radius, sides: 6);
            Mesh.Block(_Smooth, new Prism(foot + Up * mast * rise, new Vector3(radius * 2.8f, 0.07f, radius * 3.8f), Cut: radius));
        }

        Radars.Bar(Mesh, Paint with { Wall = _Smooth.Shade(3) }, box.Top - Ahead * box.Size.Z * 0.11f, 0.1f);
        using var detail = Mesh.Detail();
        Vector3[] sill = Row(height - 0.26f, 0.965f, 0.962f), lintel = Row(height - 0.17f, 0.955f, 0.955f);
        for (int i = -3; i < 3; i++)
        {
            // Point 0 of a row is the front, so i from -3 to 2 gives six panes around it. Negative
            // values wrap: -3 becomes 21, and -1 joins point 23 to point 0.
            int from = (i + sill.Length) % sill.Length, to = (from + 1) % sill.Length;
            Mesh.Face(Finish.Glass.Shade(3), sill[from] - box.Foot, Pane(sill, 0.15f), Pane(sill, 0.85f), Pane(lintel, 0.85f),
                Pane(lintel, 0.15f));

            Vector3 Pane(Vector3[] row, float share) => Vector3.Lerp(row[from], row[to], share);
        }

        foreach (int side in (int[])[1, -1])
        {
            // Multiplying point.X by the side turns the figures round for port; a mirrored copy
            // would read backwards.
            Mesh.Number(Finish.White, Shape.Pennant, 0.2f, Starboard * side,
                point => box.Foot + new Vector3(side * (box.Size.X * 0.485f + 0.006f), height * 0.72f + point.Y, side * point.X));
        }

        Flags.Ensign(Mesh, Paint, box.Top + new Vector3(0, mast * 0.42f, -box.Size.Z * 0.24f - 0.05f), 0.26f);

        Vector3[] Row(float y, float width, float length) => [.. Enumerable.Range(0, 24).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 24);
            // The power below 1 fills out the sides: at 45 degrees 0.71 becomes 0.78. Behind the
            // middle the width shrinks, so 135 degrees gives 0.59. Pow works on the absolute
            // value, as a negative base would give NaN.
            float across = MathF.CopySign(MathF.Pow(MathF.Abs(sin), 0.7f), sin) * (cos < 0 ? 1 - 0.5f * cos * cos : 1);
            return box.Foot + new Vector3(across * width * box.Size.X / 2, y, cos * length * box.Size.Z / 2);
        })];
    }

    static Vector3[] FilletRow(Prism box, float along)
    {
        // The square makes the fillet fall steeply, then run out flat: the rise above the foot is
        // 1.3 of the box's height at the back, 0.325 halfway and 0 at the front.
        float rest = (1 - along) * (1 - along), z = box.Foot.Z + box.Size.Z * float.Lerp(-0.8f, 0.7f, along);
        return Solids.Oval(new Vector3(0, box.Foot.Y - 0.1f, z), box.Size.X * 0.5f * (1 - 0.6f * along), 0.1f + box.Size.Y * 1.3f * rest);
    }

    void Screw()
    {
        var hub = new Vector3(0, Outline.AxisHeight(0), Along(-0.5f));
        float radius = Shape.Beam * 0.26f;
        Mesh.Turning("Propeller", hub, Ahead, 0, 700, part => part.Propeller(Finish.Bronze, radius, 7, 0.42f));
        if (Shape.Stern == SternForm.PumpJet)
        {
            // The profile ends on its first point, which closes the duct into a ring. Its
            // narrowest radius, 1.02 of the screw's, leaves room for the blades.
            Mesh.Lathe(_Smooth, hub, Ahead, 20, new(-0.25f, radius * 1.02f), new(0.15f, radius * 1.26f), new(0.4f, radius * 1.2f),
                new(0.15f, radius * 1.08f), new(-0.25f, radius * 1.02f));
        }
    }

    /// <summary>Flood holes, cleats, the flank sonar and the doors of the torpedo tubes.</summary>
    void SideFittings()
    {
        // The holes are 0.11 long, so a step leaves a gap of 0.09, or 0.49 after a roll below 0.2.
        for (float z = Along(-0.2f); z < Along(0.34f); z += Yard.Roll() < 0.2f ? 0.6f : 0.2f)
            Patch(Finish.Soot.Shade(0.25f), z, z + 0.11f, Shape.Freeboard * 0.42f, Shape.Freeboard * 0.52f);
        for (int i = 0; i < 4; i++)
            Patch(_Smooth.Shade(1.6f), Along(-0.1f + i * 0.09f), Along(-0.025f + i * 0.09f), Outline.AxisHeight(0) - 0.07f,
                Outline.AxisHeight(0) + 0.07f);
        foreach (float y in (float[])[-0.14f, 0.04f])
            Patch(_Smooth.Shade(0.4f), Along(0.44f), Along(0.455f), Outline.AxisHeight(0) + y, Outline.AxisHeight(0) + y + 0.1f);
        for (int i = 0; i < 5; i++)
            Patch(Finish.White, Along(0.39f), Along(0.39f) + 0.06f, i * 0.05f - 0.05f, i * 0.05f - 0.03f);
        foreach (float share in (float[])[-0.21f, 0.27f, 0.35f])
            Mesh.Box(Finish.Steel, OnDeck(Shape.Beam * 0.14f, Along(share)), new Vector3(0.025f, 0.07f, 0.1f));
    }

    /// <summary>
    /// Only the corners are set on the hull, 0.01 proud of it. The face between them doesn't follow
    /// the curve, so a patch has to stay small.
    /// </summary>
    void Patch(Finish finish, float back, float front, float low, float high) => Mesh.Face(finish, Starboard,
        OnHull(back, low, 0.01f), OnHull(front, low, 0.01f), OnHull(front, high, 0.01f), OnHull(back, high, 0.01f));
}
