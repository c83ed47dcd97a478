/*
 * Turns a look and a heap size into one mesh of coins, ingots, gears, cells, keys, medals or a
 * ticket. Build makes a fresh maker for each call, and Heap picks the method for the form. Those
 * methods add to the shared _Mesh inside nested At scopes, so where a shape ends up depends on the
 * scopes that are open when it is added. Round pieces go through Turned and Band, which join rings
 * of corners; plates and bars start from Oblong outlines. The mesh is built once, after Heap
 * returns.
 */
using Vantor.Drawing;
using Vantor.Interface;

namespace Zeph.Models.Studio;

public enum ValuableForm { Coins, Ingots, Gears, Cells, Keys, Medal, Badge, Ticket }

/// <summary>What money, a key or a token looks like.</summary>
/// <param name="Emblem">The icon that is embossed on it.</param>
/// <param name="Metal">As on the screen.</param>
/// <param name="Enamel">The colour of the field behind the emblem; null for bare metal.</param>
public sealed record ValuableLook(ValuableForm Form, string Emblem, Color Metal, Color? Enamel = null);

/// <summary>Builds money, keys and tokens, singly or in heaps. They face -z and stand on y = 0.</summary>
public sealed class Valuables
{
    /// <summary>
    /// The lists behind the heaps end at this size: CoinHeap and GearHeap ask for 2 * 5 = 10 places
    /// and get the nine there are, and IngotHeap has rows for five sizes. A larger limit would need
    /// more places, stack heights and rows.
    /// </summary>
    public const int MaxHeap = 5;

    const int RoundSides = 64;
    const float ShadeCell = 0.07f;

    /// <summary>The places of a heap in the order in which it grows: x across, y away from the viewer.</summary>
    static readonly Vector2[] _Places =
    [
        new(0.95f, 0.9f), new(-0.95f, 1.1f), new(0, 2.1f), new(2.1f, 1.7f), new(-2.1f, 1.9f), new(1.2f, 3), new(-1.2f, 3.1f),
        new(2.35f, 0.2f), new(-2.35f, 0.35f),
    ];

    /// <summary>
    /// Read with the index of a place, so it needs at least as many entries as _Places. The numbers
    /// count coins; GearHeap halves them.
    /// </summary>
    static readonly int[] _StackHeights = [4, 6, 11, 7, 8, 14, 13, 3, 2];

    readonly MeshBuilder _Mesh = new();
    readonly ValuableLook _Look;
    readonly Finish _Metal;
    readonly Finish _Field;

    Valuables(ValuableLook look)
    {
        _Look = look;
        _Metal = new Finish(look.Metal.ToLinear().Rgb);
        _Field = look.Enamel is { } enamel ? new Finish(enamel.ToLinear().Rgb, Surface.Glass) : _Metal.Shade(0.35f);
    }

    /// <summary>Polished metal and, where a finish is glass, enamel. Only the studio's light suits it.</summary>
    public static Material Material { get; } = new("Studio/Valuable");

    /// <param name="heap">From 1 to <see cref="MaxHeap"/>.</param>
    public static Model Build(ValuableLook look, int heap)
    {
        var maker = new Valuables(look);
        // A heap of 0 or less becomes 1 and a heap of 9 becomes 5, so the methods for the forms
        // can rely on the range.
        maker.Heap(Math.Clamp(heap, 1, MaxHeap));
        return new Model(maker._Mesh.Build(), ShadeCell);
    }

    void Heap(int heap)
    {
        switch (_Look.Form)
        {
            case ValuableForm.Coins:
                CoinHeap(heap);
                break;
            case ValuableForm.Ingots:
                IngotHeap(heap);
                break;
            case ValuableForm.Gears:
                GearHeap(heap);
                break;
            case ValuableForm.Cells:
                CellHeap(heap);
                break;
            case ValuableForm.Keys:
                KeyRing(heap);
                break;
            case ValuableForm.Ticket:
                Ticket();
                break;
            default:
                MedalFan(heap);
                break;
        }
    }

    void CoinHeap(int heap)
    {
        const float Thickness = 0.17f, Radius = 0.66f;
        using (_Mesh.At(new Vector3(0, 0.86f, -0.1f), yaw: 8, pitch: 16))
            Medal(RoundSides, 0.9f);
        foreach (var (index, place) in _Places.Take(2 * heap).Index())
        {
            for (int coin = 0; coin < _StackHeights[index]; coin++)
            {
                // The slip comes from the indices and not from chance, so the same heap gets the
                // same mesh at each build. It stays within 0.045 on either axis.
                var slip = 0.045f * new Vector2(MathF.Sin(coin * 2.4f + index), MathF.Cos(coin * 1.7f + index));
                using (_Mesh.At(new Vector3(place.X + slip.X, (coin + 0.5f) * Thickness, place.Y + slip.Y), pitch: 90))
                    Blank(RoundSides / 2, Radius, Thickness);
            }
        }
    }

    void IngotHeap(int heap)
    {
        const float Width = 1.08f, Height = 0.52f, Length = 2.1f;
        int[] rows = heap switch { 1 => [2, 1], 2 => [3, 2], 3 => [3, 2, 1], 4 => [4, 3, 2, 1], _ => [5, 4, 3, 2, 1] };
        using var turned = _Mesh.At(Vector3.Zero, yaw: 24);
        foreach (var (level, count) in rows.Index())
        {
            for (int i = 0; i < count; i++)
            {
                // Rows are centred: two ingots lie at x = -0.54 and 0.54 and the one above them at
                // 0, across the joint. This works because a row has one ingot fewer than the row
                // beneath.
                using var placed = _Mesh.At(new Vector3((i - (count - 1) / 2f) * Width, level * Height, 0));
                Vector3[] top = Plan(Height, 0.2f);
                _Mesh.Facets(_Metal, Plan(0, 0.04f), Plan(0.04f, 0.02f), Plan(Height - 0.05f, 0.14f), top);
                _Mesh.Face(_Metal, Vector3.UnitY, top);
                if (level == rows.Length - 1)
                {
                    using (_Mesh.At(Vector3.UnitY * Height, pitch: 90))
                        _Mesh.Emboss(_Metal.Shade(0.6f), Icons.Get(_Look.Emblem), 0.66f, 0.025f);
                }
            }
        }

        static Vector3[] Plan(float y, float inset) => Oblong(Width / 2 - inset, Length / 2 - inset, 0.05f, at => new(at.X, y, at.Y));
    }

    void GearHeap(int heap)
    {
        const float Thickness = 0.34f;
        using (_Mesh.At(new Vector3(0, 0.98f, -0.2f), yaw: 14, pitch: 14, roll: 9))
            Gear(_Metal, 1, Thickness);
        foreach (var (index, place) in _Places.Take(2 * heap).Index())
        {
            // A gear is as thick as two coins, so half the count, rounded up, keeps the stacks
            // about as high: 4 coins become 2 gears, both 0.68 high, and 11 become 6.
            for (int gear = 0; gear < (_StackHeights[index] + 1) / 2; gear++)
            {
                var centre = new Vector3(place.X * 1.1f, (gear + 0.5f) * Thickness, place.Y * 1.1f);
                // Six degrees per gear keep the teeth of a stack, which are 40 degrees apart, from
                // lining up. Stacks 2, 5 and 8 are bare metal; the others take the field's colour
                // with a plain surface.
                using (_Mesh.At(centre, yaw: 6 * gear + 17 * index, pitch: 90))
                    Gear(index % 3 == 2 ? _Metal : _Field with { Surface = Surface.Plain }, 0.76f, Thickness * 0.96f);
            }
        }
    }

    void CellHeap(int heap)
    {
        const float Radius = 0.62f, Height = 2;
        var glow = _Field with { Surface = Surface.Lamp };
        // The cell in the middle is there for any heap, and each step adds a pair: 1, 3, 5, 7 and
        // 9 cells.
        foreach (var place in _Places.Take(2 * (heap - 1)).Select(place => place * 1.15f - Vector2.UnitY * 0.3f).Prepend(Vector2.Zero))
        {
            using var placed = _Mesh.At(new Vector3(place.X, 0, place.Y), roll: heap == 1 ? -14 : 0);
            _Mesh.Lathe(glow, Vector3.Zero, Vector3.UnitY, RoundSides / 2, new(0.2f, Radius * 0.88f), new(Height - 0.2f, Radius * 0.88f));
            foreach (float y in (float[])[0.17f, Height - 0.17f])
            {
                using (_Mesh.At(Vector3.UnitY * y, pitch: 90))
                    Blank(RoundSides / 2, Radius, 0.34f);
            }

            _Mesh.Post(_Metal, Vector3.UnitY * (Height - 0.1f), 0.26f, 0.24f, sides: RoundSides / 2);
            using (_Mesh.At(new Vector3(0, Height / 2, -Radius * 0.9f)))
                _Mesh.Emboss(_Metal, Icons.Get(_Look.Emblem), 1.05f, 0.07f);
        }
    }

    void KeyRing(int heap)
    {
        const float Spread = 24, Shaft = 2.5f;
        int count = heap == 1 ? 1 : heap + 1;
        for (int i = 0; i < count; i++)
        {
            float fromMiddle = i - (count - 1) / 2f;
            // In degrees. A single key swings by 38; three swing by about -2, 22 and 46, as the
            // common lean shrinks when the fan grows.
            float swing = 38 / MathF.Sqrt(count) + fromMiddle * Spread;
            using var hung = _Mesh.At(new Vector3(0, 3.4f, 0.3f * MathF.Abs(fromMiddle + 0.25f)), yaw: 12, pitch: 24, roll: swing);
            // Has to come after the swing: the shift then runs along the turned key, so the bows
            // spread round the common pivot instead of lying on top of each other.
            using var lowered = _Mesh.At(new Vector3(0, count > 1 ? -0.9f : 0, 0));
            Medal(8, 0.74f);
            _Mesh.Lathe(_Metal, Vector3.Zero, -Vector3.UnitY, RoundSides / 4,
                new(0.62f, 0.12f), new(0.76f, 0.23f), new(0.86f, 0.23f), new(0.92f, 0.13f), new(1.02f, 0.19f), new(1.1f, 0.13f),
                new(1.16f, 0.125f), new(Shaft, 0.125f), new(Shaft + 0.1f, 0.08f), new(Shaft + 0.13f, 0));
            // Heights above the lower end of the shaft, and how far each bit reaches from the
            // axis. They are 0.22 apart and 0.23 high, so neighbours overlap by 0.01 and leave no
            // slit.
            foreach (var (y, reach) in (ReadOnlySpan<(float, float)>)[(0.2f, 0.62f), (0.42f, 0.4f), (0.64f, 0.56f)])
            {
                using (_Mesh.At(new Vector3(reach / 2, y - Shaft, 0)))
                    Slab(_Metal, reach / 2, 0.115f, 0.07f, corner: 0.03f);
            }
        }
    }

    void MedalFan(int heap)
    {
        int sides = _Look.Form == ValuableForm.Badge ? 6 : RoundSides;
        foreach (var place in _Places.Take(heap - 1).Select(place => place * 0.7f).Prepend(Vector2.Zero))
        {
            using (_Mesh.At(new Vector3(place.X * 1.3f, 1 + place.Y * 0.3f, place.Y), yaw: 16, pitch: 10))
                Medal(sides, 1);
        }
    }

    void Ticket()
    {
        using var leaning = _Mesh.At(Vector3.UnitY * 1.4f, yaw: 16, pitch: 12, roll: 9);
        Slab(_Metal, 1.5f, 1, 0.07f, corner: 0.2f);
        Slab(_Field, 1.38f, 0.88f, 0.085f, corner: 0.15f);
        using (_Mesh.At(new Vector3(-0.55f, 0, -0.085f)))
            _Mesh.Emboss(_Metal, Icons.Get(_Look.Emblem), 1.35f, 0.06f);
        for (int line = 0; line < 3; line++)
        {
            // Half lengths of 0.44, 0.35 and 0.26. The centre moves along with them, so the three
            // bars begin at x = 0.28.
            float half = 0.44f - 0.09f * line;
            using (_Mesh.At(new Vector3(0.28f + half, 0.32f - 0.32f * line, 0)))
                Slab(_Metal, half, 0.065f, 0.12f, corner: 0.02f);
        }
    }

    void Medal(int sides, float radius)
    {
        float thickness = 0.22f * radius;
        Blank(sides, radius, thickness);
        // This depth of 0.3 thicknesses is that of the sunken field in Blank; the two must change
        // together, or the emblem would float or sink.
        using (_Mesh.At(-Vector3.UnitZ * thickness * 0.3f))
            _Mesh.Emboss(_Metal, Icons.Get(_Look.Emblem), radius * (sides < 8 ? 1.05f : 1.25f), 0.07f * radius);
    }

    /// <summary>A disc or a polygon across the z axis, with a raised rim.</summary>
    void Blank(int sides, float radius, float thickness)
    {
        float face = -thickness / 2, field = -thickness * 0.3f, bevel = 0.045f * radius;
        // Starts at the edge of the sunken field, climbs to the rim and goes down the side to the
        // back. The back gets no face, so a blank has to show its front.
        Vector2[] profile =
        [
            new(field, radius * 0.8f), new(face, radius * 0.85f), new(face, radius - bevel), new(face + bevel, radius),
            new(-face - bevel, radius), new(-face, radius - bevel),
        ];
        float[] even = [.. Enumerable.Repeat(1f, sides)];
        Turned(_Metal, profile, even, smooth: sides > 8);
        _Mesh.Face(_Field, -Vector3.UnitZ, Ring(profile[0], even));
    }

    void Gear(Finish finish, float radius, float thickness)
    {
        const int Teeth = 9;
        float face = -thickness / 2, bevel = 0.05f * radius;
        float[] tooth = [0.78f, 0.78f, 0.8f, 1, 1, 1, 0.8f, 0.78f];
        float[] teeth = [.. Enumerable.Repeat(tooth, Teeth).SelectMany(reach => reach)];
        // A circle with as many corners as the toothed ring, 9 * 8 = 72, because Band joins
        // corners by index.
        float[] round = [.. teeth.Select(_ => 1f)];
        Vector2 hub = new(face, radius * 0.62f), edge = new(face, radius - bevel);
        Band(finish, Ring(hub, round), Ring(edge, teeth), smooth: false);
        Turned(finish, [edge, new(face + bevel, radius), new(-face, radius)], teeth, smooth: false);
        // Runs from the back through the hole, over a raised collar and a groove, and ends at hub,
        // where the front face begins. As face is negative, factors above 1 lie before the front
        // face and those below 1 behind it.
        Vector2[] boss =
        [
            new(-face, radius * 0.28f), new(face * 1.1f, radius * 0.28f), new(face * 1.3f, radius * 0.32f),
            new(face * 1.3f, radius * 0.42f), new(face * 0.5f, radius * 0.47f), new(face * 0.5f, radius * 0.57f), hub,
        ];
        Turned(finish, boss, round, smooth: true);
    }

    /// <summary>A plate across the z axis, with cut corners and a bevel; all three sizes are halves.</summary>
    void Slab(Finish finish, float width, float height, float thickness, float corner)
    {
        const float Bevel = 0.03f;
        Vector3[] front = Plan(-thickness, Bevel);
        _Mesh.Facets(finish, Plan(thickness, 0), Plan(Bevel - thickness, 0), front);
        _Mesh.Face(finish, -Vector3.UnitZ, front);

        Vector3[] Plan(float z, float inset) => Oblong(width - inset, height - inset, corner, at => new Vector3(at, z));
    }

    /// <param name="profile">Pairs of z and radius, from the middle of the front outwards and then back.</param>
    /// <param name="reaches">For each corner around the axis, the share of the radius at which it lies.</param>
    void Turned(Finish finish, Vector2[] profile, float[] reaches, bool smooth)
    {
        // Neighbouring bands share the place of a ring but not its vertices, so the edge between
        // them stays sharp; smooth blends around the axis alone.
        for (int i = 0; i + 1 < profile.Length; i++)
            Band(finish, Ring(profile[i], reaches), Ring(profile[i + 1], reaches), smooth);
    }

    void Band(Finish finish, Vector3[] inner, Vector3[] outer, bool smooth)
    {
        for (int i = 0; i < inner.Length; i++)
        {
            int next = (i + 1) % inner.Length;
            // A smooth corner gets the sum of the normals of the two sides that meet there, so the
            // next quad arrives at the same one. Otherwise the whole quad uses the normal of its
            // own side.
            Vector3 from = smooth ? Normal(i - 1) + Normal(i) : Normal(i), to = smooth ? Normal(i) + Normal(next) : Normal(i);
            _Mesh.Quad(_Mesh.Add(inner[i], from, finish), _Mesh.Add(inner[next], to, finish), _Mesh.Add(outer[next], to, finish),
                _Mesh.Add(outer[i], from, finish));
        }

        Vector3 Normal(int side)
        {
            int from = (side + inner.Length) % inner.Length, to = (side + 1) % inner.Length;
            // The cross product of the diagonals still works when one edge of the quad has shrunk
            // to a point. The order of the rings sets its sign: it points to -z when the outer
            // ring is the wider one at the same z, so a reversed profile would be lit from the
            // wrong side.
            return Vector3.Normalize(Vector3.Cross(outer[to] - inner[from], outer[from] - inner[to]));
        }
    }

    static Vector3[] Ring(Vector2 point, float[] reaches) =>
    [
        .. reaches.Select((reach, i) =>
        {
            // The quarter turn puts the first corner straight up. With 6 or 8 sides another one
            // then points straight down, which is where the shaft of a key begins.
            var (sin, cos) = MathF.SinCos(MathF.Tau * (0.25f + (float)i / reaches.Length));
            return new Vector3(cos * point.Y * reach, sin * point.Y * reach, point.X);
        }),
    ];

    /// <summary>
    /// Goes round from +x by way of +y, in the same direction as Ring. The cut must be smaller than
    /// both half sizes, or neighbouring corners would pass each other.
    /// </summary>
    static Vector3[] Oblong(float x, float y, float corner, Func<Vector2, Vector3> place) =>
    [
        place(new(x, corner - y)), place(new(x, y - corner)), place(new(x - corner, y)), place(new(corner - x, y)),
        place(new(-x, y - corner)), place(new(-x, corner - y)), place(new(corner - x, -y)), place(new(x - corner, -y)),
    ];
}
