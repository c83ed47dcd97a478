/*
 * Builds the meshes of a holiday: garlands and a landmark ashore, one thing that floats, or one
 * that flies. The public Build methods pick shapes by the decoration's settings, collect them in
 * the one shared mesh builder and return what it builds. The landmarks and the floats share the
 * egg and pumpkin methods, which scale with a radius. Colours are asked for by running number and
 * wrap around the decoration's list, so callers count on without checking its length.
 */
namespace Zeph.Models.Holidays;

/// <summary>Builds a holiday's decorations around a harbour, in the harbour's own space, and single things that float or fly.</summary>
sealed class DecorationWorks(HarbourDecoration decoration)
{
    /// <summary>
    /// The two gaps are upper limits: the counts are rounded up, so posts and pieces stand a little
    /// closer than this.
    /// </summary>
    const float PoleGap = 9, PoleHeight = 3, Sag = 0.7f, PieceGap = 0.75f;

    /// <summary>Along the starboard breakwater, as the harbour is built; the port side is its mirror image.</summary>
    static readonly Vector3[] _Wall = [new(46.4f, 0.8f, 24), new(43.4f, 0.8f, 55), new(21.5f, 0.8f, 68)];
    static readonly Vector3[] _Quay = [new(-23, 0.6f, -0.4f), new(23, 0.6f, -0.4f)];

    readonly MeshBuilder _Mesh = new();

    static Vector3 Up => Vector3.UnitY;

    public Geometry BuildAshore()
    {
        // The wall lists one side only and needs the mirroring. The quay already runs from -23 to
        // 23, so it is hung outside.
        _Mesh.BothSides(() =>
        {
            HangGarlands(_Wall);
            // Moves the landmark off the post at the middle corner. The garlands come first
            // because their corners are already in harbour space.
            using var place = _Mesh.At(_Wall[1] - new Vector3(0.6f, 0, 0.6f));
            Landmark();
        });
        HangGarlands(_Quay);
        return _Mesh.Build();
    }

    public Geometry BuildFloat(int number)
    {
        switch (decoration.Floats)
        {
            case Float.Lanterns:
                _Mesh.Post(Plain(new(0.12f, 0.07f, 0.035f)), -0.1f * Up, 0.16f, 0.55f, sides: 10);
                // Profile points are height along the axis, then radius. A strength of 0.2 dims
                // the glow to a fifth.
                _Mesh.Lathe(Glowing(number, 0.2f), 0.08f * Up, Up, 12, new(0, 0.2f), new(0.14f, 0.37f), new(0.34f, 0.43f), new(0.54f, 0.37f), new(0.68f, 0.2f));
                foreach (float height in (ReadOnlySpan<float>)[0.04f, 0.74f])
                    _Mesh.Post(Plain(new(0.05f, 0.02f, 0.015f)), height * Up, 0.06f, 0.23f, sides: 12);
                _Mesh.Rod(Finish.Soot, 0.8f * Up, 1.05f * Up, 0.02f);
                break;
            case Float.Pumpkins:
                Pumpkin(0.75f);
                break;
            case Float.Eggs:
                Egg(number, 0.55f);
                break;
            case Float.Baubles:
                _Mesh.Ball(Painted(number), 0.3f * Up, 0.62f, 14);
                // The band's radius is 0.02 more than the ball's; a smaller one would vanish
                // inside it.
                _Mesh.Post(Painted(number + 1), 0.22f * Up, 0.2f, 0.64f, sides: 14);
                _Mesh.Rod(Finish.Steel, 0.9f * Up, 2.1f * Up, 0.02f);
                _Mesh.Cloth(Painted(number), 2.1f * Up, 0.5f, new(0, -0.06f, -0.9f), 0.1f);
                break;
        }

        return _Mesh.Build();
    }

    public Geometry BuildFlier(int number)
    {
        // Only balloons are tested for; any other value gets the kite.
        if (decoration.Fliers == Flier.Balloons)
        {
            // Eight gores of 45 degrees close the ring. The count must stay even, or two
            // neighbours would share a colour.
            for (int gore = 0; gore < 8; gore++)
            {
                using var turned = _Mesh.At(Vector3.Zero, yaw: gore * 45);
                Gore(Painted(gore % 2 == 0 ? number : number + 1));
            }

            _Mesh.Box(Plain(new(0.16f, 0.08f, 0.03f)), -3.3f * Up, new(0.7f, 0.5f, 0.7f));
            // The ropes end at -1.7, the height of the skin's lower edge in Gore; change both
            // together.
            foreach (var corner in Vectors.SquareCorners)
                _Mesh.Rod(Finish.Steel, (corner * 0.33f).AtHeight(-2.8f), (corner * 0.5f).AtHeight(-1.7f), 0.02f);
        }
        else
        {
            Vector3 top = new(0, 1.3f, -0.2f), bottom = new(0, -1.7f, 0.2f), wing = new(1.1f, 0.25f, 0);
            _Mesh.Sheet(Painted(number), top, wing, wing with { Y = 0.2f, X = 0 });
            // The minus binds before "with": -wing has Y -0.25, which is then set back to 0.25 for
            // the mirrored wing tip. Diagonal quarters share a colour.
            _Mesh.Sheet(Painted(number + 1), top, -wing with { Y = 0.25f }, wing with { Y = 0.2f, X = 0 });
            _Mesh.Sheet(Painted(number + 1), bottom, wing, wing with { Y = 0.2f, X = 0 });
            _Mesh.Sheet(Painted(number), bottom, -wing with { Y = 0.25f }, wing with { Y = 0.2f, X = 0 });
            for (int bow = 0; bow < 5; bow++)
                _Mesh.Cloth(Painted(number + bow), bottom - new Vector3(0, 0.7f * bow, 0.5f * bow), 0.3f, new(0, -0.5f, -0.7f), 0.3f, folds: 2);
        }

        return _Mesh.Build();
    }

    static Finish Plain(Vector3 color) => new(color);

    /// <summary>
    /// With three colours, number 4 gives the second. The list must not be empty, nor the number
    /// negative.
    /// </summary>
    Vector3 Color(int number) => decoration.Colors[number % decoration.Colors.Count];

    Finish Painted(int number) => new(Color(number));

    Finish Glowing(int number, float strength = 1) => new(Color(number) * strength, Surface.Lamp);

    void HangGarlands(ReadOnlySpan<Vector3> corners)
    {
        if (decoration.Garlands == Garland.None)
            return;
        // Runs on across posts and corners, so the colours do not start again at each span.
        int piece = 0;
        for (int i = 0; i + 1 < corners.Length; i++)
        {
            var way = corners[i + 1] - corners[i];
            // The quay's 46 m make 5.1 gaps, so six spans of about 7.7 m. Two equal corners give
            // no span at all.
            int poles = Maths.CeilToInt(way.Length() / PoleGap);
            for (int pole = 0; pole < poles; pole++)
            {
                Vector3 from = corners[i] + way * pole / poles, to = from + way / poles;
                _Mesh.Post(Finish.White, from, PoleHeight + 0.2f, 0.05f, sides: 6);
                HangBetween(from + Up * PoleHeight, to + Up * PoleHeight, ref piece);
            }
        }

        // Each span sets only its first post, so the last corner needs its own.
        _Mesh.Post(Finish.White, corners[^1], PoleHeight + 0.2f, 0.05f, sides: 6);
    }

    void HangBetween(Vector3 from, Vector3 to, ref int piece)
    {
        int pieces = Maths.CeilToInt(Vector3.Distance(from, to) / PieceGap);
        var last = from;
        for (int i = 1; i <= pieces; i++)
        {
            float share = i / (float)pieces;
            // A parabola: zero at both posts and the full 0.7 m in the middle, where 4 * 0.5 * 0.5
            // is 1. At a quarter of the way it is 0.525 m.
            var here = Vector3.Lerp(from, to, share) - Up * (4 * Sag * share * (1 - share));
            _Mesh.Rod(Finish.Soot, last, here, 0.012f);
            // Garland.None has returned before this, so whatever is not lamps becomes pennants,
            // each as wide as its piece of rope.
            if (decoration.Garlands == Garland.Lamps)
                _Mesh.Ball(Glowing(piece++), here - 0.1f * Up, 0.11f, 6);
            else
                _Mesh.Sheet(Painted(piece++), last, here, (last + here) / 2 - 0.75f * Up);
            last = here;
        }
    }

    void Landmark()
    {
        switch (decoration.Landmark)
        {
            case HolidayLandmark.Fir:
                Fir();
                break;
            case HolidayLandmark.Egg:
                Egg(0, 2.2f);
                break;
            case HolidayLandmark.Pumpkin:
                Pumpkin(2.6f);
                break;
            case HolidayLandmark.Star:
                _Mesh.Post(Finish.White, Vector3.Zero, 5, 0.14f, 0.08f);
                Star(6.2f * Up, 1.3f, Glowing(0));
                break;
        }
    }

    void Fir()
    {
        const int Tiers = 6;
        const float Height = 8;
        _Mesh.Post(Plain(new(0.08f, 0.05f, 0.03f)), Vector3.Zero, 1, 0.2f);
        for (int tier = 0; tier < Tiers; tier++)
        {
            // Tiers start about 1.17 m apart but are 1.9 m tall, so each covers the foot of the
            // next. The radius shrinks from 2.55 to about 0.63.
            float share = tier / (float)Tiers, radius = 2.3f * (1 - share) + 0.25f, foot = 0.8f + share * (Height - 1);
            _Mesh.Lathe(Plain(new(0.014f, 0.05f, 0.02f)), Up * foot, Up, 12, new(-0.15f, radius * 0.9f), new(0, radius), new(1.9f, radius * 0.12f));
            // Keeps the lamps about a metre apart on every tier: 16 on the lowest, 4 on the
            // highest.
            int lamps = Maths.CeilToInt(radius * 6);
            for (int i = 0; i < lamps; i++)
            {
                var (sin, cos) = MathF.SinCos((i + 0.5f * (tier % 2)) * MathF.Tau / lamps);
                _Mesh.Ball(Glowing(i + tier), new(sin * radius, foot + 0.02f, cos * radius), 0.1f, 6);
            }
        }

        Star(Up * (Height + 1.1f), 0.7f, new(new(1, 0.7f, 0.25f), Surface.Lamp));
    }

    /// <summary>Five rays, seen from both sides.</summary>
    void Star(Vector3 middle, float radius, Finish finish)
    {
        for (int ray = 0; ray < 5; ray++)
        {
            // A ray's right corner is the next one's left, as 36 equals 72 - 36, so the outline
            // closes.
            Vector3 tip = Ray(ray * 72, radius), left = Ray(ray * 72 - 36, radius * 0.42f), right = Ray(ray * 72 + 36, radius * 0.42f);
            // The middle is raised to the front and to the back while the rim stays flat, which
            // gives the rays a ridge and a sharp edge.
            foreach (float depth in (ReadOnlySpan<float>)[radius * 0.2f, -radius * 0.2f])
            {
                var front = middle + Vector3.UnitZ * depth;
                _Mesh.Face(finish, Vector3.UnitZ * depth, front, left, tip);
                _Mesh.Face(finish, Vector3.UnitZ * depth, front, tip, right);
            }
        }

        Vector3 Ray(float degrees, float length)
        {
            // Zero degrees points up, and angles grow towards +X.
            var (sin, cos) = MathF.SinCos(degrees * Maths.ToRadians);
            return middle + new Vector3(sin, cos, 0) * length;
        }
    }

    /// <summary>Painted in bands.</summary>
    void Egg(int number, float radius)
    {
        const int Bands = 7, Sides = 18;
        Span<Vector2> profile = stackalloc Vector2[4];
        for (int band = 0; band < Bands; band++)
        {
            for (int i = 0; i < profile.Length; i++)
            {
                // The thirds run from 0 to 1, so a band ends on the ring where the next begins and
                // no gap shows. The divisor must stay one less than the profile's length. Height
                // runs from 0 to 2, and the shrinking factor makes the upper half slimmer.
                float angle = MathF.PI * (band + i / 3f) / Bands, height = 1 - MathF.Cos(angle);
                profile[i] = new Vector2(height * 1.3f, MathF.Sin(angle) * (1.08f - 0.12f * height)) * radius;
            }

            // Even bands keep the first colour; bands 1, 3 and 5 take the next three. The egg
            // starts 0.3 radii below its origin.
            _Mesh.Lathe(band % 2 == 0 ? Painted(number) : Painted(band / 2 + number + 1), -0.3f * radius * Up, Up, Sides, profile);
        }
    }

    /// <summary>Ribbed, hollow, and lit from within on every side.</summary>
    void Pumpkin(float radius)
    {
        const int Ribs = 10;
        var skin = new Finish(new(0.62f, 0.15f, 0.012f));
        for (int rib = 0; rib < Ribs; rib++)
        {
            var (sin, cos) = MathF.SinCos(rib * MathF.Tau / Ribs);
            // The scale must come first: it flattens the ball alone, whereas after the move it
            // would lower the rib's centre too.
            using var place = _Mesh.In(Matrix4x4.CreateScale(1, 0.82f, 1)
                * Matrix4x4.CreateTranslation(new Vector3(sin, 0, cos) * radius * 0.5f + Up * radius * 0.62f));
            _Mesh.Ball(skin, Vector3.Zero, radius * 0.56f, 12);
        }

        _Mesh.Post(Plain(new(0.05f, 0.08f, 0.02f)), Up * radius, radius * 0.42f, radius * 0.13f, radius * 0.08f, 6);
        var light = new Finish(new(1, 0.5f, 0.08f), Surface.Lamp);
        for (int face = 0; face < 4; face++)
        {
            // From here on lengths are shares of the radius. Ribs reach out to 0.5 + 0.56 = 1.06,
            // so the faces at 1.07 and 1.08 lie just in front of the skin.
            using var turned = _Mesh.At(Up * radius * 0.62f, yaw: face * 90, scale: radius);
            foreach (float eye in (ReadOnlySpan<float>)[-0.3f, 0.3f])
                _Mesh.Face(light, Vector3.UnitZ, new(eye - 0.15f, 0.08f, 1.07f), new(eye + 0.15f, 0.08f, 1.07f), new(eye, 0.34f, 1));
            ReadOnlySpan<Vector2> grin = [new(-0.5f, -0.04f), new(-0.25f, -0.2f), new(-0.12f, -0.13f), new(0, -0.24f), new(0.12f, -0.13f), new(0.25f, -0.2f), new(0.5f, -0.04f)];
            for (int i = 0; i + 1 < grin.Length; i++)
            {
                Vector3 from = new(grin[i], 1.08f), to = new(grin[i + 1], 1.08f);
                _Mesh.Face(light, Vector3.UnitZ, from, to, to - 0.13f * Up, from - 0.13f * Up);
            }
        }
    }

    /// <summary>An eighth of a balloon's skin.</summary>
    void Gore(Finish finish)
    {
        // Height, then radius. The last radius of 0 closes the top, while the bottom stays open.
        ReadOnlySpan<Vector2> profile = [new(-1.7f, 0.5f), new(-0.6f, 1.75f), new(0.6f, 2.3f), new(1.7f, 2), new(2.5f, 1.1f), new(2.8f, 0)];
        // Half a gore's angle, to either side of +Z; it must match the eight turns in BuildFlier.
        var (sin, cos) = MathF.SinCos(MathF.PI / 8);
        for (int i = 0; i + 1 < profile.Length; i++)
        {
            Vector3 Edge(Vector2 point, float side) => new(side * sin * point.Y, point.X, cos * point.Y);
            // The corners go around the strip; another order would twist the quad. In the last
            // strip c and d meet at the top.
            int a = Corner(profile[i], -1), b = Corner(profile[i], 1), c = Corner(profile[i + 1], 1), d = Corner(profile[i + 1], -1);
            _Mesh.Quad(a, b, c, d);

            int Corner(Vector2 point, float side) => _Mesh.Add(Edge(point, side), Edge(point, side) with { Y = point.X * 0.9f }, finish);
        }
    }
}
