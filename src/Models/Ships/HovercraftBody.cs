/*
 * Builds a hovercraft's raft, rubber skirt, bow ramp, ducted fans and side-house turbines. Build
 * first finds the height of the skirt's top, because the raft's wall, the ramp's hinge and the
 * number all hang on it. Ring supplies the outline of skirt and raft at a given height and inset.
 * The ramp and the fans reserve their floor before the turbines claim theirs, and the yard runs
 * this section first, so the sections after it find those places taken.
 */
namespace Zeph.Models.Ships;

/// <summary>A hovercraft: the raft on its rubber skirt, the bow ramp, and the ducted fans with their rudders.</summary>
sealed class HovercraftBody(Shipyard yard) : ShipSection(yard)
{
    /// <summary>
    /// Distance from the hull outline in to the raft's upper edge; the skirt's top and the deck lie
    /// 0.05 further in.
    /// </summary>
    const float Inset = 0.16f;

    public override void Build()
    {
        // The highest skirt block sets the height. Max would throw on an empty sequence, so a
        // layout without skirt blocks falls back to half the freeboard.
        float skirt = BodiesOf(BlockKind.Skirt).Select(box => box.Roof).DefaultIfEmpty(Shape.Freeboard / 2).Max();
        Skirt(skirt);
        Vector3[] deck = Ring(Shape.Freeboard, Inset + 0.05f, 40);
        // The wall starts 0.06 below the skirt's top and hides the joint. Its rings have 40 points
        // like the deck's, so corners with the same index belong together.
        Mesh.Facets(Paint.Wall, Ring(skirt - 0.06f, Inset - 0.04f, 40), Ring(Shape.Freeboard - 0.04f, Inset, 40));
        Mesh.Facets(Paint.Light, Ring(Shape.Freeboard - 0.04f, Inset, 40), deck);
        Mesh.Face(Paint.Deck, Up, deck);
        Mesh.Railing(deck);
        BowRamp(skirt);
        foreach (var fan in BodiesOf(BlockKind.Fan))
            Fan(fan);
        using var detail = Mesh.Detail();
        foreach (int side in (int[])[1, -1])
        {
            // On the port side the bow is to the viewer's left, so side also flips point.X, or the
            // digits would run backwards. The x is constant, which fits only a straight stretch of
            // the side.
            Mesh.Number(Finish.White, Shape.Pennant, 0.24f, Starboard * side, point => new Vector3(
                side * (Shape.Beam / 2 - Inset + 0.04f), (skirt + Shape.Freeboard) / 2 + point.Y, Along(0.24f) + side * point.X));
        }

        foreach (var house in BodiesOf(BlockKind.SideHouse))
            Turbines(house);
    }

    /// <summary>The outline of the raft, evenly divided along its length and at the ends.</summary>
    Vector3[] Ring(float y, float inset, int points, float pleat = 0)
    {
        // The first half of the points runs from stern to bow on starboard, the second half back
        // along port: with 40 points, 0 to 19 and 20 to 39. The count must be even and at least 4,
        // since each half divides by its own count less one.
        var ring = new Vector3[points];
        for (int i = 0; i < points; i++)
        {
            int half = points / 2, step = i % half;
            float side = i < half ? 1 : -1, even = step / (half - 1f);
            float z = side * Along(float.Lerp(even, Maths.SmoothStep(0, 1, even), 0.7f) - 0.5f);
            // A pleat pulls in every second corner. The factor on z brings the ends in as far as
            // the sides: with a length of 10 and 0.21 inward, the end at 5 moves to 4.79.
            float inward = inset + pleat * (step % 2);
            ring[i] = new Vector3(side * (Outline.HalfWidth(z) - inward), y, z * (1 - 2 * inward / Shape.Length));
        }

        return ring;
    }

    void Skirt(float top)
    {
        const int Points = 120;
        // A negative inset pushes a ring beyond the outline, so the bag bulges most at about half
        // its height.
        Mesh.Loft(Finish.Rubber, [Ring(top * 0.36f, 0.06f, 60), Ring(top * 0.52f, -0.03f, 60), Ring(top * 0.78f, -0.02f, 60),
            Ring(top * 0.96f, 0.06f, 60), Ring(top, Inset + 0.05f, 60)]);
        // The hem reaches below the water, which lies at y = 0. Its upper ring meets the bag
        // between the rings at 0.36 and 0.52, where the bag's inset is about 0.026, so the outer
        // folds at 0.02 just cover it.
        Vector3[] hem = Ring(-Shape.Draught * 0.6f, 0.26f, Points, pleat: 0.07f);
        Mesh.Facets(Finish.Rubber.Shade(0.8f), hem, Ring(top * 0.42f, 0.02f, Points, pleat: 0.07f));
        Mesh.Face(Finish.Rubber, -Up, Ring(-Shape.Draught * 0.6f, 0.26f, 40));
    }

    void BowRamp(float hinge)
    {
        float width = Outline.HalfWidth(Along(0.5f)) * 1.35f, length = Shape.Freeboard - hinge + 0.22f;
        // Reserve takes half sizes: the free strip runs from 0.41 to 0.51 of the length and keeps
        // the way to the ramp open.
        Yard.Reserve(OnDeck(0, Along(0.46f)), new Vector2(width / 2, Along(0.05f)));
        // The hinge becomes the origin of this frame, so the ramp turns about its lower edge. With
        // both speeds at zero it has no spin of its own.
        using var raised = Mesh.At(new Vector3(0, hinge, Along(0.5f) - 0.08f), pitch: 16);
        Mesh.Turning(ModelView.Ramp, Vector3.Zero, Vector3.UnitX, idleSpeed: 0, fullSpeed: 0, ramp =>
        {
            ramp.Box(Paint.Wall, Vector3.Zero, new Vector3(width, length, 0.08f));
            using var detail = ramp.Detail();
            for (int rib = -2; rib <= 2; rib++)
                ramp.Box(Paint.Metal, new Vector3(rib * width * 0.23f, 0, 0.05f), new Vector3(0.04f, length, 0.05f));
            for (int stripe = 0; stripe < 8; stripe++)
                ramp.Box(stripe % 2 == 0 ? Finish.Yellow : Finish.Soot, new Vector3((stripe - 3.5f) * width / 8, length, 0),
                    new Vector3(width / 8, 0.05f, 0.1f));
        });
    }

    void Fan(Prism box)
    {
        // The smaller of 45% of the height and the room left to the ship's side. With a height of
        // 2, a beam of 5 and the foot at x = 1.7, that is min(0.9, 0.68) = 0.68.
        float radius = MathF.Min(box.Size.Y * 0.45f, Shape.Beam / 2 - MathF.Abs(box.Foot.X) - 0.12f), depth = box.Size.Z / 2;
        var hub = box.Foot + Up * (radius + 0.16f);
        Yard.Reserve(box.Foot + Ahead * 0.3f, new Vector2(radius, 0.9f));
        // These three profiles of distance along the axis and radius form one closed duct:
        // outside, lip, inside. Each begins where the last one ends, so a shared point must be
        // changed in both.
        Mesh.Lathe(Paint.Plain, hub, Ahead, 24, new(-depth, radius * 0.95f), new(0, radius * 1.04f), new(depth * 0.6f, radius * 1.06f));
        Mesh.Lathe(Paint.Accent, hub, Ahead, 24, new(depth * 0.6f, radius * 1.06f), new(depth, radius), new(depth * 0.7f, radius * 0.92f));
        Mesh.Lathe(Paint.Dark, hub, Ahead, 24, new(depth * 0.7f, radius * 0.92f), new(-depth, radius * 0.92f), new(-depth, radius * 0.95f));
        // The blades reach 0.89 of the radius and clear the duct's inner wall at 0.92.
        Mesh.Turning("Fan", hub, Ahead, 420, 1500, part => part.Propeller(Finish.Soot.Shade(2), radius * 0.89f, 5, 0.3f));
        Mesh.Lathe(Paint.Light, hub, Ahead, 12, new(0.1f, 0.13f), new(0.45f, 0.17f), new(0.8f, 0.12f), new(0.95f, 0));
        Mesh.Foil(Paint.Plain, box.Foot + Ahead * 1.05f, 0.75f, hub + Ahead * 0.75f, 0.45f, 0.13f);
        Mesh.Block(Paint.Wall, new Prism(box.Foot, new Vector3(radius * 1.3f, 0.22f, box.Size.Z), Side: 0.12f));
        foreach (float x in (float[])[-0.36f, 0.36f])
        {
            var lead = hub + new Vector3(x * radius, 0, -depth);
            Mesh.Turning("Rudder", lead, Up, 0, 0,
                part => part.Foil(Paint.Light, -Up * radius * 0.9f, 0.3f, Up * radius * 0.9f, 0.3f, 0.04f));
        }

        using var detail = Mesh.Detail();
        for (int i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            // The spokes end at 0.95 of the radius, within the thickness of the duct, so no gap
            // shows.
            Mesh.Rod(Paint.Plain, hub + Ahead * 0.3f, hub + new Vector3(cos * radius * 0.95f, sin * radius * 0.95f, depth * 0.7f), 0.014f);
        }
    }

    /// <summary>The intakes of the lift fans and the exhausts of the turbines on a side house.</summary>
    void Turbines(Prism house)
    {
        float radius = house.TopSize.X * 0.4f;
        // Five places from -0.4 to 0.4; the limit of 0.45 keeps rounding in the repeated sum from
        // dropping the last.
        for (float z = -0.4f; z < 0.45f; z += 0.2f)
        {
            // Each successful claim blocks its neighbours if they overlap. On a top 0.5 wide and
            // 1.5 long the radius is 0.2 and the step 0.3, less than the 0.4 needed, so at best
            // every second place is filled.
            if (Yard.Claim(house.Top.X, house.Top.Z + z * house.TopSize.Y, new Vector2(radius)) is not { } place)
                continue;
            // Only the aftmost place, at -0.4, gets the exhaust, which leans aft; the others get
            // intakes.
            if (z < -0.3f)
            {
                Mesh.Tube(Finish.Soot.Shade(2), place - Up * 0.05f, place + new Vector3(0, 0.2f, -0.16f), radius * 0.7f, sides: 10);
                continue;
            }

            Mesh.Post(Paint.Light, place, 0.07f, radius, sides: 14);
            Mesh.Disc(Finish.Soot, place + Up * 0.078f, Up, radius * 0.85f, 14);
            Mesh.Post(Paint.Plain, place, 0.1f, radius * 0.3f);
        }
    }
}
