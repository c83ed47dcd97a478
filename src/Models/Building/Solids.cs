namespace Zeph.Models.Building;

/// <summary>The shapes from which all models are built.</summary>
public static class Solids
{
    /// <summary>A flat convex polygon whose front is on the side of <paramref name="outward"/>.</summary>
    public static void Face(this MeshBuilder mesh, Finish finish, Vector3 outward, params ReadOnlySpan<Vector3> points) =>
        mesh.Face(rise: 0, finish, outward, points);

    /// <inheritdoc cref="Face(MeshBuilder, Finish, Vector3, ReadOnlySpan{Vector3})"/>
    public static void Face(this MeshBuilder mesh, float rise, Finish finish, Vector3 outward, params ReadOnlySpan<Vector3> points)
    {
        var normal = Vector3.Zero;
        for (int i = 1; i + 1 < points.Length; i++)
            normal += Vector3.Cross(points[i] - points[0], points[i + 1] - points[0]);
        if (Vector3.Dot(normal, outward) < 0)
            normal = -normal;
        int first = mesh.Add(points[0], normal, finish, rise);
        for (int i = 1; i < points.Length; i++)
            mesh.Add(points[i], normal, finish, rise);
        for (int i = 1; i + 1 < points.Length; i++)
            mesh.Triangle(first, first + i, first + i + 1);
    }

    /// <summary>A polygon that is seen from both sides: a flag, a blade.</summary>
    public static void Sheet(this MeshBuilder mesh, Finish finish, params ReadOnlySpan<Vector3> points)
    {
        var normal = Vector3.Cross(points[1] - points[0], points[2] - points[0]);
        mesh.Face(finish, normal, points);
        mesh.Face(finish, -normal, points);
    }

    /// <summary>Flags and pennants, which move in the wind: not at all at the hoist, and most at the fly.</summary>
    /// <param name="fly">From the top of the hoist to the end of the cloth.</param>
    /// <param name="flyDepth">Its depth there; 0 for a pennant.</param>
    /// <param name="start">For a part of a wider cloth, where it begins, as a share of the distance from the hoist to the fly.</param>
    public static void Cloth(
        this MeshBuilder mesh, Finish finish, Vector3 head, float depth, Vector3 fly, float flyDepth, int folds = 4, float start = 0, float end = 1)
    {
        var cloth = finish.As(Surface.Cloth);
        var normal = Vector3.Cross(fly, Vector3.UnitY);
        foreach (var side in (ReadOnlySpan<Vector3>)[normal, -normal])
        {
            int first = 0;
            for (int i = 0; i <= folds; i++)
            {
                float share = i / (float)folds;
                var top = head + fly * share;
                float loose = float.Lerp(start, end, share);
                first = mesh.Add(top, side, cloth, loose) - 2 * i;
                mesh.Add(top - Vector3.UnitY * float.Lerp(depth, flyDepth, share), side, cloth, loose);
            }

            for (int i = 0; i < folds; i++)
                mesh.Quad(first + 2 * i, first + 2 * i + 2, first + 2 * i + 3, first + 2 * i + 1);
        }
    }

    /// <summary>Flat faces from each convex ring to the next.</summary>
    public static void Facets(this MeshBuilder mesh, Finish finish, params ReadOnlySpan<Vector3[]> rings)
    {
        for (int r = 0; r + 1 < rings.Length; r++)
        {
            Vector3[] from = rings[r], to = rings[r + 1];
            var middle = (Middle(from) + Middle(to)) / 2;
            for (int i = 0; i < from.Length; i++)
            {
                int next = (i + 1) % from.Length;
                mesh.Face(finish, (from[i] + from[next] + to[i] + to[next]) / 4 - middle, from[i], from[next], to[next], to[i]);
            }
        }
    }

    /// <summary>A smooth skin through rows of points. It faces <paramref name="outward"/>, or else away from each row's middle.</summary>
    public static void Loft(this MeshBuilder mesh, Finish finish, Vector3[][] rows, bool closed = true, Vector3? outward = null)
    {
        int width = rows[0].Length;
        var normals = new Vector3[rows.Length * width];
        float agreement = 0;
        for (int r = 0; r < rows.Length; r++)
        {
            var middle = Middle(rows[r]);
            for (int i = 0; i < width; i++)
            {
                normals[r * width + i] = NormalOf(rows, r, i, closed);
                agreement += Vector3.Dot(normals[r * width + i], outward ?? rows[r][i] - middle);
            }
        }

        int first = 0;
        for (int k = 0; k < normals.Length; k++)
            first = mesh.Add(rows[k / width][k % width], agreement < 0 ? -normals[k] : normals[k], finish) - k;
        Stitch(mesh, first, rows.Length, width, closed);
    }

    /// <summary>A body of rotation; each point of the profile is a distance along the axis and a radius.</summary>
    public static void Lathe(
        this MeshBuilder mesh, Finish finish, Vector3 origin, Vector3 axis, int sides, params ReadOnlySpan<Vector2> profile) =>
        mesh.Lathe(rise: 0, finish, origin, axis, sides, profile);

    /// <inheritdoc cref="Lathe(MeshBuilder, Finish, Vector3, Vector3, int, ReadOnlySpan{Vector2})"/>
    public static void Lathe(
        this MeshBuilder mesh, float rise, Finish finish, Vector3 origin, Vector3 axis, int sides, params ReadOnlySpan<Vector2> profile)
    {
        var (across, up) = Basis(axis);
        int first = 0;
        for (int r = 0; r < profile.Length; r++)
        {
            var before = profile[r] - profile[Math.Max(0, r - 1)];
            var after = profile[Math.Min(profile.Length - 1, r + 1)] - profile[r];
            var slope = before / MathF.Max(before.Length(), 1e-6f) + after / MathF.Max(after.Length(), 1e-6f);
            for (int i = 0; i < sides; i++)
            {
                var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / sides);
                var radial = across * cos + up * sin;
                var point = origin + axis * profile[r].X + radial * profile[r].Y;
                first = mesh.Add(point, radial * slope.X - axis * slope.Y, finish, rise) - (r * sides + i);
            }
        }

        Stitch(mesh, first, profile.Length, sides, closed: true);
    }

    /// <summary>A closed cylinder, or a cone when <paramref name="endRadius"/> is given.</summary>
    public static void Tube(
        this MeshBuilder mesh, Finish finish, Vector3 from, Vector3 to, float radius, float? endRadius = null, int sides = 8)
    {
        var axis = Vector3.Normalize(to - from);
        mesh.Lathe(finish, from, axis, sides, new(0, radius), new(Vector3.Distance(from, to), endRadius ?? radius));
        mesh.Disc(finish, from, -axis, radius, sides);
        mesh.Disc(finish, to, axis, endRadius ?? radius, sides);
    }

    /// <summary>An upright cylinder or cone that stands on <paramref name="foot"/>.</summary>
    public static void Post(
        this MeshBuilder mesh, Finish finish, Vector3 foot, float height, float radius, float? topRadius = null, int sides = 8) =>
        mesh.Tube(finish, foot, foot + Vector3.UnitY * height, radius, topRadius, sides);

    /// <summary>A thin open strut, pipe or wire.</summary>
    public static void Rod(this MeshBuilder mesh, Finish finish, Vector3 from, Vector3 to, float radius) =>
        mesh.Rod(rise: 0, finish, from, to, radius);

    /// <summary>A rod that is never drawn thinner than a pixel; otherwise the flag on it would float at the lowest graphics level.</summary>
    public static void Staff(this MeshBuilder mesh, Finish finish, Vector3 foot, Vector3 head, float radius) =>
        mesh.Rod(rise: radius, finish, foot, head, radius);

    public static void Disc(this MeshBuilder mesh, Finish finish, Vector3 centre, Vector3 normal, float radius, int sides = 8)
    {
        var (across, up) = Basis(normal);
        Span<Vector3> points = stackalloc Vector3[sides];
        for (int i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / sides);
            points[i] = centre + (across * cos + up * sin) * radius;
        }

        mesh.Face(finish, normal, points);
    }

    public static void Ball(this MeshBuilder mesh, Finish finish, Vector3 centre, float radius, int sides = 12)
    {
        Span<Vector2> profile = stackalloc Vector2[sides / 2 + 1];
        for (int i = 0; i < profile.Length; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / (profile.Length - 1));
            profile[i] = new Vector2(-cos, sin) * radius;
        }

        mesh.Lathe(finish, centre, Vector3.UnitY, sides, profile);
    }

    /// <summary>A plain box that stands on <paramref name="foot"/>; for things too small to show a bevel.</summary>
    public static void Box(this MeshBuilder mesh, Finish finish, Vector3 foot, Vector3 size)
    {
        Vector3 x = Vector3.UnitX * size.X / 2, y = Vector3.UnitY * size.Y, z = Vector3.UnitZ * size.Z / 2;
        Vector3[] low = [foot - x - z, foot + x - z, foot + x + z, foot - x + z], high = [low[0] + y, low[1] + y, low[2] + y, low[3] + y];
        mesh.Facets(finish, low, high);
        mesh.Face(finish, Vector3.UnitY, high);
        mesh.Face(finish, -Vector3.UnitY, low);
    }

    /// <summary>A prism with a bevel at its top that catches the light; without it a box looks like a toy.</summary>
    public static void Block(this MeshBuilder mesh, Finish finish, Prism body, Finish? roof = null)
    {
        float bevel = MathF.Min(0.026f, 0.16f * MathF.Min(body.Size.Y, MathF.Min(body.TopSize.X, body.TopSize.Y)));
        Vector3[] floor = body.Plan(body.Foot.Y), top = body.Plan(body.Roof, -bevel);
        mesh.Facets(finish, floor, body.Plan(body.Roof - bevel), top);
        mesh.Face(roof ?? finish, Vector3.UnitY, top);
        mesh.Face(finish, -Vector3.UnitY, floor);
    }

    /// <summary>A wing, fin or rudder between two points of its leading edge; its chords run towards -z.</summary>
    public static void Foil(
        this MeshBuilder mesh, Finish finish, Vector3 root, float rootChord, Vector3 tip, float tipChord, float thickness)
    {
        var span = Vector3.Normalize((tip - root) with { Z = 0 });
        var thick = Vector3.Cross(span, Vector3.UnitZ) * thickness / 2;
        Vector3[] inner = Section(root, rootChord, thick), outer = Section(tip, tipChord, thick * MathF.Max(0.4f, tipChord / rootChord));
        mesh.Loft(finish, [inner, outer], closed: false);
        mesh.Face(finish, -span, inner);
        mesh.Face(finish, span, outer);

        static Vector3[] Section(Vector3 lead, float chord, Vector3 thick)
        {
            var back = -Vector3.UnitZ * chord;
            return
            [
                lead + back, lead + back * 0.62f + thick * 0.8f, lead + back * 0.3f + thick, lead + back * 0.06f + thick * 0.6f, lead,
                lead + back * 0.06f - thick * 0.6f, lead + back * 0.3f - thick, lead + back * 0.62f - thick * 0.8f, lead + back,
            ];
        }
    }

    /// <summary>Twisted blades around the z axis.</summary>
    public static void Propeller(this MeshBuilder mesh, Finish finish, float radius, int blades, float bladeWidth)
    {
        float hub = radius * 0.2f, half = radius * bladeWidth / 2;
        mesh.Lathe(finish, Vector3.Zero, Vector3.UnitZ, 8, new(-hub * 2.2f, 0), new(-hub, hub * 0.85f), new(hub, hub), new(hub * 1.6f, 0));
        for (int i = 0; i < blades; i++)
        {
            using var turned = mesh.At(Vector3.Zero, roll: i * 360f / blades);
            var chord = new Vector3(half, 0, half * 0.55f);
            Vector3 root = Vector3.UnitY * hub * 0.5f, belly = Vector3.UnitY * radius * 0.65f, tip = Vector3.UnitY * radius;
            mesh.Sheet(finish, root - chord * 0.4f, root + chord * 0.4f, belly + chord, tip + chord * 0.45f, tip - chord * 0.45f,
                belly - chord);
        }
    }

    /// <summary>A strip that the shader draws as posts and wires.</summary>
    public static void Railing(this MeshBuilder mesh, Vector3 from, Vector3 to, float height = 0.15f)
    {
        var finish = new Finish(new Vector3(0.34f, 0.36f, 0.38f), Surface.Railing);
        Vector3 up = Vector3.UnitY * height, normal = Vector3.Cross(to - from, up);
        mesh.Quad(mesh.Add(from, normal, finish), mesh.Add(to, normal, finish), mesh.Add(to + up, normal, finish, 1),
            mesh.Add(from + up, normal, finish, 1));
    }

    public static void Railing(this MeshBuilder mesh, Vector3[] ring, float height = 0.15f)
    {
        for (int i = 0; i < ring.Length; i++)
            mesh.Railing(ring[i], ring[(i + 1) % ring.Length], height);
    }

    /// <summary>A ring across the z axis; a squareness above 2 pushes the ellipse into its corners.</summary>
    public static Vector3[] Oval(Vector3 centre, float halfWidth, float halfHeight, int sides = 12, float squareness = 2)
    {
        var ring = new Vector3[sides];
        for (int i = 0; i < sides; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
            float reach = MathF.Pow(MathF.Pow(MathF.Abs(cos), squareness) + MathF.Pow(MathF.Abs(sin), squareness), -1 / squareness);
            ring[i] = centre + new Vector3(cos * halfWidth, sin * halfHeight, 0) * reach;
        }

        return ring;
    }

    static Vector3 NormalOf(Vector3[][] rows, int row, int index, bool closed)
    {
        int width = rows[0].Length;
        int before = closed ? (index + width - 1) % width : Math.Max(0, index - 1);
        int after = closed ? (index + 1) % width : Math.Min(width - 1, index + 1);
        var around = rows[row][after] - rows[row][before];
        if (around.LengthSquared() < 1e-10f)
            around = rows[row > 0 ? row - 1 : 1][after] - rows[row > 0 ? row - 1 : 1][before];
        return Vector3.Cross(around, rows[Math.Min(rows.Length - 1, row + 1)][index] - rows[Math.Max(0, row - 1)][index]);
    }

    static void Stitch(MeshBuilder mesh, int first, int rows, int width, bool closed)
    {
        for (int r = 0; r + 1 < rows; r++)
        {
            int start = first + r * width;
            for (int i = 0; i < (closed ? width : width - 1); i++)
                mesh.Quad(start + i, start + (i + 1) % width, start + width + (i + 1) % width, start + width + i);
        }
    }

    static (Vector3 Across, Vector3 Up) Basis(Vector3 axis)
    {
        var across = Vector3.Normalize(Vector3.Cross(axis, MathF.Abs(axis.Y) > 0.9f ? Vector3.UnitX : Vector3.UnitY));
        return (across, Vector3.Cross(axis, across));
    }

    static Vector3 Middle(Vector3[] ring)
    {
        var sum = Vector3.Zero;
        foreach (var point in ring)
            sum += point;
        return sum / ring.Length;
    }

    static void Rod(this MeshBuilder mesh, float rise, Finish finish, Vector3 from, Vector3 to, float radius) =>
        mesh.Lathe(rise, finish.As(Surface.Metal), from, Vector3.Normalize(to - from), 4, new(0, radius),
            new(Vector3.Distance(from, to), radius));
}
