/*
 * Turns the mast blocks of the layout into lattice masts, plated towers or closed masts, one
 * method for each build. Each gives the lower share of the block's height to the body and the rest
 * to what stands on top, usually a Topmast with yards and flag. Platform, SideGear and the Radars
 * methods supply the shelves and aerials. They take finished points, so the body's size and plan
 * have to be settled first.
 */
namespace Zeph.Models.Ships;

/// <summary>Lattice masts, plated towers and closed pyramids, with their yards and radars.</summary>
sealed class Masts(Shipyard yard) : ShipSection(yard)
{
    public override void Build()
    {
        foreach (var mast in BodiesOf(BlockKind.Mast))
            Lattice(mast);
        foreach (var mast in BodiesOf(BlockKind.MastTower))
            PlatedTower(mast);
        foreach (var mast in BodiesOf(BlockKind.MastPyramid))
            ClosedMast(mast, hasDome: true);
        foreach (var mast in BodiesOf(BlockKind.MastCone))
            ClosedMast(mast, hasDome: false);
    }

    void Lattice(Prism box)
    {
        float height = box.Size.Y * 0.62f;
        // Bays are about 0.3 high, and there are at least two. A box 3 high has a lattice of 1.86,
        // which gives 6 bays of 0.31.
        int bays = Math.Max(2, (int)(height / 0.3f));
        var top = box.Foot + Up * height;
        for (int leg = 0; leg < 4; leg++)
        {
            Mesh.Rod(Paint.Plain, Joint(leg, 0), Joint(leg, bays), 0.026f);
            // Declared inside the loop, so it ends with each leg: the legs and the core stay
            // outside the detail, the bracing is in it.
            using var detail = Mesh.Detail();
            for (int bay = 0; bay < bays; bay++)
            {
                Mesh.Rod(Paint.Plain, Joint(leg, bay + 1), Joint(leg + 1, bay + 1), 0.012f);
                // The diagonal changes direction with each bay: it climbs from leg to leg + 1 in
                // bay 0 and back in bay 1, so the pieces join into one zigzag.
                Mesh.Rod(Paint.Plain, Joint(leg + bay % 2, bay), Joint(leg + 1 - bay % 2, bay + 1), 0.012f);
            }
        }

        Mesh.Rod(Paint.Dark, box.Foot, top, 0.045f);
        Platform(top + Ahead * 0.12f, new Vector2(0.42f, 0.62f));
        Radars.Plate(Mesh, Paint, top + Ahead * 0.26f, MathF.Min(0.28f, box.Size.Y * 0.13f));
        var lower = box.Foot + new Vector3(0, height * 0.55f, box.Size.Z / 2 + 0.08f);
        Platform(lower, new Vector2(0.26f, 0.34f));
        Radars.Bar(Mesh, Paint, lower + Ahead * 0.07f, 0.17f);
        // The foot stands at the lattice's top, so this height brings the tip 0.2 above the box.
        Topmast(top - Ahead * 0.12f, box.Size.Y - height + 0.2f, box.Foot);

        Vector3 Joint(int leg, int bay)
        {
            // The legs lean inwards, from 0.6 of the box size off the middle at the foot to 0.28
            // at the top. The feet thus stand a little outside the box.
            float rise = bay / (float)bays, spread = 0.6f - 0.32f * rise;
            // Legs 0 to 3 go round the corners in order, and the remainder wraps leg 4 back to 0,
            // so the last face closes.
            var corner = new Vector2(leg % 4 is 0 or 1 ? 1 : -1, leg % 4 is 1 or 2 ? 1 : -1) * spread;
            return box.Foot + new Vector3(corner.X * box.Size.X, rise * height, corner.Y * box.Size.Z);
        }
    }

    void PlatedTower(Prism box)
    {
        var body = box with { Size = box.Size with { Y = box.Size.Y * 0.66f } };
        Mesh.Block(Paint.Wall, body, Paint.Deck);
        foreach (float rise in (float[])[0.34f, 0.68f])
        {
            var plan = body.Plan(body.Foot.Y + body.Size.Y * rise);
            // Corners 2 and 3 bound the front wall. The plan is taken afresh at each height,
            // because the walls may lean.
            var front = (plan[2] + plan[3]) / 2;
            Platform(front + Ahead * 0.1f, new Vector2(0.36f, 0.42f));
            if (rise < 0.5f)
                Radars.Bar(Mesh, Paint, front + Ahead * 0.2f, 0.19f);
            else
                Radars.Dome(Mesh, Paint, front + Ahead * 0.17f, 0.1f);
            SideGear(plan, rise < 0.5f ? 0.11f : 0.07f);
        }

        Platform(body.Top, body.TopSize + new Vector2(0.22f, 0.34f));
        Radars.Plate(Mesh, Paint, body.Top + Ahead * 0.12f, 0.3f);
        // The pole stands 0.12 abaft the roof, clear of the radar, and its halyards come down at
        // the foot of the after wall.
        Topmast(body.Top - Ahead * (body.TopSize.Y / 2 + 0.12f), box.Size.Y - body.Size.Y + 0.35f, body.Foot - Ahead * body.Size.Z / 2);
    }

    void ClosedMast(Prism box, bool hasDome)
    {
        var body = box with { Size = box.Size with { Y = box.Size.Y * 0.78f } };
        Mesh.Block(Paint.Wall, body, Paint.Deck);
        foreach (int wall in (int[])[0, 2, 4, 6])
        {
            foreach (float rise in (float[])[0.5f, 0.8f])
            {
                // The width is capped at 0.42 and at 66% of the wall at this very height: a wall
                // 0.5 long gets a panel of 0.33, so panels shrink with a narrowing mast.
                float y = body.Foot.Y + body.Size.Y * rise, width = MathF.Min(0.42f, body.WallLength(wall, y) * 0.66f);
                // This frame must end with each pass, or the next wall's frame would be set inside
                // it.
                using var frame = Mesh.In(body.WallFrame(wall, 0.5f, y));
                Mesh.Box(Paint.Light, -Up * width / 2, new Vector3(width, width, 0.03f));
                Mesh.Panel(Paint.Plain.Shade(0.55f), Ahead * 0.022f, width - 0.04f, width - 0.04f);
            }
        }

        SideGear(body.Plan(body.Foot.Y + body.Size.Y * 0.22f), 0.1f);
        float radius = MathF.Max(0.16f, MathF.Min(body.TopSize.X, body.TopSize.Y) * 0.62f), rest = box.Size.Y - body.Size.Y;
        if (hasDome)
        {
            // The centre lies 0.7 radii above the roof, so the ball sinks in by 0.3 radii and
            // shows no gap.
            Mesh.Ball(Paint.Light.Shade(1.3f), body.Top + Up * radius * 0.7f, radius, 16);
            // The foot is 0.25 below the roof, behind the mast, so the tip comes 0.45 above the
            // box.
            Topmast(body.Top - new Vector3(0, 0.25f, body.TopSize.Y / 2 + 0.06f), rest + 0.7f, body.Foot - Ahead * body.Size.Z / 2);
            var front = body.Plan(body.Foot.Y + body.Size.Y * 0.26f)[2] with { X = body.Foot.X };
            Platform(front + Ahead * 0.1f, new Vector2(0.3f, 0.34f));
            Radars.Bar(Mesh, Paint, front + Ahead * 0.18f, 0.16f);
            return;
        }

        // Without a dome, a turning block takes the place of the topmast. It fills 60% of the
        // remaining height, and the fixed pole below starts exactly where it ends.
        Mesh.Turning("Radar", body.Top, Up, 80, 80,
            part => part.Block(Paint.Light,
                new Prism(Vector3.Zero, new Vector3(2.2f * radius, rest * 0.6f, 1.4f * radius), 0.07f, 0.07f, 0.02f, 0.04f)));
        Mesh.Lathe(Paint.Plain, body.Top, Up, 8, new(rest * 0.6f, 0.07f), new(rest, 0.05f), new(rest + 0.06f, 0.018f),
            new(rest + 0.5f, 0.008f));
    }

    /// <summary>A shelf with a small dome on each side of a mast.</summary>
    void SideGear(Vector3[] plan, float radius)
    {
        foreach (var (wall, side) in ((int, int)[])[(Prism.StarboardWall, 1), (Prism.PortWall, -1)])
        {
            // The shelf spans from 0.4 radii inside the wall to 2 radii outside, so it stays
            // joined to a sloping wall. The dome stands 1.1 radii out and clears the wall by a
            // tenth of its radius.
            var shelf = (plan[wall] + plan[wall + 1]) / 2 + Starboard * side * radius * 0.8f;
            Mesh.Box(Paint.Light, shelf - Up * 0.03f, new Vector3(radius * 2.4f, 0.03f, radius * 2));
            Radars.Dome(Mesh, Paint, shelf + Starboard * side * radius * 0.3f, radius);
        }
    }

    void Platform(Vector3 middle, Vector2 size)
    {
        // The given middle is the walking surface; the plate hangs 0.03 below it, so callers can
        // put radars straight on that point.
        var plate = new Prism(middle - Up * 0.03f, new Vector3(size.X, 0.03f, size.Y), Cut: 0.06f);
        Mesh.Block(Paint.Light, plate, Paint.Deck);
        Mesh.Railing(plate.Plan(plate.Roof, -0.01f), 0.1f);
    }

    /// <summary>A pole with two yards, their halyards, the flag and the masthead light.</summary>
    void Topmast(Vector3 foot, float height, Vector3 halyardFoot)
    {
        // Starts 0.1 lower to root the pole in what carries it; the added length keeps the tip at
        // foot + height.
        Mesh.Post(Paint.Metal, foot - Up * 0.1f, height + 0.1f, 0.04f, 0.012f, 6);
        foreach (var (rise, half) in ((float, float)[])[(0.22f, 0.56f), (0.6f, 0.32f)])
        {
            var middle = foot + Up * height * rise;
            Mesh.Rod(Paint.Plain, middle - Starboard * half, middle + Starboard * half, 0.017f);
            using var yardDetail = Mesh.Detail();
            foreach (int side in (int[])[1, -1])
            {
                var end = middle + Starboard * side * half;
                Mesh.Rod(Paint.Plain, end - Up * 0.05f, end + Up * 0.17f, 0.009f);
                Mesh.Rod(Paint.Plain, Vector3.Lerp(middle, end, 0.6f), middle - Up * half * 0.3f, 0.008f);
                Mesh.Post(Paint.Light, Vector3.Lerp(middle, end, 0.55f), 0.07f, 0.028f, sides: 6);
                // Only the lower yard, at 0.22 of the height, carries halyards.
                if (rise < 0.5f)
                    Mesh.Rod(Paint.Dark, Vector3.Lerp(middle, end, 0.85f), halyardFoot + Starboard * side * 0.25f, 0.004f);
            }
        }

        using var detail = Mesh.Detail();
        Mesh.Ball(Finish.WarmLamp, foot + Up * height, 0.02f, 6);
        // The flag hangs at 0.56 of the height, just under the upper yard at 0.6.
        Flags.Ensign(Mesh, Paint, foot + new Vector3(0, height * 0.56f, -0.03f), 0.3f);
    }
}
