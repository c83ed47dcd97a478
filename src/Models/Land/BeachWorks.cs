/*
 * Collects a landing zone's whole camp in one mesh, in the zone's own space with the sea towards
 * +z. Build first lays a concrete pad with slipway, markings and sandbags for each point, then
 * sets the beacons, tower, mast, bunker, tents and stores around them. The helpers add to the
 * shared mesh and some draw from the shared random sequence, so changing the order of calls
 * changes the look of what follows. Frames opened on the mesh must be closed before the next part
 * is placed, which the using declarations do.
 */
namespace Zeph.Models.Land;

/// <summary>Builds the hards, emplacements and small camp of a landing zone, around its middle and facing +z.</summary>
sealed class BeachWorks(LandingZone zone)
{
    const float Level = LandingZone.Level, PadTop = Level + 0.03f, PadHalfWidth = 2.35f, PadBack = -3.6f;

    static readonly Finish _Concrete = new(new Vector3(0.17f, 0.165f, 0.15f), Surface.Masonry);
    static readonly Finish _Sandbag = new(new Vector3(0.2f, 0.16f, 0.095f));
    static readonly Finish _Canvas = new(new Vector3(0.075f, 0.085f, 0.045f));

    readonly MeshBuilder _Mesh = new();
    /// <summary>
    /// The seed is the whole part of the zone's x: 12.3 and 12.9 both give 12, and so the same
    /// variations.
    /// </summary>
    SeededRandom _Random = new((long)zone.Place.X);

    static Vector3 Up => Vector3.UnitY;

    public Geometry Build()
    {
        for (int point = 0; point < LandingZone.Points; point++)
            Emplacement(point);
        _Mesh.BothSides(() => Beacon(new Vector3(9.2f, LandingZone.HeightAt(6), 6)));
        Watchtower(new Vector3(-9.2f, Level, -1.5f));
        Mast(new Vector3(9.2f, Level, -2.5f));
        Bunker(new Vector3(-5.6f, Level, -6.2f));
        foreach (float x in (float[])[-1.9f, 0.2f, 2.3f])
            Tent(new Vector3(x, Level, -6.3f));
        Stores(new Vector3(4.6f, Level, -6.9f));
        return _Mesh.Build();
    }

    void Emplacement(int point)
    {
        float middle = LandingZone.PointOffset(point), length = LandingZone.BeachTop - PadBack;
        // The slab starts 0.6 under the ground and is 0.63 high, which puts its upper face exactly
        // at PadTop, where the markings lie.
        var slab = new Prism(new(middle, Level - 0.6f, PadBack + length / 2), new(2 * PadHalfWidth, 0.63f, length), Cut: 0.3f);
        _Mesh.Block(_Concrete, slab, _Concrete.Shade(0.75f).As(Surface.Deck));
        Slipway(middle);
        for (int track = 0; track < LandingZone.TracksAPoint; track++)
        {
            float x = LandingZone.TrackOffset(point, track);
            using var detail = _Mesh.Detail();
            SetDownMark(new Vector3(x, PadTop, LandingZone.SetDown));
            // The two dashed lines run 0.6 to either side of the track's middle, and so 1.2 apart.
            foreach (float side in (float[])[x - 0.6f, x + 0.6f])
                _Mesh.Line(Finish.Yellow, new(side, PadTop, -0.6f), new(side, PadTop, LandingZone.BeachTop - 0.2f), 0.06f, dash: 0.4f);
        }

        Sandbags(new Vector3(middle - 0.45f, PadTop, 2.9f), new Vector3(middle + 0.45f, PadTop, 2.9f));
        // These walls stand beside the slab, 0.15 beyond its edge, so they start from the ground
        // and not from PadTop.
        foreach (float x in (float[])[middle - PadHalfWidth - 0.15f, middle + PadHalfWidth + 0.15f])
            Sandbags(new Vector3(x, Level, -0.6f), new Vector3(x, Level, 3));
    }

    /// <summary>
    /// The ramp on which vehicles climb the beach. Its foot is buried in the sand, since it would show through the shallows.
    /// </summary>
    void Slipway(float middle)
    {
        // The upper ramp ends 0.04 above the sand at z = 8.1; the lower one goes on from that same
        // point and dives to 0.25 below the sand at 9.2.
        const float Proud = 0.04f, Buried = 0.25f, Foot = 8.1f, End = 9.2f;
        Vector3 top = new(middle, PadTop, LandingZone.BeachTop), foot = new(middle, LandingZone.HeightAt(Foot) + Proud, Foot);
        Ramp(top, foot);
        Ramp(foot, new(middle, LandingZone.HeightAt(End) - Buried, End));
    }

    /// <summary>
    /// Both ends must have the same x, as the frame is only pitched, not yawed.
    /// </summary>
    void Ramp(Vector3 top, Vector3 foot)
    {
        const float HalfWidth = 2.05f, Thickness = 0.4f, Kerb = 0.14f, Joint = 1.2f;
        var way = foot - top;
        // A way that falls 0.5 over 5 gives a pitch of about 5.7°. In the pitched frame z runs
        // down the ramp and y = 0 is its driving surface, so the slab hangs below zero and only
        // the kerbs rise above it, by 0.07.
        float length = way.Length(), slope = MathF.Atan2(-way.Y, way.Z) * Maths.ToDegrees;
        using var laid = _Mesh.At((top + foot) / 2, pitch: slope);
        _Mesh.Box(_Concrete, -Up * Thickness, new(2 * HalfWidth, Thickness, length));
        foreach (float side in (float[])[-HalfWidth, HalfWidth])
            _Mesh.Box(_Concrete.Shade(0.8f), new(side, -Thickness, 0), new(Kerb, Thickness + 0.07f, length));
        using var detail = _Mesh.Detail();
        // Joints are measured from the upper end, which gets none itself. For a length of 5 they
        // lie at -1.3, -0.1, 1.1 and 2.3 from the middle.
        for (float along = Joint - length / 2; along < length / 2; along += Joint)
            _Mesh.Line(_Concrete.Shade(0.45f), new(-HalfWidth, 0, along), new(HalfWidth, 0, along), 0.035f);
    }

    /// <summary>
    /// Paints a ring around an H: the short bar runs along x, and the two longer strokes along z.
    /// </summary>
    void SetDownMark(Vector3 middle)
    {
        var paint = Finish.White.Shade(0.8f);
        _Mesh.Circle(paint, middle, 0.85f, 0.07f);
        _Mesh.Line(paint, middle - Vector3.UnitX * 0.22f, middle + Vector3.UnitX * 0.22f, 0.1f);
        foreach (float x in (float[])[-0.27f, 0.27f])
            _Mesh.Line(paint, middle + new Vector3(x, 0, -0.4f), middle + new Vector3(x, 0, 0.4f), 0.1f);
    }

    /// <summary>A low wall: the guns must see over it.</summary>
    void Sandbags(Vector3 from, Vector3 to)
    {
        const float Bag = 0.3f, Layer = 0.085f;
        int count = Maths.RoundToInt(Vector3.Distance(from, to) / Bag);
        for (int layer = 0; layer < 3; layer++)
        {
            // Every second layer is shifted by half a bag so that the joints don't line up. A wall
            // of 0.9 has a count of 3: bags at 0.5, 1.5 and 2.5 in the lowest and top layers, but
            // only at 1 and 2 in the middle one.
            for (float along = 0.5f + layer % 2 * 0.5f; along < count; along++)
            {
                var foot = Vector3.Lerp(from, to, along / count) + Up * layer * Layer;
                using var laid = _Mesh.At(foot, yaw: (to - from).Heading() + _Random.Range(-7f, 7f));
                _Mesh.Block(_Sandbag.Shade(_Random.Range(0.75f, 1.15f)), new Prism(Vector3.Zero, new(0.22f, Layer, Bag), Cut: 0.04f));
            }
        }
    }

    /// <summary>The board that guides a coxswain to the beach, and its lamp for the night.</summary>
    void Beacon(Vector3 foot)
    {
        // The post starts 0.4 in the ground, so its 2.6 end at 2.2, just inside the lamp. The
        // white stripe is centred on the board and lies 0.01 before its face to stay visible.
        _Mesh.Post(Finish.White, foot - Up * 0.4f, 2.6f, 0.05f);
        _Mesh.Box(Finish.Orange, foot + Up * 1.2f, new(0.9f, 0.9f, 0.12f));
        _Mesh.Panel(Finish.White, foot + new Vector3(0, 1.65f, 0.07f), 0.22f, 0.9f);
        _Mesh.Ball(Finish.WarmLamp, foot + Up * 2.26f, 0.08f, 6);
    }

    void Watchtower(Vector3 foot)
    {
        const float Platform = 2;
        using var frame = _Mesh.At(foot);
        // Each quarter turn adds one leg, which leans inwards as it rises, and a zigzag of two
        // braces across one side. Four turns close the tower.
        for (int side = 0; side < 4; side++)
        {
            using var turned = _Mesh.At(Vector3.Zero, yaw: side * 90);
            _Mesh.Tube(Buildings.Timber, new(0.55f, -0.4f, 0.55f), new(0.38f, Platform + 0.7f, 0.38f), 0.04f, sides: 4);
            _Mesh.Rod(Buildings.Timber, new(-0.52f, 0.1f, 0.52f), new(0.46f, 1, 0.46f), 0.025f);
            _Mesh.Rod(Buildings.Timber, new(0.46f, 1, 0.46f), new(-0.42f, Platform, 0.42f), 0.025f);
        }

        _Mesh.Box(Buildings.Timber, Up * Platform, new(1, 0.3f, 1));
        _Mesh.Lathe(_Canvas, Up * (Platform + 0.65f), Up, 8, new(0, 0.8f), new(0.35f, 0));
    }

    void Mast(Vector3 foot)
    {
        var top = foot + Up * 4.2f;
        // Of the 4.6, 0.4 are in the ground, so the post ends at top, where the lamp sits.
        _Mesh.Post(Finish.White, foot - Up * 0.4f, 4.6f, 0.045f, 0.02f);
        _Mesh.Ball(Finish.RedLamp.Flashing, top, 0.07f, 6);
        _Mesh.Lathe(Finish.Orange, top - Up * 0.5f, Vector3.Normalize(new(-1, -0.2f, -0.4f)), 8, new(0.05f, 0.14f), new(0.95f, 0.05f));
        using var detail = _Mesh.Detail();
        foreach (var peg in (Vector3[])[new(0.7f, 0, 0.9f), new(0.7f, 0, -0.9f), new(-0.7f, 0, -1.4f)])
            _Mesh.Rod(Finish.Steel, foot + peg, top - Up, 0.01f);
    }

    void Bunker(Vector3 foot)
    {
        var walls = new Prism(foot - Up * 0.4f, new(3.4f, 1.25f, 2.2f), 0.2f, 0.1f, 0.15f, 0.35f);
        _Mesh.Block(_Concrete, walls, _Canvas);
        // The dark band between 0.5 and 0.62 above the ground is the firing slit. It follows the
        // plan of the walls 0.01 outside them, or it would vanish into their faces.
        _Mesh.Facets(Finish.Soot, walls.Plan(foot.Y + 0.5f, 0.01f), walls.Plan(foot.Y + 0.62f, 0.01f));
        _Mesh.Rod(Finish.Steel, walls.Top + Vector3.UnitX, walls.Top + new Vector3(1, 0.9f, 0), 0.015f);
        _Mesh.Post(Finish.Steel, walls.Top - Vector3.UnitX * 0.7f, 0.16f, 0.28f, 0.2f, 10);
    }

    void Tent(Vector3 foot)
    {
        var cloth = _Canvas.Shade(_Random.Range(0.85f, 1.25f));
        using var pitched = _Mesh.At(foot, yaw: _Random.Range(-6f, 6f));
        // The lower walls reach from 0.3 below the ground to 0.32 above it, where the roof cloth
        // begins.
        _Mesh.Box(cloth, -Up * 0.3f, new(1.4f, 0.62f, 2));
        _Mesh.Block(cloth, new Prism(Up * 0.32f, new(1.5f, 0.42f, 2.1f), 0.1f, 0.1f, 0.72f));
        _Mesh.Panel(Finish.Soot, new(0, 0.16f, 1.01f), 0.36f, 0.32f);
    }

    void Stores(Vector3 corner)
    {
        const float Crate = 0.42f;
        for (int i = 0; i < 12; i++)
        {
            // Integer division makes four columns and three rows of crates, whereas the drums
            // below stand in three columns and four rows. For i = 7 the crates are in column 3 of
            // row 1, the drum in column 1 of row 2.
            var foot = corner + new Vector3(i % 4 * (Crate + 0.06f), 0, i / 4 * (Crate + 0.1f));
            // The height of the stack is drawn once, when the loop starts: 0 to 2 as the highest
            // level means one to three crates.
            for (int level = _Random.Range(0, 3); level >= 0; level--)
            {
                var cover = _Random.Chance(0.4f) ? _Canvas : Buildings.Timber;
                _Mesh.Box(cover.Shade(1.2f), foot + Up * level * 0.27f, new(Crate, 0.26f, Crate));
            }

            var drum = corner + new Vector3(2.4f + i % 3 * 0.27f, 0, 0.4f + i / 3 * 0.27f);
            _Mesh.Post(_Random.Chance(0.3f) ? Finish.Red : _Canvas, drum, 0.3f, 0.11f, sides: 8);
        }
    }
}
