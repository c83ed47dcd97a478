/*
 * Covers the finished structures and the open deck with small fittings, their kinds, sizes and
 * spots drawn from Yard.Roll. Build goes from large to small: radomes, magazine hatches, then
 * walls and roofs house by house, and the deck last. What stands on a floor asks Yard.Claim for
 * its place and is left out when it gets none, so the counts are tries, not results. Wall fittings
 * ask Layout.IsBlocked instead and are drawn in the coordinates of their wall.
 */
namespace Zeph.Models.Ships;

/// <summary>The many small things on walls, roofs and decks, which convey a ship's size better than any texture.</summary>
sealed class Clutter(Shipyard yard) : ShipSection(yard)
{
    public override void Build()
    {
        var houses = Layout.Structures.Where(part => part.IsHouse).Select(part => part.Body).ToList();
        Domes(houses);
        // Stays open until Build returns, so all but the domes is drawn within it.
        using var detail = Mesh.Detail();
        if (Layout.FlightDeck is null && Shape.Style != ShipStyle.Hovercraft)
            CellFields();
        foreach (var house in houses)
        {
            // The back wall of a hangar stays bare, as fittings would sit on its door.
            bool hasHangarDoor = BodiesOf(BlockKind.Hangar).Contains(house);
            for (int wall = 0; wall < Prism.Walls; wall++)
            {
                if (wall != Prism.BackWall || !hasHangarDoor)
                    DressWall(house, wall);
            }

            // A roof of 1.5 by 2 m gets 27 tries, or 15 on a stealthy ship; a tiny roof rounds
            // down to none.
            int things = (int)(house.TopSize.X * house.TopSize.Y * (IsStealthy ? 5 : 9));
            for (int i = 0; i < things; i++)
                Scatter(house.Top.X + Yard.Roll(-0.5f, 0.5f) * house.TopSize.X, house.Top.Z + Yard.Roll(-0.5f, 0.5f) * house.TopSize.Y);
        }

        int onDeck = Layout.FlightDeck is null ? (int)(Shape.Length * Shape.Beam * (IsStealthy ? 0.8f : 1.8f)) : 0;
        for (int i = 0; i < onDeck; i++)
            Scatter(Yard.Roll(-0.45f, 0.45f) * Shape.Beam, Along(Yard.Roll(-0.47f, 0.4f)));
    }

    /// <summary>Pairs of radomes on the highest roofs that have room for them.</summary>
    void Domes(List<Prism> houses)
    {
        // Counts single domes, not pairs. It can end at -1 when both sides succeed with one left
        // to place, so the loop tests for more than zero.
        int wanted = Shape.Length switch { > 19 => 6, > 12 => 4, _ => 2 };
        foreach (var house in houses.OrderByDescending(house => house.Roof))
        {
            // Sets the dome 0.07 m inside the roof's edge: a roof 1.2 m wide gives a radius of
            // 0.138 m and an x of 0.392 m.
            float radius = Math.Clamp(house.TopSize.X * 0.115f, 0.1f, 0.2f), x = house.TopSize.X / 2 - radius - 0.07f;
            for (float z = house.Top.Z - house.TopSize.Y / 2; z < house.Top.Z + house.TopSize.Y / 2 && wanted > 0; z += 0.12f)
            {
                int before = wanted;
                foreach (int side in (int[])[1, -1])
                {
                    // The exact comparison works because FloorAt passes on the house's own Roof
                    // value; a higher house or a spot off the roof gives another. It comes first,
                    // so that no place is claimed in vain.
                    if (Layout.FloorAt(house.Top.X + side * x, z) != house.Roof
                        || Yard.Claim(house.Top.X + side * x, z, new(radius)) is not { } foot)
                        continue;
                    Radars.Dome(Mesh, Paint, foot, radius);
                    wanted--;
                }

                // One dome is enough to finish a house, which therefore carries a pair at most;
                // the rest go to the next lower roof.
                if (wanted < before)
                    break;
            }
        }
    }

    /// <summary>Flush hatches of magazines where the centre line has a long empty stretch.</summary>
    void CellFields()
    {
        const float Pitch = 0.17f;
        int fields = 0;
        // Searches from the fore part aft in steps of 0.1 m. After a find, z also drops by
        // Along(0.3f), which keeps the two fields apart.
        for (float z = Along(0.3f); z > Along(-0.44f) && fields < 2; z -= 0.1f)
        {
            if (Yard.Claim(0, z, new Vector2(0.44f)) is not { } middle)
                continue;
            fields++;
            // Sunk by 0.04 m, the 0.1 m base shows 0.06 m, which is the height at which the 4 by 4
            // hatches are set.
            Mesh.Block(Paint.Plain, new Prism(middle - Up * 0.04f, new Vector3(0.8f, 0.1f, 0.8f), Cut: 0.04f), Paint.Dark);
            for (int i = 0; i < 16; i++)
                Mesh.Box(Paint.Light, middle + new Vector3((i % 4 - 1.5f) * Pitch, 0.06f, (i / 4 - 1.5f) * Pitch),
                    new Vector3(0.135f, 0.018f, 0.135f));
            z -= Along(0.3f);
        }
    }

    void DressWall(Prism house, int wall)
    {
        float length = house.WallLength(wall, house.Foot.Y), margin = 0.2f;
        // The first row needs 0.4 m of wall, each further one 0.22 m more below the roof. A wall
        // of 1.2 m gets two rows, and a house of a single storey still gets one.
        for (float y = house.Foot.Y; y + 0.4f < house.Roof - (y > house.Foot.Y ? 0.22f : 0); y += StructurePlanner.Storey)
        {
            // The long walls of a carrier's island bear its number.
            if (y > house.Foot.Y && house.Foot.X != 0 && length > 2)
                return;
            for (float along = margin + Yard.Roll(0, 0.1f); along < length - margin; along += Yard.Roll(0.3f, IsStealthy ? 0.8f : 0.46f))
            {
                var frame = house.WallFrame(wall, along / length, y);
                // A point 0.15 m up and 0.1 m out from the wall, in ship coordinates. If another
                // structure fills it, the fitting would be buried there and is skipped.
                var before = Vector3.Transform(new Vector3(0, 0.15f, 0.1f), frame);
                if (Layout.IsBlocked(before, new Vector2(0.04f)))
                    continue;
                using var onWall = Mesh.In(frame);
                // Doors and lockers need a floor in front of them. The hull's width is tested as
                // well because DeckAt ignores x and reports a deck even over open water.
                if (Layout.FloorAt(before.X, before.Z) > y - 0.1f && MathF.Abs(before.X) < Outline.HalfWidthAtDeck(before.Z))
                    OnLowWall(Yard.Roll());
                else
                    OnHighWall(Yard.Roll());
            }
        }
    }

    /// <summary>
    /// The gaps between the rising limits are the weights: 0.26 for a door, 0.16 for a locker. The
    /// last branch rolls anew, since a choice of 0.78 or more would never reach the slats or
    /// windows of OnHighWall.
    /// </summary>
    void OnLowWall(float choice)
    {
        if (choice < 0.26f)
        {
            Mesh.Box(Paint.Light, Up * 0.04f, new Vector3(0.15f, 0.29f, 0.024f));
            Mesh.Panel(Paint.Plain.Shade(0.6f), new Vector3(0, 0.185f, 0.019f), 0.11f, 0.25f);
            Mesh.Disc(Finish.Glass, new Vector3(0, 0.25f, 0.026f), Ahead, 0.02f, 6);
        }
        else if (choice < 0.42f)
            Mesh.Box(Paint.Plain.Shade(0.85f), Vector3.Zero, new Vector3(Yard.Roll(0.12f, 0.26f), Yard.Roll(0.13f, 0.24f), 0.17f));
        else if (choice < 0.52f)
            Mesh.Box(Finish.Red, Up * 0.13f, new Vector3(0.08f, 0.1f, 0.08f));
        else if (choice < 0.62f)
            Mesh.Lathe(Finish.Orange, Up * 0.22f, Ahead, 10, new(0, 0.06f), new(0.025f, 0.048f), new(0, 0.032f));
        else if (choice < 0.78f)
        {
            foreach (float y in (float[])[0.1f, 0.21f])
                Mesh.Tube(Finish.White, new Vector3(-0.1f, y, 0.06f), new Vector3(0.1f, y, 0.06f), 0.048f);
            Mesh.Box(Paint.Dark, Ahead * 0.05f, new Vector3(0.03f, 0.27f, 0.125f));
        }
        else
            OnHighWall(Yard.Roll());
    }

    /// <summary>
    /// Stealthy ships get only slats and thin flat plates; the windows, ladders and pipes below are
    /// for the others.
    /// </summary>
    void OnHighWall(float choice)
    {
        if (choice < 0.32f)
            Mesh.Box(Paint.Slats.Shade(0.75f), Up * 0.13f, new Vector3(Yard.Roll(0.16f, 0.27f), 0.17f, 0.04f));
        else if (IsStealthy)
            Mesh.Box(Paint.Plain.Shade(Yard.Roll(0.8f, 1.15f)), Up * 0.08f,
                new Vector3(Yard.Roll(0.14f, 0.28f), Yard.Roll(0.14f, 0.28f), 0.016f));
        else if (choice < 0.72f)
        {
            foreach (float x in (float[])[-0.075f, 0.075f])
            {
                Mesh.Disc(Paint.Light, new Vector3(x, 0.25f, 0.008f), Ahead, 0.04f);
                Mesh.Disc(Finish.Glass, new Vector3(x, 0.25f, 0.015f), Ahead, 0.028f);
            }
        }
        else
        {
            foreach (float x in (float[])[-0.035f, 0.035f])
                Mesh.Rod(Paint.Metal, new Vector3(x, 0, 0.025f), new Vector3(x, 0.42f, 0.025f), 0.009f);
            // From 0.72 to 0.88 the two rods get six rungs and form a ladder; above that they stay
            // bare pipes.
            if (choice < 0.88f)
            {
                for (int rung = 1; rung < 7; rung++)
                    Mesh.Panel(Paint.Metal, new Vector3(0, rung * 0.06f, 0.025f), 0.07f, 0.012f);
            }
        }
    }

    void Scatter(float x, float z)
    {
        if (Yard.Claim(x, z, new Vector2(0.13f)) is not { } place)
            return;
        // Whip aerials stand only on places more than 0.8 m above the deck, and hose reels only on
        // lower ones. A choice that does not suit the height falls through: below 0.25 to a hatch,
        // from 0.64 to 0.74 to a plain box.
        bool isHigh = place.Y > Layout.DeckAt(z) + 0.8f;
        var finish = Paint.Plain.Shade(Yard.Roll(0.7f, 1.15f));
        float choice = Yard.Roll();
        place.Y -= 0.01f;
        if (choice < 0.25f && isHigh)
        {
            Mesh.Post(finish, place, 0.09f, 0.022f, sides: 5);
            // The aerial leans away from the centre line, by 0.06 m for each metre that it stands
            // from it.
            Mesh.Rod(Paint.Light, place, place + new Vector3(x * 0.06f, Yard.Roll(0.55f, 0.95f), 0), 0.006f);
        }
        else if (choice < 0.42f)
        {
            Mesh.Box(Paint.Dark, place, new Vector3(0.19f, 0.035f, 0.23f));
            Mesh.Box(finish, place, new Vector3(0.16f, 0.05f, 0.2f));
        }
        else if (choice < 0.64f)
            Mesh.Lathe(finish, place, Up, 8, new(0, 0.028f), new(0.08f, 0.028f), new(0.08f, 0.06f), new(0.115f, 0.05f), new(0.125f, 0));
        else if (choice < 0.74f && !isHigh)
        {
            Mesh.Tube(Finish.Rubber, place + new Vector3(-0.06f, 0.075f, 0), place + new Vector3(0.06f, 0.075f, 0), 0.045f);
            foreach (float side in (float[])[-0.07f, 0.06f])
                Mesh.Tube(finish, place + new Vector3(side, 0.075f, 0), place + new Vector3(side + 0.01f, 0.075f, 0), 0.072f);
        }
        else
            Mesh.Box(choice < 0.86f ? finish : finish.As(Surface.Slats), place,
                new Vector3(Yard.Roll(0.1f, 0.22f), Yard.Roll(0.07f, 0.15f), Yard.Roll(0.1f, 0.25f)));
    }
}
