/*
 * Turns the layout's house bodies into finished superstructure. Build gives each house a block and
 * trim, then picks windows, wings, doors or radar faces by its kind; towers and pagodas come
 * afterwards through Tower. Ledge and Windows are the shared pieces, fed by outlines that
 * Prism.Plan returns for a height and an outward reach. Details on a wall are drawn in that wall's
 * own frame, where Ahead points away from the wall.
 */
namespace Zeph.Models.Ships;

/// <summary>Deckhouses, hangars, bridges and the towers on them.</summary>
sealed class Houses(Shipyard yard) : ShipSection(yard)
{
    /// <summary>
    /// Wall numbers go round the body; the forward set leaves out 5 to 7, the walls that an after
    /// tower has its windows on.
    /// </summary>
    static readonly int[] _ForwardWalls = [0, 1, 2, 3, 4], _AllWalls = [0, 1, 2, 3, 4, 5, 6, 7];

    Finish Roofing => Paint.Deck.Shade(1.35f);

    public override void Build()
    {
        foreach (var (kind, body) in Layout.Structures.Where(part => part.IsHouse))
        {
            Mesh.Block(Paint.Wall, body, Roofing);
            Trim(body, hasRailing: kind is not (BlockKind.CitadelHigh or BlockKind.Wheelhouse or BlockKind.SideHouse));
            if (kind is BlockKind.Bridge or BlockKind.Wheelhouse or BlockKind.CitadelHigh or BlockKind.Cabin or BlockKind.IslandTop)
                Bridge(body, hasWings: kind == BlockKind.Bridge, kind == BlockKind.IslandTop ? _AllWalls : _ForwardWalls);
            else if (kind == BlockKind.Island)
                Island(body);
            else if (kind == BlockKind.AftTower)
                Windows(body, body.Roof - 0.24f, 0.09f, [5, 6, 7]);
            else if (kind == BlockKind.Hangar)
                HangarDoor(body);
            // Stands apart from the chain above because a body can get both bridge windows and
            // radar faces.
            if (kind == BlockKind.CitadelHigh || (kind == BlockKind.Bridge && IsStealthy && body.Size.Y > 0.95f))
                RadarFaces(body);
        }

        foreach (var tower in BodiesOf(BlockKind.Tower))
            Tower(tower, Math.Max(1, (int)(tower.Size.Y / 0.55f)));
        foreach (var pagoda in BodiesOf(BlockKind.Pagoda))
            Tower(pagoda, 4);
    }

    /// <summary>A ledge at every storey, and a railing around the roof.</summary>
    void Trim(Prism body, bool hasRailing)
    {
        using var detail = Mesh.Detail();
        // Ledges mark the joints between storeys, so a single storey gets none, and a stealthy
        // ship counts as one storey whatever its height.
        int storeys = IsStealthy ? 1 : Math.Max(1, Maths.RoundToInt(body.Size.Y / StructurePlanner.Storey));
        for (int storey = 1; storey < storeys; storey++)
            Ledge(body, body.Foot.Y + body.Size.Y * storey / storeys, 0.016f, 0.02f, Paint.Metal);
        Mesh.Facets(Paint.Dark, body.Plan(body.Foot.Y, 0.005f), body.Plan(body.Foot.Y + 0.04f, 0.005f));
        if (hasRailing)
            Mesh.Railing(body.Plan(body.Roof, -0.035f));
    }

    /// <summary>
    /// The ledge's top lies at y and its thickness goes down from there. Without a floor finish the
    /// top takes the finish of the rim.
    /// </summary>
    void Ledge(Prism body, float y, float reach, float thickness, Finish finish, Finish? floor = null)
    {
        Vector3[] low = body.Plan(y - thickness, reach), high = body.Plan(y, reach);
        Mesh.Facets(finish, low, high);
        Mesh.Face(floor ?? finish, Up, high);
        Mesh.Face(finish, -Up, low);
    }

    void Bridge(Prism body, bool hasWings, int[] walls)
    {
        float y = body.Roof - 0.2f;
        Windows(body, y, 0.14f, walls);
        Ledge(body, body.Roof - 0.04f, 0.045f, 0.035f, Paint.Light);
        if (!hasWings)
            return;
        var corner = body.Plan(y - 0.22f)[1];
        // The wings reach for the ship's side within limits: a half width of 1.5 and a corner at
        // 1.2 give 0.3.
        float reach = Math.Clamp(Outline.HalfWidthAtDeck(corner.Z) - corner.X, 0.16f, 0.42f);
        foreach (int side in (int[])[1, -1])
        {
            // The extra 0.1 of width goes inward, so the wing starts 0.1 inside the house and ends
            // exactly one reach out from the corner.
            var wing = new Prism(new Vector3(side * (corner.X + reach / 2 - 0.05f), corner.Y, corner.Z - 0.24f),
                new(reach + 0.1f, 0.15f, 0.42f), Cut: 0.05f);
            Mesh.Block(Paint.Wall, wing, Roofing.Shade(0.6f));
            using var detail = Mesh.Detail();
            var end = wing.Foot + Starboard * side * (reach / 2 + 0.04f);
            Mesh.Rod(Paint.Metal, end - Starboard * side * 0.03f, new Vector3(side * corner.X, corner.Y - reach * 0.7f, end.Z), 0.016f);
            // Positive X is starboard, hence green there and red to port.
            Mesh.Box(side > 0 ? Finish.GreenLamp : Finish.RedLamp, end + new Vector3(0, 0.06f, 0.1f), new Vector3(0.045f, 0.035f, 0.05f));
            Mesh.Post(Paint.Dark, wing.Top + Starboard * side * reach * 0.25f, 0.09f, 0.018f, 0.035f, 6);
        }
    }

    /// <summary>A row of panes in a dark band; on the side walls it covers only the forward part.</summary>
    void Windows(Prism body, float y, float height, int[] walls)
    {
        foreach (int wall in walls)
        {
            float length = body.WallLength(wall, y);
            float used = wall is Prism.StarboardWall or Prism.PortWall ? MathF.Min(length, 0.95f) : length;
            // The starboard wall runs from aft to forward and the port wall the other way. On a
            // wall 2 long the band is 0.95, so its middle lies at 0.7625 to starboard and 0.2375
            // to port.
            float middle = wall == Prism.StarboardWall ? 1 - used / length / 2 : used / length / 2;
            using var frame = Mesh.In(body.WallFrame(wall, middle, y));
            Mesh.Panel(Finish.Glass, Ahead * 0.008f, used, height);
            using var detail = Mesh.Detail();
            // A band of 0.95 gives 6 panes and 7 bars; taking a bar's width off the span keeps the
            // end bars inside the band.
            int panes = Math.Max(1, Maths.RoundToInt(used / 0.17f));
            for (int bar = 0; bar <= panes; bar++)
                Mesh.Panel(Paint.Plain, new Vector3((bar / (float)panes - 0.5f) * (used - 0.026f), 0, 0.015f), 0.026f, height);
        }
    }

    void Island(Prism body)
    {
        Bridge(body, hasWings: false, _ForwardWalls);
        // The gallery hangs between two rows of windows, the bridge's above it and another 0.2
        // below it.
        float gallery = body.Roof - 0.42f;
        Ledge(body, gallery, 0.13f, 0.035f, Paint.Light, Roofing);
        Mesh.Railing(body.Plan(gallery, 0.12f));
        Windows(body, gallery - 0.2f, 0.11f, _ForwardWalls);
        using var detail = Mesh.Detail();
        foreach (int wall in (int[])[Prism.StarboardWall, Prism.PortWall])
        {
            using var frame = Mesh.In(body.WallFrame(wall, 0.5f, gallery - 0.4f));
            // Seen from outside, the frame's X axis runs to the left, so X is negated to keep the
            // number from reading backwards.
            Mesh.Number(Finish.White, Shape.Pennant, 0.46f, Ahead, point => new Vector3(-point.X, point.Y, 0.022f));
        }
    }

    void HangarDoor(Prism body)
    {
        // The width is taken at roof height, so the door also fits a wall that narrows upwards.
        float width = body.WallLength(Prism.BackWall, body.Roof) * 0.72f, height = body.Size.Y * 0.72f;
        using var frame = Mesh.In(body.WallFrame(Prism.BackWall, 0.5f, body.Foot.Y));
        Mesh.Box(Paint.Light, Vector3.Zero, new Vector3(width + 0.08f, height + 0.04f, 0.05f));
        Mesh.Box(Paint.Slats, Vector3.Zero, new Vector3(width, height, 0.07f));
        using var detail = Mesh.Detail();
        Mesh.Box(Finish.Glass, new Vector3(width * 0.3f, height + 0.09f, 0), new Vector3(width * 0.3f, 0.08f, 0.07f));
        Mesh.Box(Finish.WarmLamp, new Vector3(-width * 0.2f, height + 0.08f, 0), new Vector3(0.1f, 0.02f, 0.08f));
    }

    /// <summary>The flat faces of a fixed radar, under the bridge windows.</summary>
    void RadarFaces(Prism body)
    {
        // Leaves 0.34 under the roof for the windows: a body 1.2 high has its radar centred about
        // 0.48 above its foot.
        float y = body.Foot.Y + (body.Size.Y - 0.34f) * 0.56f;
        // The side walls run in opposite directions, so 0.2 and 0.8 are matching places, both
        // towards the stern.
        foreach (var (wall, along) in ((int, float)[])[(1, 0.5f), (3, 0.5f), (Prism.StarboardWall, 0.2f), (Prism.PortWall, 0.8f)])
        {
            float radius = MathF.Min(0.28f, body.WallLength(wall, y) * 0.48f);
            using var frame = Mesh.In(body.WallFrame(wall, along, y));
            Mesh.Tube(Paint.Light, Vector3.Zero, Ahead * 0.035f, radius, radius * 0.92f);
            Mesh.Disc(Paint.Plain.Shade(0.62f), Ahead * 0.042f, Ahead, radius * 0.82f);
        }
    }

    /// <summary>A tower of galleries under a gun director with its range finder.</summary>
    void Tower(Prism body, int galleries)
    {
        Mesh.Block(Paint.Wall, body, Roofing);
        for (int i = 0; i < galleries; i++)
        {
            // Galleries get narrower upwards: four of them reach out 0.15, 0.125, 0.1 and 0.075.
            float y = body.Foot.Y + (body.Size.Y - 0.1f) * (i + 0.45f) / galleries, reach = 0.15f - 0.025f * i;
            Ledge(body, y, reach, 0.04f, Paint.Light, Roofing);
            Mesh.Railing(body.Plan(y, reach - 0.01f), 0.12f);
            // The 0.45 share keeps the windows within their own storey when the galleries are
            // close together.
            Windows(body, y + MathF.Min(0.24f, body.Size.Y / galleries * 0.45f), 0.09f, _ForwardWalls);
        }

        Ledge(body, body.Roof - 0.03f, 0.06f, 0.035f, Paint.Light);
        // When something else occupies the top, the tower ends here without director or dish.
        if (Layout.IsBlocked(body.Top, new Vector2(0.25f)))
            return;
        Mesh.Post(Paint.Wall, body.Top, 0.12f, 0.2f, sides: 12);
        Mesh.Turning(ModelView.Director, body.Top + Up * 0.12f, Up, idleSpeed: 0, fullSpeed: 0, director =>
        {
            director.Block(Paint.Wall, new Prism(Vector3.Zero, new Vector3(0.46f, 0.24f, 0.5f), 0.12f, 0.03f, 0.03f, 0.08f));
            // Each arm is 0.55 of the top's width, so the range finder sticks out a little on both
            // sides.
            Vector3 finder = new(0, 0.13f, -0.08f), arm = Starboard * body.TopSize.X * 0.55f;
            director.Tube(Paint.Plain, finder - arm, finder + arm, 0.05f);
        });
        // 0.36 is the 0.12 of the post plus the 0.24 of the director, so the dish stands on the
        // director's roof.
        Radars.Dish(Mesh, Paint, body.Top + Up * 0.36f, 0.3f);
    }
}
