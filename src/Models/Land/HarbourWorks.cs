/*
 * Builds the drawn harbour in its own space: the quay's edge lies on z = 0, water towards +z, land
 * towards -z and heights from the map's zero. Build runs the private part methods one after the
 * other; they add to one shared mesh builder and draw from one shared random sequence, so their
 * order shapes the result. The terrain supplies the depth to which the quay and breakwaters reach
 * and the ground under the houses. Walls and Mound need no instance and give the collision boxes
 * and rubble shape from the same measures as the drawn breakwaters.
 */
namespace Zeph.Models.Land;

/// <summary>
/// Builds a harbour around the middle of its quay's edge, facing +z: quay, cranes, sheds, the town, breakwaters and lights.
/// </summary>
sealed class HarbourWorks(Terrain terrain, Harbour harbour)
{
    const float Level = Harbour.QuayHeight, QuayWidth = 9, WallWidth = 1.5f, WallHeight = 0.8f, LighthouseHeight = 5.2f, MastHeight = 5;

    /// <summary>The starboard breakwater from the shore to its head; the other is its mirror image.</summary>
    static readonly Vector2[] _Breakwater = [new(47, 20), new(44, 56), new(19, 70)];

    /// <summary>The lamp of the larger lighthouse, and the masts that light the quay.</summary>
    public static readonly Vector3 LighthouseLamp = new(19, WallHeight + 0.86f * LighthouseHeight, 70);
    /// <summary>
    /// MastHeight counts from zero height, not from the quay, so a mast is 5 - Level long.
    /// </summary>
    public static readonly Vector3[] Floodlights = [new(-19, MastHeight, -5), new(-1, MastHeight, -5), new(18, MastHeight, -5)];

    /// <summary>The searchlights that sweep the sky at night.</summary>
    public static readonly Vector3[] Searchlights = [new(-22.5f, Level + 0.75f, -7.5f), new(22.5f, Level + 0.75f, -2.6f)];

    static readonly Finish _Concrete = Buildings.Concrete;
    static readonly Finish _Rubble = new(new Vector3(0.1f, 0.095f, 0.085f), Surface.Stone);
    static readonly Finish _Asphalt = new(new Vector3(0.09f, 0.09f, 0.092f), Surface.Deck);

    static readonly Vector3[] _CargoPaints = [new(0.26f, 0.05f, 0.03f), new(0.03f, 0.1f, 0.22f), new(0.05f, 0.14f, 0.08f),
        new(0.36f, 0.2f, 0.04f), new(0.3f)];

    readonly MeshBuilder _Mesh = new();
    /// <summary>
    /// The seed is the harbour's x without its fraction, so a place always gets the same harbour.
    /// The field can't be readonly, as it is passed on by ref and must advance there.
    /// </summary>
    SeededRandom _Random = new((long)harbour.Place.X);

    static Vector3 Up => Vector3.UnitY;

    /// <summary>The boxes with which ships collide, in the harbour's own space: a place with its heading, and a size.</summary>
    public static IEnumerable<(MapPlace Middle, Vector2 Size)> Walls()
    {
        // The box reaches from the edge at z = 0 back to z = -9.
        yield return (new MapPlace(new Vector2(0, -QuayWidth / 2)), new Vector2(2 * Harbour.QuayHalfLength, QuayWidth));
        foreach (var side in (Vector2[])[new(1, 1), new(-1, 1)])
        {
            for (int i = 0; i + 1 < _Breakwater.Length; i++)
            {
                Vector2 from = _Breakwater[i] * side, to = _Breakwater[i + 1] * side;
                // The box is wider than the wall (3.3 against 1.5) and 1.5 longer at each end, so
                // that neighbours overlap at the bend and leave no gap. The first piece, 36.1 long
                // from (47, 20) to (44, 56), gets a box 39.1 long around (45.5, 38).
                yield return (new MapPlace((from + to) / 2, (to - from).AtHeight(0).Heading()),
                    new Vector2(2.2f * WallWidth, Vector2.Distance(from, to) + 3));
            }
        }
    }

    /// <summary>The rubble on which a breakwater of this length stands, below every keel.</summary>
    public static Prism Mound(float length, float depth)
    {
        // The mound starts 1 below the sea bed and ends at y = -2.6. Its foot is 9 longer than the
        // breakwater, which makes up for the lean of 4.5 at both ends.
        const float TopWidth = 4, FootWidth = 13, Top = -2.6f, Lean = (FootWidth - TopWidth) / 2;
        return new Prism(-Up * (depth + 1), new(FootWidth, depth + 1 + Top, length + FootWidth - TopWidth), Lean, Lean, Lean, Cut: 1.5f);
    }

    /// <summary>
    /// A second call on the same instance would continue the random sequence and add to the same
    /// builder. A new random draw in one part changes every part built after it.
    /// </summary>
    public Geometry Build()
    {
        Quay();
        // A turn of 0 points the jib straight out to sea, with its tip at z = -1.4 + 3.3 = 1.9. At
        // 70 degrees the tip is still just above the quay, at about z = -0.3.
        foreach (float x in (float[])[-14, -5, 12])
            Crane(new Vector3(x, Level, -1.4f), _Random.Range(-70f, 70f));
        foreach (float x in (float[])[-17, -8.5f, 0])
            Shed(new Vector3(x, Level, -6.6f));
        Containers(new Vector3(7, Level, -7.6f));
        // Two by two: i = 3 stands at x = 21.7, z = -9.7. The feet are sunk by 0.1 to leave no gap
        // below.
        for (int i = 0; i < 4; i++)
            Tank(new Vector3(18.6f + i % 2 * 3.1f, Level - 0.1f, -6.4f - i / 2 * 3.3f));
        foreach (var lamp in Floodlights)
        {
            _Mesh.Rod(Finish.Steel, lamp.WithY(Level), lamp, 0.045f);
            _Mesh.Box(Finish.WarmLamp, lamp, new(0.5f, 0.1f, 0.3f));
        }

        foreach (var lamp in Searchlights)
            _Mesh.Post(Finish.Steel, lamp.WithY(Level), 0.7f, 0.36f);

        Town();
        _Mesh.BothSides(Breakwater);
        // LighthouseLamp repeats this head's coordinates as plain numbers, so whoever moves the
        // breakwater's last point must change both.
        Buildings.Lighthouse(_Mesh, _Breakwater[^1].AtHeight(WallHeight), LighthouseHeight, Finish.Red, Finish.WarmLamp);
        Buildings.Lighthouse(_Mesh, (_Breakwater[^1] * new Vector2(-1, 1)).AtHeight(WallHeight), 2.4f,
            new Finish(new Vector3(0.02f, 0.2f, 0.07f)), Finish.GreenLamp);
        return _Mesh.Build();
    }

    void Quay()
    {
        float half = Harbour.QuayHalfLength, depth = terrain.Map.Depth;
        _Mesh.Block(_Concrete, new Prism(new(0, -depth, -QuayWidth / 2), new(2 * half, depth + Level, QuayWidth), Cut: 0.3f),
            _Concrete.Shade(0.7f).As(Surface.Deck));
        _Mesh.Box(_Asphalt, new(-3, Level - 0.1f, -9.8f), new(2 * half - 10, 0.12f, 1.6f));
        // Holds until the method ends, so the lines, fenders, bollards and lamps below all count
        // as detail.
        using var detail = _Mesh.Detail();
        _Mesh.Line(Finish.Yellow, new(0.4f - half, Level, -0.3f), new(half - 0.4f, Level, -0.3f), 0.07f);
        // The crane rails lie 0.6 to either side of z = -1.4, where the cranes stand; Crane
        // spreads its legs by the same 0.6.
        foreach (float z in (float[])[-0.8f, -2])
            _Mesh.Line(Finish.Steel, new(1 - half, Level, z), new(half - 1, Level, z), 0.05f);
        for (float x = 1.5f - half; x < half; x += 1.5f)
        {
            _Mesh.Box(Finish.Rubber, new(x, 0.05f, 0.05f), new(0.22f, 0.46f, 0.14f));
            _Mesh.Post(Finish.Steel, new(x + 0.7f, Level, -0.14f), 0.12f, 0.04f, 0.06f, 6);
        }

        for (float x = 3 - half; x < half; x += 6)
            Lamp(new Vector3(x, Level, -3.8f));
    }

    void Lamp(Vector3 foot)
    {
        _Mesh.Rod(Finish.Steel, foot, foot + Up * 1.5f, 0.022f);
        _Mesh.Box(Finish.WarmLamp, foot + Up * 1.5f, new(0.16f, 0.04f, 0.08f));
    }

    void Crane(Vector3 foot, float turn)
    {
        var paint = new Finish(new Vector3(0.33f, 0.17f, 0.015f), Surface.Plates);
        foreach (var leg in Vectors.SquareCorners)
            _Mesh.Tube(paint, foot + (leg * 0.6f).AtHeight(0), foot + (leg * 0.3f).AtHeight(1.7f), 0.09f, sides: 4);
        _Mesh.Box(paint, foot + Up * 1.6f, new(0.9f, 0.2f, 0.9f));
        // From here on everything turns with the crane. The legs and their platform came before,
        // so they stay square to the quay.
        using var slewed = _Mesh.At(foot + Up * 1.8f, yaw: turn);
        _Mesh.Block(Finish.White.Shade(0.7f).As(Surface.Plates), new Prism(new(0, 0, -0.25f), new(0.8f, 0.7f, 1.4f), Cut: 0.06f));
        _Mesh.Panel(Finish.Glass, new(0, 0.44f, 0.46f), 0.6f, 0.24f);
        Vector3 apex = new(0, 2.1f, -0.3f), tip = new(0, 3.5f, 3.3f);
        _Mesh.BothSides(() =>
        {
            Vector3 root = new(0.26f, 0.3f, 0.45f), upper = new(0, 0.75f, 0.2f);
            _Mesh.Rod(paint, root, tip, 0.045f);
            _Mesh.Rod(paint, upper, tip, 0.04f);
            _Mesh.Rod(paint, new(0.3f, 0.7f, -0.8f), apex, 0.04f);
            _Mesh.Rod(paint, new(0.3f, 0.7f, 0.2f), apex, 0.04f);
            // Bars zigzag between the lower and the upper chord: the first runs from the root to a
            // tenth along the upper one, the next from there to two tenths along the lower. Both
            // chords meet at the tip, so nine bars are enough.
            for (int i = 0; i < 9; i++)
                _Mesh.Rod(paint, Vector3.Lerp(i % 2 == 0 ? root : upper, tip, i / 10f),
                    Vector3.Lerp(i % 2 == 0 ? upper : root, tip, (i + 1) / 10f), 0.022f);
        });
        _Mesh.Rod(Finish.Steel, apex, tip, 0.014f);
        _Mesh.Rod(Finish.Steel, tip, tip - Up * 2.2f, 0.012f);
        _Mesh.Ball(Finish.Red, tip - Up * 2.25f, 0.08f, 6);
    }

    void Shed(Vector3 foot)
    {
        using var frame = _Mesh.At(foot);
        var size = new Vector3(7, 1.25f, 3.2f);
        Buildings.Gabled(_Mesh, new Finish(new Vector3(0.2f, 0.22f, 0.23f), Surface.Plates),
            new Finish(new Vector3(0.08f, 0.11f, 0.14f), Surface.Planks), size, 0.55f);
        for (int i = -1; i <= 1; i++)
        {
            // Doors and windows sit 0.02 in front of the wall, or they would flicker against it.
            _Mesh.Panel(i == 0 ? Finish.Soot : new Finish(new Vector3(0.04f, 0.1f, 0.18f), Surface.Slats),
                new(i * 2.2f, 0.42f, size.Z / 2 + 0.02f), 1.2f, 0.84f);
            _Mesh.Panel(Finish.Glass, new(i * 2.2f, 1.04f, size.Z / 2 + 0.02f), 1.7f, 0.14f);
        }
    }

    void Containers(Vector3 corner)
    {
        // Four places along x and seven along z. A place with a zero stays empty.
        for (int i = 0; i < 28; i++)
        {
            int stacked = _Random.Range(0, 4);
            for (int level = 0; level < stacked; level++)
                _Mesh.Box(new Finish(_Random.Pick(_CargoPaints) * 0.65f, Surface.Plates),
                    corner + new Vector3(i % 4 * 2.05f, level * 0.38f, i / 4 * 0.46f), new(1.75f, 0.37f, 0.36f));
        }
    }

    void Tank(Vector3 foot)
    {
        var paint = Finish.White.Shade(0.8f).As(Surface.Plates);
        // Each profile point is a height and a radius: a cylinder 1.6 high, then a flat cone whose
        // rim juts out by 0.03.
        _Mesh.Lathe(paint, foot, Up, 20, new(0, 1.25f), new(1.6f, 1.25f));
        _Mesh.Lathe(paint.As(Surface.Plain), foot, Up, 20, new(1.6f, 1.28f), new(1.8f, 0));
    }

    /// <summary>Rows of houses behind the sheds that thin out up the hill, and a bell tower.</summary>
    void Town()
    {
        for (float z = -12; z > -32; z -= 2.9f)
        {
            for (float x = -26; x < 26; x += _Random.Range(2.3f, 3.3f))
            {
                var place = new Vector2(x, z + _Random.Range(-0.3f, 0.3f));
                float ground = GroundAt(place), slope = MathF.Abs(GroundAt(place - Vector2.UnitY) - ground);
                // Keeps houses off the beach, off steep ground and, in the first row only, away
                // from the tanks. Chance comes last, so a rejected place draws no number for it,
                // and changed terrain alters all later draws.
                if (ground > 0.4f && slope < 0.7f && !(x > 15 && z > -13) && _Random.Chance(z > -Harbour.TownDepth ? 0.88f : 0.4f))
                {
                    using var frame = _Mesh.At(place.AtHeight(ground), yaw: _Random.Range(-7f, 7f) + (_Random.Chance(0.25f) ? 90 : 0));
                    Buildings.House(_Mesh, ref _Random, terrain.Map.Buildings);
                }
            }
        }

        // Unlike the houses, the tower takes its foot from the quay's level and not from the
        // ground.
        var tower = new Prism(new(2, Level - 0.1f, -16.4f), new(0.85f, 3.3f, 0.85f), Cut: 0.03f);
        _Mesh.Block(new Finish(terrain.Map.Buildings.Walls[0], Surface.Masonry), tower);
        _Mesh.Facets(Finish.Soot, tower.Plan(3.1f, 0.01f), tower.Plan(3.45f, 0.01f));
        _Mesh.Lathe(new Finish(new Vector3(0.1f, 0.22f, 0.18f)), tower.Top, Up, 4, new(0, 0.7f), new(1.3f, 0));
    }

    /// <summary>
    /// Draws the starboard side only; Build mirrors it.
    /// </summary>
    void Breakwater()
    {
        float depth = terrain.Map.Depth;
        for (int i = 0; i + 1 < _Breakwater.Length; i++)
        {
            var along = (_Breakwater[i + 1] - _Breakwater[i]).AtHeight(0);
            float length = along.Length();
            using var frame = _Mesh.At(_Breakwater[i].AtHeight(0) + along / 2, yaw: along.Heading());
            // Pieces overlap by 0.35 at their ends. The second is 0.01 lower, so the two tops
            // don't flicker where they cross.
            _Mesh.Block(_Concrete, new Prism(-Up * depth, new(WallWidth, depth + WallHeight - i * 0.01f, length + 0.7f)));
            _Mesh.Block(_Rubble, Mound(length, depth));
            _Mesh.Box(_Concrete, new(WallWidth * 0.36f, WallHeight - 0.05f, 0), new(WallWidth * 0.22f, 0.3f, length));
            for (float z = -length / 2; z < length / 2; z += 0.22f)
            {
                var rock = new Finish(new Vector3(0.15f, 0.14f, 0.13f) * _Random.Range(0.7f, 1.3f), Surface.Stone);
                float outward = _Random.NextFloat(), side = _Random.Chance(0.7f) ? 1 : -0.8f;
                // The further out a rock lies, the deeper: from 0.9 out at y = -0.05 to 1.7 out at
                // y = -0.45. Seven in ten lie on +x, the side away from the basin; the others are
                // a little closer to the wall.
                var foot = new Vector3(side * (WallWidth * 0.6f + outward * 0.8f), -0.05f - 0.4f * outward, z);
                Plants.Lump(_Mesh, ref _Random, rock, foot, _Random.Range(0.28f, 0.5f), 0.75f);
            }
        }

        // The round head covers the wall's end and stands 0.02 above it, for the same reason as
        // the step between the pieces.
        _Mesh.Post(_Concrete, _Breakwater[^1].AtHeight(-depth), depth + WallHeight + 0.02f, 1.7f, sides: 20);
    }

    /// <summary>
    /// Takes a place in the harbour's space, as the mesh uses, and moves it onto the map, where the
    /// terrain is measured.
    /// </summary>
    float GroundAt(Vector2 seen) => terrain.HeightAt(harbour.Quay.Moved(seen).Place);
}
