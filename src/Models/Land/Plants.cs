/*
 * Turns one natural prop into triangles, with a shape that depends on the random sequence. Build
 * draws leaf colour and size, opens a frame and hands over to the builder for that kind of prop.
 * Stones and corals are made of Lump, leafy crowns of Crown, and both leave the joining of their
 * vertices to Skin. The builders share one random generator by reference, so an added, removed or
 * reordered draw changes whatever is built after it from the same sequence. What is added while a
 * Detail scope is open is left out from afar, so the place where such a scope opens decides what
 * remains there.
 */
namespace Zeph.Models.Land;

/// <summary>Builds trees, bushes and stones around the frame's origin; size 1 is their natural size.</summary>
static class Plants
{
    static readonly Vector3 _DarkLeaves = new(0.022f, 0.05f, 0.012f), _LightLeaves = new(0.085f, 0.115f, 0.024f);
    /// <summary>
    /// A factor and not a colour: multiplied with the leaves it halves red, lowers green and keeps
    /// blue, which makes firs bluer than other trees.
    /// </summary>
    static readonly Vector3 _Needles = new(0.5f, 0.62f, 1);
    static readonly Finish _Bark = new(new Vector3(0.11f, 0.08f, 0.05f)), _DeadWood = new(new Vector3(0.2f, 0.18f, 0.15f));
    static readonly Finish _Kelp = new(new Vector3(0.12f, 0.11f, 0.025f));

    static readonly Vector3[] _Corals =
        [new(0.2f, 0.09f, 0.07f), new(0.22f, 0.16f, 0.08f), new(0.14f, 0.1f, 0.14f), new(0.22f, 0.2f, 0.16f)];

    /// <param name="rock">The colour of the ground's rock, for stones.</param>
    public static void Build(Prop prop, MeshBuilder mesh, ref SeededRandom random, Vector3 rock)
    {
        // The product of two draws favours the dark end: with draws of 0.5 and 0.5 the colour lies
        // only a quarter of the way to the light leaves. Colour and size are drawn before the
        // switch, even for props that use neither.
        var leaves = new Finish(Vector3.Lerp(_DarkLeaves, _LightLeaves, random.NextFloat() * random.NextFloat()), Surface.Leaves);
        // With draws from 0 to 1 this gives 0.3 to 0.84, mostly in the lower half, because the
        // largest term is again a product.
        float size = 0.3f + 0.42f * random.NextFloat() * random.NextFloat() + 0.12f * random.NextFloat();
        // The frame has to stay open until the prop is built. Stones and corals get a plain frame
        // at the origin, so that the wind does not move them.
        using var frame = prop is Prop.Boulder or Prop.Crag or Prop.Coral ? mesh.At(Vector3.Zero) : mesh.Swaying();
        switch (prop)
        {
            case Prop.Tree: Tree(mesh, ref random, size, leaves); break;
            case Prop.Fir: Fir(mesh, ref random, size, leaves with { Color = leaves.Color * _Needles }); break;
            case Prop.Palm: Palm(mesh, ref random); break;
            case Prop.Pine: Pine(mesh, ref random, size, leaves.Shade(0.8f)); break;
            // The foot lies below the ground to bring this very tall crown down to it: its middle
            // is at size * (0.6 * 5 * 0.7 - 0.6), which is 1.5 sizes up.
            case Prop.Cypress: Crown(mesh, ref random, leaves.Shade(0.55f), -Vector3.UnitY * size * 0.6f, size * 0.6f, 5f); break;
            case Prop.Bush: Crown(mesh, ref random, leaves, Vector3.Zero, size * 0.55f, 0.7f); break;
            case Prop.Snag: Snag(mesh, ref random); break;
            case Prop.Reeds: Reeds(mesh, ref random, leaves.Shade(1.3f).As(Surface.Plain)); break;
            case Prop.Kelp: Kelp(mesh, ref random); break;
            case Prop.Coral: Coral(mesh, ref random); break;
            case Prop.Crag: Crag(mesh, ref random, rock); break;
            // Takes whatever has no case above, man-made props included, so a new plant needs its
            // own case or it appears as a stone.
            default: Boulder(mesh, ref random, rock); break;
        }
    }

    /// <summary>A ragged stone of twenty triangles.</summary>
    public static void Lump(MeshBuilder mesh, ref SeededRandom random, Finish finish, Vector3 foot, float radius, float tallness)
    {
        const int Sides = 5;
        var size = new Vector3(radius, radius * tallness, radius);
        // The lowest point is a whole half-height below the middle but the foot only 0.7 of one,
        // so the stone reaches 0.3 of its half-height under its foot.
        var middle = foot + Vector3.UnitY * size.Y * 0.7f;
        float turn = random.Range(0, MathF.Tau);
        // Skin counts on this order: the top first, then five upper and five lower vertices.
        int top = Add(Vector3.UnitY * random.Range(0.8f, 1.1f), 1.15f);
        for (int i = 0; i < 2 * Sides; i++)
        {
            bool isUpper = i < Sides;
            // Lower vertices are turned by half a side, 36 degrees, and so stand between two upper
            // ones.
            var (sin, cos) = MathF.SinCos(turn + (i + (isUpper ? 0 : 0.5f)) * MathF.Tau / Sides);
            float reach = random.Range(0.72f, 1.22f) * (isUpper ? 0.76f : 1);
            // The finish darkens from 1.15 at the top to 0.35 at the bottom, which shades the
            // stone towards the ground.
            Add(new Vector3(cos * reach, (isUpper ? 0.5f : -0.3f) + random.Range(-0.12f, 0.12f), sin * reach), isUpper ? 1 : 0.62f);
        }

        Skin(mesh, top, Sides, Add(-Vector3.UnitY, 0.35f));

        // The normal leans a little upwards. Random draws stay with the callers, since a local
        // function cannot capture a ref parameter.
        int Add(Vector3 direction, float light) =>
            mesh.Add(middle + direction * size, direction + Vector3.UnitY * 0.2f, finish.Shade(light));
    }

    /// <summary>
    /// Twenty triangles around a crown of leaves. Their normals point away from its middle. From these each pixel finds the round crown
    /// inside, so that leaves and not triangles form its outline.
    /// </summary>
    static void Crown(MeshBuilder mesh, ref SeededRandom random, Finish leaves, Vector3 foot, float radius, float tallness)
    {
        // The shader uses the same values.
        const float Hull = 1.22f, Fullness = 1.15f;
        const int Sides = 5;
        var size = new Vector3(radius, radius * tallness, radius) * Hull * Fullness;
        var middle = foot + Vector3.UnitY * radius * tallness * 0.7f;
        // The squares of the two add up to 0.2 + 0.8 = 1, so the ring directions have length 1
        // like top and bottom, and the twelve form a regular icosahedron. Only its turn is random.
        float ringHeight = 1 / MathF.Sqrt(5), ringRadius = 2 / MathF.Sqrt(5);
        float turn = random.Range(0, MathF.Tau);
        int top = Add(Vector3.UnitY);
        for (int i = 0; i < 2 * Sides; i++)
        {
            bool isUpper = i < Sides;
            var (sin, cos) = MathF.SinCos(turn + (i + (isUpper ? 0 : 0.5f)) * MathF.Tau / Sides);
            Add(new Vector3(cos * ringRadius, isUpper ? ringHeight : -ringHeight, sin * ringRadius));
        }

        Skin(mesh, top, Sides, Add(-Vector3.UnitY));

        int Add(Vector3 direction) => mesh.Add(middle + direction * size, direction, leaves.As(Surface.Crown));
    }

    /// <summary>Joins a top, an upper and a lower ring after it, and a bottom, which is not seen from afar.</summary>
    static void Skin(MeshBuilder mesh, int top, int sides, int bottom)
    {
        for (int i = 0; i < sides; i++)
        {
            // The remainder closes the ring: with top 0 and five sides, the last side joins upper
            // vertices 5 and 1 and lower vertices 10 and 6.
            int upper = top + 1 + i, nextUpper = top + 1 + (i + 1) % sides;
            mesh.Triangle(top, upper, nextUpper);
            mesh.Quad(upper, upper + sides, nextUpper + sides, nextUpper);
            // The scope ends with each pass, so the upper triangles of the next side are again
            // outside it.
            using var underside = mesh.Detail();
            mesh.Triangle(bottom, upper + sides, nextUpper + sides);
        }
    }

    static void Tree(MeshBuilder mesh, ref SeededRandom random, float radius, Finish leaves)
    {
        Crown(mesh, ref random, leaves, Vector3.UnitY * radius * 0.4f, radius, random.Range(0.9f, 1.2f));
        using var detail = mesh.Detail();
        // A radius above 0.42 gets two smaller crowns at its side, others one. From afar only the
        // main crown stands.
        for (int i = 0; i < (radius > 0.42f ? 2 : 1); i++)
        {
            var beside = (random.OnUnitCircle() * radius * 0.75f).AtHeight(radius * 0.1f);
            Crown(mesh, ref random, leaves.Shade(random.Range(0.8f, 1.25f)), beside, radius * random.Range(0.55f, 0.8f), 1);
        }
    }

    /// <summary>The smallest firs are left out from afar, where nobody misses them: a northern map has tens of thousands.</summary>
    static void Fir(MeshBuilder mesh, ref SeededRandom random, float radius, Finish needles)
    {
        const float SmallFir = 0.42f;
        using var small = radius < SmallFir ? mesh.Detail() : mesh.At(Vector3.Zero);
        Branches(mesh, ref random, needles.Shade(0.8f), radius * 0.25f, radius * 1.9f, radius * 0.9f);
        Branches(mesh, ref random, needles.Shade(1.1f), radius * 1.5f, radius * 3.5f, radius * 0.5f);
        // The middle whorl comes last because this scope lasts to the end of the method. Without
        // it the lower whorl, up to 1.9 radii, still overlaps the upper one, which starts at 1.5,
        // so no gap shows from afar.
        using var detail = mesh.Detail();
        Branches(mesh, ref random, needles, radius * 0.9f, radius * 2.6f, radius * 0.72f);
    }

    /// <summary>A whorl of drooping branches round a trunk: light at their tips, with dark gaps between them.</summary>
    static void Branches(MeshBuilder mesh, ref SeededRandom random, Finish needles, float foot, float top, float radius)
    {
        const int Points = 8;
        float turn = random.Range(0, MathF.Tau);
        int apex = mesh.Add(Vector3.UnitY * top, Vector3.UnitY, needles.Shade(0.9f));
        for (int i = 0; i < Points; i++)
        {
            bool isTip = i % 2 == 0;
            var (sin, cos) = MathF.SinCos(turn + i * MathF.Tau / Points);
            // Even points are tips, which reach out and hang down; odd ones are gaps, drawn in to
            // half the radius and raised by a quarter of it. Points must stay even for the two to
            // alternate where the ring closes.
            float reach = radius * (isTip ? random.Range(0.85f, 1.2f) : 0.5f), droop = radius * (isTip ? random.Range(0, 0.3f) : -0.25f);
            mesh.Add(new Vector3(cos * reach, foot - droop, sin * reach), new Vector3(cos, 0.7f, sin), needles.Shade(isTip ? 1.4f : 0.35f));
        }

        for (int i = 0; i < Points; i++)
            mesh.Triangle(apex, apex + 1 + i, apex + 1 + (i + 1) % Points);
    }

    /// <summary>A short trunk under a broad, domed crown, with a lower bough or two.</summary>
    static void Pine(MeshBuilder mesh, ref SeededRandom random, float radius, Finish needles)
    {
        float height = radius * random.Range(1.5f, 2.1f);
        Crown(mesh, ref random, needles, Vector3.UnitY * height * 0.6f, radius * 1.15f, 0.62f);
        using var detail = mesh.Detail();
        // The foot of the trunk is shifted and not its top, which stays under the middle of the
        // crown.
        var lean = (random.InsideUnitCircle() * radius * 0.3f).AtHeight(0);
        mesh.Rod(_Bark, lean, Vector3.UnitY * height, 0.035f * height);
        for (int i = 0; i < 2; i++)
        {
            var beside = (random.OnUnitCircle() * radius * 0.7f).AtHeight(height * random.Range(0.35f, 0.6f));
            Crown(mesh, ref random, needles.Shade(random.Range(0.9f, 1.3f)), beside, radius * random.Range(0.5f, 0.75f), 0.6f);
        }
    }

    static void Palm(MeshBuilder mesh, ref SeededRandom random)
    {
        using var detail = mesh.Detail();
        float height = random.Range(1, 1.7f);
        var crown = (random.InsideUnitCircle() * 0.35f).AtHeight(height);
        mesh.Rod(_Bark, Vector3.Zero, crown, 0.032f);
        var fronds = new Finish(Vector3.Lerp(_DarkLeaves, _LightLeaves, random.Range(0.3f, 0.8f)), Surface.Leaves);
        for (int i = 0; i < 8; i++)
        {
            // Neighbouring fronds keep at least 45 - 32 = 13 degrees between them, and their
            // length grows with the trunk.
            using var turned = mesh.At(crown, yaw: i * 45 + random.Range(-16f, 16f), pitch: random.Range(-25f, 20f), scale: height * 0.5f);
            // Each frond is two sheets with a common edge: it rises to 0.16 at that edge and then
            // falls to -0.34 at its tip.
            Vector3 left = new(-0.12f, 0.16f, 0.45f), right = left with { X = 0.12f };
            mesh.Sheet(fronds, Vector3.Zero, left, right);
            mesh.Sheet(fronds, left, new Vector3(0, -0.34f, 0.95f), right);
        }
    }

    static void Snag(MeshBuilder mesh, ref SeededRandom random)
    {
        using var detail = mesh.Detail();
        float height = random.Range(0.7f, 1.4f);
        var top = (random.InsideUnitCircle() * 0.2f).AtHeight(height);
        mesh.Rod(_DeadWood, Vector3.Zero, top, 0.035f);
        for (int i = 0; i < 4; i++)
        {
            // The trunk starts at the origin, so a fraction of its top is a point on it.
            var fork = top * random.Range(0.4f, 0.9f);
            mesh.Rod(_DeadWood, fork, fork + (random.OnUnitCircle() * 0.3f).AtHeight(0.22f), 0.015f);
        }
    }

    static void Reeds(MeshBuilder mesh, ref SeededRandom random, Finish finish)
    {
        const float Height = 0.34f, Width = 0.05f;
        using var detail = mesh.Detail();
        for (int i = 0; i < 7; i++)
        {
            var foot = (random.InsideUnitCircle() * Width * 5).AtHeight(0);
            Vector3 across = (random.OnUnitCircle() * Width / 2).AtHeight(0), lean = (random.InsideUnitCircle() * Height * 0.3f).AtHeight(0);
            float tall = Height * random.Range(0.6f, 1.1f);
            // At 55% of its height the blade has only 40% of its lean, so it curves outwards
            // towards the tip.
            Vector3 middle = foot + lean * 0.4f + Vector3.UnitY * tall * 0.55f, tip = foot + lean + Vector3.UnitY * tall;
            mesh.Sheet(finish.Shade(random.Range(0.7f, 1.2f)), foot - across, middle - across, tip, middle + across, foot + across);
        }
    }

    /// <summary>Ribbons that wind upwards in the current from one root, which reaches into the ground of a steep bank.</summary>
    static void Kelp(MeshBuilder mesh, ref SeededRandom random)
    {
        const int Ribbons = 5, Joints = 4;
        const float Root = 0.4f;
        using var detail = mesh.Detail();
        var current = random.InsideUnitCircle() * 0.16f;
        for (int i = 0; i < Ribbons; i++)
        {
            var finish = _Kelp.Shade(random.Range(0.5f, 1.2f));
            float joint = random.Range(0.3f, 0.7f), width = random.Range(0.04f, 0.08f);
            var side = random.OnUnitCircle();
            Vector3 across = (side * width).AtHeight(0), from = (random.InsideUnitCircle() * 0.2f).AtHeight(-Root);
            for (int at = 1; at <= Joints; at++)
            {
                var bend = current * at * 0.5f + new Vector2(-side.Y, side.X) * (at % 2 == 0 ? 0.12f : -0.1f);
                // The first joint is longer by the root: with joints of 0.5 a ribbon starts at
                // -0.4 and its joints end at 0.5, 1, 1.5 and 2.
                var to = from + bend.AtHeight(at == 1 ? joint + Root : joint);
                // The ribbon is narrow at root and tip. Between them both factors are 1, so the
                // edges of successive sheets meet.
                float lower = at == 1 ? 0.3f : 1, upper = at == Joints ? 0.15f : 1;
                mesh.Sheet(finish, from - across * lower, to - across * upper, to + across * upper, from + across * lower);
                from = to;
            }
        }
    }

    static void Coral(MeshBuilder mesh, ref SeededRandom random)
    {
        using var detail = mesh.Detail();
        var finish = new Finish(random.Pick(_Corals) * random.Range(0.7f, 1.2f), Surface.Stone);
        for (int i = 0; i < 3; i++)
            Lump(mesh, ref random, finish, (random.InsideUnitCircle() * 0.5f).AtHeight(-0.1f), random.Range(0.15f, 0.5f),
                random.Range(0.5f, 1.4f));
    }

    static void Boulder(MeshBuilder mesh, ref SeededRandom random, Vector3 rock)
    {
        // The cube makes large stones rare: a draw of 0.5 gives a radius of 0.18, a draw of 1
        // gives 0.62.
        float radius = 0.12f + 0.5f * MathF.Pow(random.NextFloat(), 3);
        Lump(mesh, ref random, Stone(ref random, rock), -Vector3.UnitY * radius * 0.25f, radius, 0.66f);
    }

    /// <summary>A few leaning blocks as large as a house.</summary>
    static void Crag(MeshBuilder mesh, ref SeededRandom random, Vector3 rock)
    {
        var stone = Stone(ref random, rock);
        for (int i = 0; i < 3; i++)
        {
            // Later blocks are lower: the height is divided by 1, 1.4 and 1.8.
            var size = new Vector3(random.Range(0.6f, 1.3f), random.Range(0.8f, 2.2f) / (1 + i * 0.4f), random.Range(0.6f, 1.3f));
            using var leaning = mesh.At((random.InsideUnitCircle() * 0.9f).AtHeight(-0.3f), random.Range(0f, 360f),
                random.Range(-14f, 14f), random.Range(-14f, 14f));
            mesh.Block(stone.Shade(random.Range(0.8f, 1.15f)),
                new Shapes.Prism(Vector3.Zero, size, size.Z * 0.2f, size.Z * 0.12f, size.X * 0.16f, size.X * 0.24f));
        }
    }

    static Finish Stone(ref SeededRandom random, Vector3 rock) => new(rock * random.Range(0.5f, 0.95f), Surface.Stone);
}
