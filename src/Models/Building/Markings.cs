namespace Zeph.Models.Building;

/// <summary>Paint on decks and walls: lines, circles, panels and numbers.</summary>
public static class Markings
{
    /// <summary>How far paint lies above its surface; less would flicker at the distance where detail ends.</summary>
    public const float Lift = 0.008f;

    /// <summary>Each digit as one line through points of a grid 4 wide and 8 high, two characters for each point.</summary>
    static readonly string[] _Digits =
    [
        "103041473818070110", "172820", "0718384745020040", "07183847453424344341301001", "30380242", "480805354441301001",
        "4738180701103041433404", "084810", "14050718384745341403011030414334", "0110304147381807051444",
    ];

    /// <summary>All the strokes of the digits, each with one bit for every digit that has it.</summary>
    static readonly (Vector2 From, Vector2 To, int Users)[] _Strokes =
    [
        .. _Digits.SelectMany((line, digit) => Enumerable.Range(0, line.Length / 2 - 1)
                .Select(i => (Ends: new[] { line.Substring(2 * i, 2), line.Substring(2 * i + 2, 2) }.Order().ToArray(), Digit: digit)))
            .GroupBy(stroke => (From: stroke.Ends[0], To: stroke.Ends[1]), stroke => 1 << stroke.Digit)
            .Select(stroke => (Point(stroke.Key.From), Point(stroke.Key.To), stroke.Distinct().Sum())),
    ];

    /// <summary>A line on a level surface, dashed when a dash length is given.</summary>
    public static void Line(this MeshBuilder mesh, Finish finish, Vector3 from, Vector3 to, float width, float dash = 0)
    {
        float length = Vector3.Distance(from, to), step = dash > 0 ? dash : length;
        Vector3 along = (to - from) / length, across = Vector3.Cross(along, Vector3.UnitY) * width / 2;
        for (float done = 0; done < length; done += 2 * step)
        {
            Vector3 start = from + along * done + Vector3.UnitY * Lift, end = start + along * MathF.Min(step, length - done);
            mesh.Face(finish, Vector3.UnitY, start - across, end - across, end + across, start + across);
        }
    }

    public static void Circle(this MeshBuilder mesh, Finish finish, Vector3 centre, float radius, float width) =>
        mesh.Lathe(finish, centre, Vector3.UnitY, 28, new(Lift, radius + width / 2), new(Lift, radius - width / 2));

    /// <summary>A rectangle that faces +z, as the frames of walls do.</summary>
    public static void Panel(this MeshBuilder mesh, Finish finish, Vector3 centre, float width, float height)
    {
        Vector3 x = Vector3.UnitX * width / 2, y = Vector3.UnitY * height / 2;
        mesh.Face(finish, Vector3.UnitZ, centre - x - y, centre + x - y, centre + x + y, centre - x + y);
    }

    /// <summary>
    /// A number of two digits around the origin of a surface, which maps the reader's right and up to a point. It has the strokes of all
    /// digits; the shader keeps those of the ship's own number or, if she has none, those of this number.
    /// </summary>
    public static void Number(
        this MeshBuilder mesh, Finish finish, int number, float height, Vector3 outward, Func<Vector2, Vector3> surface)
    {
        const int Usual = 1 << 10, Units = 1 << 11;
        int[] digits = [number / 10 % 10, number % 10];
        foreach (var (place, digit) in digits.Index())
        {
            var origin = new Vector2((place - 1) * 6.4f + 1.2f, -4);
            foreach (var (start, end, users) in _Strokes)
            {
                Vector2 from = origin + start, to = origin + end;
                Vector2 along = Vector2.Normalize(to - from) * 0.35f, across = new Vector2(-along.Y, along.X) * 1.7f;
                int uses = users + (users >> digit & 1) * Usual + place * Units;
                mesh.Face(uses, finish.As(Surface.Numeral), outward, On(from - along - across), On(to + along - across),
                    On(to + along + across), On(from - along + across));
            }
        }

        Vector3 On(Vector2 grid) => surface(grid * height / 8);
    }

    static Vector2 Point(string figures) => new(figures[0] - '0', figures[1] - '0');
}
