/*
 * Describes the landmarks of a map and builds their geometry. The Landmark record holds form,
 * place and size, and derives from them the box for collisions and the cylinder that blocks the
 * view. LandmarkWorks makes the mesh: Build opens a frame scaled by the size and calls the method
 * of the form, which adds its parts to the shared mesh builder. Nested frames from At last until
 * their using scope ends, so their order and extent decide where parts land. Builder and random
 * numbers keep their state, so an instance serves for one Build.
 */
namespace Zeph.Models.Land;

/// <summary>
/// A new form needs its own case in LandmarkWorks.Build, or its mesh stays empty. In Body and Bulk
/// it falls to the default: no collision box and a cylinder of size zero.
/// </summary>
public enum LandmarkForm { Lantern, Windmill, WindTurbine, Castle, StaveChurch, RadarStation, RangeTower, Wreck, Jetty }

/// <summary>Something by which players recognise a map. Size 1 is its natural size.</summary>
public sealed record Landmark(LandmarkForm Form, Vector2 Place, float Heading = 0, float Size = 1)
{
    public MapPlace Site => new(Place, Heading);

    /// <summary>The box with which ships collide; null for landmarks on land.</summary>
    public (Vector3 Middle, Vector3 Size)? Body => Form switch
    {
        LandmarkForm.Wreck => (new Vector3(0, 0, 0.5f) * Size, new Vector3(2.6f, 4, 13) * Size),
        LandmarkForm.Jetty => (new Vector3(0, -1, 5) * Size, new Vector3(1.6f, 3.6f, 10) * Size),
        _ => null,
    };

    /// <summary>The upright cylinder that blocks the view.</summary>
    public (float Radius, float Height) Bulk => Form switch
    {
        LandmarkForm.Lantern => (2.7f * Size, 10.5f * Size),
        LandmarkForm.Castle => (6.5f * Size, 4 * Size),
        LandmarkForm.StaveChurch => (2 * Size, 4 * Size),
        LandmarkForm.RadarStation => (4 * Size, 3 * Size),
        LandmarkForm.RangeTower => (1.5f * Size, 6 * Size),
        LandmarkForm.Windmill => (0.8f * Size, 3 * Size),
        _ => default,
    };
}

/// <summary>Builds landmarks around their place at the water's or the ground's level, facing +z.</summary>
/// <param name="depth">Metres of water under the place.</param>
sealed class LandmarkWorks(Landmark landmark, float depth, BuildingStyle style)
{
    const float LanternFoot = 1.2f, LanternHeight = 9.5f;

    /// <summary>
    /// Where LandObjects puts the beams, for size 1: 1.2 + 0.86 * 9.5 = 9.37 above the foot of the
    /// landmark.
    /// </summary>
    public static readonly Vector3 LanternLamp = new(0, LanternFoot + 0.86f * LanternHeight, 0);

    static readonly Finish _Stone = new(new Vector3(0.27f, 0.25f, 0.21f), Surface.Masonry);
    static readonly Finish _Tar = new(new Vector3(0.035f, 0.028f, 0.022f), Surface.Slats);
    static readonly Finish _Rust = new(new Vector3(0.16f, 0.07f, 0.035f), Surface.Plates);

    readonly MeshBuilder _Mesh = new();
    /// <summary>
    /// Seeded with the whole metres of the place's X, so a landmark looks the same each time it is
    /// built. It cannot be readonly, since it is passed by ref and advances with each draw.
    /// </summary>
    SeededRandom _Random = new((long)landmark.Place.X);

    static Vector3 Up => Vector3.UnitY;

    public Geometry Build()
    {
        // The methods below measure in natural size and this frame scales them. Real metres, such
        // as the depth, must therefore be divided by the size before use.
        using (_Mesh.At(Vector3.Zero, scale: landmark.Size))
        {
            switch (landmark.Form)
            {
                case LandmarkForm.Lantern: Lantern(); break;
                case LandmarkForm.Windmill: Windmill(); break;
                case LandmarkForm.WindTurbine: WindTurbine(); break;
                case LandmarkForm.Castle: Castle(); break;
                case LandmarkForm.StaveChurch: StaveChurch(); break;
                case LandmarkForm.RadarStation: RadarStation(); break;
                case LandmarkForm.RangeTower: RangeTower(); break;
                case LandmarkForm.Wreck: Wreck(); break;
                case LandmarkForm.Jetty: Jetty(); break;
            }
        }

        return _Mesh.Build();
    }

    /// <summary>A great lighthouse on a terrace, with its keepers' house and steps down to the landing.</summary>
    void Lantern()
    {
        // The terrace begins 3 below the water's level and ends at 0.5. The step on it rises by
        // 0.7 to 1.2, which is LanternFoot, where the tower stands.
        _Mesh.Block(_Stone, new Prism(-Up * 3, new(5.4f, 3.5f, 5.4f), 0.5f, 0.5f, 0.5f, 1.4f), _Stone.Shade(0.8f));
        _Mesh.Block(_Stone.Shade(1.2f), new Prism(Up * 0.5f, new(3, 0.7f, 3), 0.1f, 0.1f, 0.1f, 0.8f));
        Buildings.Lighthouse(_Mesh, Up * LanternFoot, LanternHeight, Finish.Red, Finish.WarmLamp);
        using (_Mesh.At(new(1.6f, 0.5f, -1.5f), yaw: 40))
            Buildings.House(_Mesh, ref _Random, style with { MostStoreys = 1 });
        using var detail = _Mesh.Detail();
        // The steps start at the terrace's edge, 5.4 / 2 = 2.7 from the middle, and go down to
        // -2.46 at 5.82 out, so they still reach the water when it is lower than the terrace.
        for (int i = 0; i < 14; i++)
            _Mesh.Box(_Stone, new(0, 0.4f - i * 0.22f, 2.7f + i * 0.24f), new(0.9f, 0.22f, 0.26f));
        _Mesh.Railing(new Prism(Vector3.Zero, new(4.3f, 1, 4.3f), Cut: 1.1f).Plan(0.5f), 0.16f);
    }

    void Windmill()
    {
        // Heights of the profile count from 1 below the ground, so the last one, 3, is at 2, where
        // the roof begins. The roof is wider there, 0.72 against 0.62, and overhangs the wall.
        _Mesh.Lathe(Finish.White.Shade(1.05f), -Up, Up, 16, new(0, 0.85f), new(1, 0.8f), new(3, 0.62f));
        _Mesh.Lathe(new Finish(style.Roof, Surface.Slats), Up * 2, Up, 16, new(0, 0.72f), new(0.75f, 0));
        _Mesh.Panel(Finish.Soot, new(0, 0.35f, 0.8f), 0.3f, 0.6f);
        _Mesh.Rod(Buildings.Timber, new(0, 2.1f, 0.3f), new(0, 2.15f, 1), 0.05f);
        // The sails are drawn around the origin of the turning part, which is the hub, and not
        // around the foot of the mill.
        _Mesh.Turning("Sails", new(0, 2.15f, 0.95f), Vector3.UnitZ, 34, 34, sails =>
        {
            for (int i = 0; i < 6; i++)
            {
                using var turned = sails.At(Vector3.Zero, roll: i * 60);
                sails.Rod(Buildings.Timber, Vector3.Zero, Up * 1.9f, 0.025f);
                sails.Sheet(Finish.White, new(0.03f, 0.5f, 0), new(0.03f, 1.85f, 0), new(0.5f, 0.62f, 0.05f));
            }
        });
    }

    void WindTurbine()
    {
        const float Hub = 12;
        var paint = Finish.White.Shade(1.1f);
        // The pile goes one unit into the sea bed. At depth 10 and size 2 it is 10 / 2 + 1 = 6
        // units long, which the outer frame scales to 12 metres.
        float foot = depth / landmark.Size + 1;
        _Mesh.Tube(Finish.Yellow, -Up * foot, Up * 1.3f, 0.5f, sides: 12);
        _Mesh.Tube(paint, Up * 1.3f, Up * Hub, 0.36f, 0.2f, 14);
        _Mesh.Block(paint, new Prism(new(0, Hub - 0.2f, -0.3f), new(0.55f, 0.55f, 1.7f), Cut: 0.1f));
        _Mesh.Turning("Rotor", new(0, Hub + 0.08f, 0.75f), Vector3.UnitZ, 55, 55, rotor =>
        {
            rotor.Ball(paint, Vector3.Zero, 0.26f, 10);
            for (int i = 0; i < 3; i++)
            {
                using var turned = rotor.At(Vector3.Zero, roll: i * 120);
                // A blade is 7.2 long and the hub is at 12.08, so the tips stay 4.88 above the
                // water at size 1.
                Vector3 root = Up * 0.2f, belly = new(0.24f, 1.5f, -0.1f), tip = Up * 7.2f;
                rotor.Sheet(paint, root - Vector3.UnitX * 0.1f, root + Vector3.UnitX * 0.1f, belly, tip + Vector3.UnitX * 0.04f,
                    tip - Vector3.UnitX * 0.04f);
            }
        });
    }

    /// <summary>A broken ring of walls and towers round a keep.</summary>
    void Castle()
    {
        const int Corners = 6;
        const float Radius = 6;
        for (int i = 0; i < Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Corners);
            var (nextSin, nextCos) = MathF.SinCos((i + 1) * MathF.Tau / Corners);
            Vector3 corner = new Vector3(sin, 0, cos) * Radius, next = new Vector3(nextSin, 0, nextCos) * Radius;
            // Tower 2 is the broken one and draws no random number, so choosing another tower
            // changes the heights of those between.
            float height = i == 2 ? 1.7f : _Random.Range(2.6f, 3.8f);
            _Mesh.Post(_Stone, corner - Up * 3, 3 + height, 0.95f, 0.85f, 12);
            Crenels(corner + Up * height, 0.85f, 10);
            // The frame stands in the middle of the side and is turned so that its x axis runs
            // along the wall. In a hexagon a side is as long as the radius, here 6.
            using var wall = _Mesh.At((corner + next) / 2, yaw: (next - corner).Heading() + 90);
            float length = Vector3.Distance(corner, next);
            // Side 1 is the breach and has no wall. Walls are sunk 3 into the ground to cover
            // slopes and end at 1.9, or at 1.1 on the broken side 2.
            if (i != 1)
                _Mesh.Box(_Stone, -Up * 3, new(length, 3 + (i == 2 ? 1.1f : 1.9f), 0.5f));
            if (i is 1 or 2)
                continue;
            // Leaves the ends free for the towers: with a length of 6, x runs from -1.8 to 1.8,
            // which gives seven merlons standing on the wall's top at 1.9.
            for (float x = -length / 2 + 1.2f; x < length / 2 - 1; x += 0.6f)
                _Mesh.Box(_Stone, new(x, 1.9f, -0.12f), new(0.32f, 0.28f, 0.24f));
        }

        var keep = new Prism(new(0.8f, -3, -0.8f), new(3.2f, 8.2f, 3.2f), 0.12f, 0.12f, 0.12f, 0.2f);
        _Mesh.Block(_Stone.Shade(1.1f), keep, _Stone.Shade(0.6f));
        foreach (var turret in Vectors.SquareCorners)
            _Mesh.Post(_Stone, keep.Top + (turret * 1.35f).AtHeight(-1.4f), 2.1f, 0.42f, sides: 10);
        // The remainder picks one of four sides and the quotient one of three columns, at -0.8, 0
        // and 0.8. The frame is at ground level, so 3.6 is a height above the ground.
        for (int i = 0; i < 12; i++)
        {
            using var side = _Mesh.At(keep.Top.WithY(0), yaw: i % 4 * 90);
            _Mesh.Panel(Finish.Soot, new(i / 4 * 0.8f - 0.8f, 3.6f, 1.56f), 0.16f, 0.5f);
        }

        void Crenels(Vector3 top, float radius, int count)
        {
            for (int i = 0; i < count; i++)
            {
                using var turned = _Mesh.At(top, yaw: i * 360f / count);
                _Mesh.Box(_Stone, new(0, -0.02f, radius - 0.1f), new(0.26f, 0.3f, 0.2f));
            }
        }
    }

    /// <summary>A dark wooden church of many roofs.</summary>
    void StaveChurch()
    {
        (float Foot, float Width, float Length, float Wall, float Gable)[] tiers =
        [
            (0, 2.6f, 3.6f, 0.55f, 0.75f), (0.95f, 1.7f, 2.7f, 0.6f, 0.8f),
            (1.95f, 1, 1.9f, 0.5f, 0.95f), (3.1f, 0.55f, 0.55f, 0.6f, 0.4f),
        ];
        // Each tier begins below the ridge of the one before, so no gap shows: the first ends at
        // 0.55 + 0.75 = 1.3 and the second starts at 0.95. The quarter turn lays the length along
        // z, towards the door.
        foreach (var (foot, width, length, wall, gable) in tiers)
        {
            using var tier = _Mesh.At(Up * foot, yaw: 90);
            Buildings.Gabled(_Mesh, Buildings.Timber.Shade(0.7f), _Tar, new(length, wall, width), gable);
        }

        _Mesh.Lathe(_Tar, Up * 4, Up, 4, new(0, 0.42f), new(1.5f, 0));
        _Mesh.Rod(Finish.Steel, Up * 5.4f, Up * 6, 0.02f);
        _Mesh.Panel(Finish.WarmLamp.Shade(0.2f), new(0, 0.3f, 1.82f), 0.34f, 0.55f);
    }

    void RadarStation()
    {
        // The base ends at -4 + 4.2 = 0.2, the level on which the posts, the hut and the mast
        // stand.
        _Mesh.Block(Buildings.Concrete, new Prism(-Up * 4, new(8, 4.2f, 5), Cut: 0.4f));
        foreach (var (place, radius) in (ReadOnlySpan<(Vector2, float)>)[(new(-2, -0.4f), 1.5f), (new(1.2f, 0.6f), 1.15f),
            (new(3.1f, -1), 0.8f)])
        {
            _Mesh.Post(Finish.White.Shade(0.8f).As(Surface.Plates), place.AtHeight(0.2f), 0.7f, radius * 0.72f, sides: 16);
            // The dome's centre rises with its radius, so its underside dips into the post. At
            // radius 1.5 it reaches down to 0.5, while the post ends at 0.9.
            _Mesh.Ball(Finish.White.Shade(1.2f).As(Surface.Tiles), place.AtHeight(0.8f + radius * 0.8f), radius, 18);
        }

        using (_Mesh.At(new(-0.2f, 0.2f, 1.6f)))
            Buildings.Gabled(_Mesh, new Finish(style.Walls[0], style.Surface), _Tar, new(2.4f, 0.6f, 1), 0.35f);
        var mast = new Vector3(3.3f, 0.2f, 1.6f);
        // Eight sections, with y from 0 to 5.25, each thinner than the last. The remainder is 0 or
        // 0.75, so red and white alternate, and the lamp sits just above the end at 6.
        for (float y = 0; y < 6; y += 0.75f)
            _Mesh.Post(y % 1.5f < 0.1f ? Finish.Red : Finish.White, mast + Up * y, 0.75f, 0.11f - y * 0.012f, sides: 5);
        _Mesh.Ball(Finish.RedLamp.Flashing, mast + Up * 6.05f, 0.12f, 6);
    }

    /// <summary>A chequered tower from which the fall of shot is watched.</summary>
    void RangeTower()
    {
        const float Platform = 5.2f;
        _Mesh.Block(Buildings.Concrete, new Prism(-Up * 3, new(3, 3.3f, 3), Cut: 0.3f));
        for (int side = 0; side < 4; side++)
        {
            using var turned = _Mesh.At(Vector3.Zero, yaw: side * 90);
            _Mesh.Tube(Finish.White, new(1.1f, 0, 1.1f), new(0.7f, Platform, 0.7f), 0.09f, sides: 5);
            // The braces zigzag: the sign flips with each one, so it starts near the side where
            // the last ended. They move inwards by 0.12 a step to follow the leaning legs, and end
            // at 5.1, just under the platform.
            for (int i = 0; i < 3; i++)
                _Mesh.Rod(Finish.Steel, new((i % 2 == 0 ? 1 : -1) * (1.05f - i * 0.12f), i * 1.7f, 1 - i * 0.12f),
                    new((i % 2 == 0 ? -1 : 1) * (0.95f - i * 0.12f), 1.7f + i * 1.7f, 0.9f - i * 0.12f), 0.035f);
            // Four columns by three rows. A panel is red where column and row are both even or
            // both odd: 0 and 5 are red, 1 and 4 are white.
            for (int i = 0; i < 12; i++)
                _Mesh.Box(i % 4 % 2 == i / 4 % 2 ? Finish.Red : Finish.White, new(i % 4 * 0.5f - 0.75f, 2.4f + i / 4 * 0.5f, 0.98f),
                    new(0.5f, 0.5f, 0.04f));
        }

        // The negative insets make the cabin wider towards its roof, unlike the keep of the
        // castle, which narrows.
        _Mesh.Block(Finish.White, new Prism(Up * Platform, new(2.2f, 1.1f, 2.2f), -0.2f, -0.2f, -0.2f, 0.3f), Finish.Red);
        for (int side = 0; side < 4; side++)
        {
            using var turned = _Mesh.At(Vector3.Zero, yaw: side * 90);
            _Mesh.Panel(Finish.Glass, new(0, Platform + 0.65f, 1.25f), 1.7f, 0.45f);
        }

        _Mesh.Rod(Finish.Steel, Up * (Platform + 1.1f), Up * (Platform + 3), 0.03f);
        _Mesh.Sheet(Finish.Red, Up * (Platform + 2.9f), new(0, Platform + 2.6f, -0.9f), Up * (Platform + 2.3f));
    }

    /// <summary>A freighter that broke its back on the reef, long ago.</summary>
    void Wreck()
    {
        // Both halves begin at their broken end and point ahead, so headings of 6 and 170 lay them
        // almost back to back. Different pitch and roll make the break visible.
        using (_Mesh.At(new(0.2f, -1, 0.6f), yaw: 6, pitch: -6, roll: 16))
        {
            Hull(length: 6.8f, blunt: 0.05f);
            _Mesh.Box(_Rust.Shade(0.4f), new(0, 1.72f, 2), new(1.2f, 0.2f, 1.7f));
            _Mesh.Rod(_Rust, new(0, 1.7f, 3.4f), new(0.1f, 4.4f, 3.3f), 0.07f);
            _Mesh.Rod(_Rust, new(0, 2.4f, 3.4f), new(0.3f, 3.6f, 0.9f), 0.05f);
            _Mesh.Rod(_Rust, new(0.1f, 4.3f, 3.3f), new(0, 2.1f, 6.5f), 0.02f);
        }

        using (_Mesh.At(new(-0.3f, -1.3f, -0.6f), yaw: 170, pitch: -5, roll: 12))
        {
            Hull(length: 5.4f, blunt: 0.55f);
            var house = new Prism(new(0, 1.6f, 3.2f), new(1.6f, 1.2f, 1.6f), 0.05f, 0.1f, Cut: 0.1f);
            _Mesh.Block(Finish.White.Shade(0.45f).As(Surface.Plates), house);
            _Mesh.Facets(Finish.Soot, house.Plan(2.4f, 0.01f), house.Plan(2.6f, 0.01f));
            _Mesh.Post(_Rust, house.Top, 0.9f, 0.3f, sides: 12);
        }
    }

    /// <summary>One half of a ship, broken off at the origin and pointing ahead.</summary>
    /// <param name="blunt">How wide its end is, as a share of the beam.</param>
    void Hull(float length, float blunt)
    {
        const int Sections = 12, Points = 11;
        const float HalfBeam = 1.05f, Deck = 1.6f;
        var rows = new Vector3[Sections][];
        for (int i = 0; i < Sections; i++)
        {
            // The cube keeps the hull wide until near its end: halfway along, with blunt 0.05, it
            // still has 88 percent of its beam. The sheer lifts the deck by up to 0.45 at the end.
            float along = i / (Sections - 1f), half = HalfBeam * float.Lerp(1, blunt, along * along * along), sheer = 0.45f * along * along;
            rows[i] = new Vector3[Points];
            for (int j = 0; j < Points; j++)
            {
                // The points go round a half circle, from the deck's edge at +x under the keel to
                // the edge at -x.
                var (sin, cos) = MathF.SinCos(j * MathF.PI / (Points - 1));
                // The power below 1 fills out the flanks, as 0.5 becomes 0.73. A negative base
                // would give NaN, so the power is taken of the absolute value and the sign is put
                // back.
                float side = MathF.CopySign(MathF.Pow(MathF.Abs(cos), 0.45f), cos);
                // The end is raked: at the last section the deck is 0.5 further ahead than the
                // keel. At the first section z is 0 for all points, which keeps the break flat.
                rows[i][j] = new Vector3(side * half, (Deck + sheer) * (1 - MathF.Pow(MathF.Abs(sin), 0.6f)),
                    along * (length + 0.5f * (1 - sin)));
            }
        }

        _Mesh.Loft(_Rust, rows, closed: false);
        // The loft is open at the top, so the deck is closed here with one quad between the outer
        // points of neighbouring sections.
        for (int i = 0; i + 1 < Sections; i++)
            _Mesh.Face(_Rust.Shade(0.55f), Up, rows[i][0], rows[i + 1][0], rows[i + 1][^1], rows[i][^1]);
        _Mesh.Face(Finish.Soot, -Vector3.UnitZ, rows[0]);
    }

    void Jetty()
    {
        // The box in Landmark.Body also spans 0 to 10 along z, so a change of the length has to be
        // made there too.
        const float Length = 10;
        _Mesh.Box(Buildings.Timber, new(0, 0.42f, Length / 2), new(1.2f, 0.1f, Length));
        // Eight pairs of piles, from 0.5 to 8.9. They reach 3 units below the bed, with the depth
        // divided by the size as the frame scales it again, and stand out above the planks, which
        // end at 0.52.
        for (float z = 0.5f; z < Length; z += 1.2f)
            _Mesh.BothSides(() => _Mesh.Rod(Buildings.Timber.Shade(0.6f), new(0.55f, -depth / landmark.Size - 3, z), new(0.55f, 0.75f, z),
                0.07f));
        using (_Mesh.At(new(0.2f, 0.52f, Length - 1.5f)))
            Buildings.Build(Prop.DryingRack, _Mesh, ref _Random, style);
    }
}
