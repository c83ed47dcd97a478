/*
 * Fills one mesh with the plants, stones and ice of an island. Build runs Sow for one kind after
 * another; Sow picks random spots, reads their height from the grid and offers them to a planting
 * method, which either refuses or adds its shape to _Mesh and returns true. Spots are measured
 * from the island's middle, so island.Place is added wherever the terrain is asked. The kinds
 * share _Random, so an added or reordered draw changes what is planted after it.
 */
using Zeph.Models.Building;

namespace Zeph.Models.Land;

/// <summary>Plants an island: woods, palms behind warm beaches, boulders on shores and under walls, ice along arctic ones.</summary>
sealed class Vegetation(Terrain terrain, Island island, HeightGrid grid)
{
    /// <summary>
    /// Reached at a radius of about 77 m, where 0.7 times its square makes 4200. TreeSize grows
    /// from 85 m to 136 m.
    /// </summary>
    const int MostTrees = 4200;

    static readonly Vector3 _DarkLeaves = new(0.022f, 0.05f, 0.012f), _LightLeaves = new(0.085f, 0.115f, 0.024f);
    static readonly Finish _Bark = new(new Vector3(0.11f, 0.08f, 0.05f));

    readonly MeshBuilder _Mesh = new();
    readonly Climate _Climate = terrain.Map.Climate;
    /// <summary>
    /// Cannot be readonly, because Lump advances it by ref.
    /// </summary>
    SeededRandom _Random = new(island.Seed);

    /// <summary>A large island has larger trees in place of more.</summary>
    float TreeSize => Math.Clamp(island.Radius / 85, 1, 1.6f);

    public Geometry Build(float share)
    {
        Sow(share * MathF.Min(MostTrees, island.Radius * island.Radius * 0.7f), Woods);
        Sow(share * island.Radius * 3.5f, Boulders);
        if (_Climate != Climate.Temperate)
            Sow(share * island.Radius * 1.6f, _Climate == Climate.Warm ? Palms : Floes);
        return _Mesh.Build();
    }

    /// <summary>A ragged ball of twenty triangles.</summary>
    public static void Lump(MeshBuilder mesh, ref SeededRandom random, Finish finish, Vector3 foot, float radius, float tallness)
    {
        const int Sides = 5;
        var size = new Vector3(radius, radius * tallness, radius);
        // The lowest corner lies one size.Y below the middle, so 0.3 of size.Y sinks beneath the
        // foot.
        var middle = foot + Vector3.UnitY * size.Y * 0.7f;
        float turn = random.Range(0, MathF.Tau);
        // The faces below count on consecutive corner numbers: the top, five of the upper ring,
        // five of the lower ring, then the bottom. The lower ring is turned by half a step, 36
        // degrees.
        int top = Add(Vector3.UnitY * random.Range(0.8f, 1.1f), 1.15f);
        for (int i = 0; i < 2 * Sides; i++)
        {
            bool isUpper = i < Sides;
            var (sin, cos) = MathF.SinCos(turn + (i + (isUpper ? 0 : 0.5f)) * MathF.Tau / Sides);
            float reach = random.Range(0.72f, 1.22f) * (isUpper ? 0.76f : 1);
            Add(new Vector3(cos * reach, (isUpper ? 0.5f : -0.3f) + random.Range(-0.12f, 0.12f), sin * reach), isUpper ? 1 : 0.62f);
        }

        int bottom = Add(-Vector3.UnitY, 0.35f);
        for (int i = 0; i < Sides; i++)
        {
            int upper = top + 1 + i, nextUpper = top + 1 + (i + 1) % Sides;
            mesh.Triangle(top, upper, nextUpper);
            mesh.Quad(upper, upper + Sides, nextUpper + Sides, nextUpper);
            // Closed at the end of each pass, so the next side's upper faces are main geometry
            // again. A model's far mesh leaves out the underside.
            using var underside = mesh.Detail();
            mesh.Triangle(bottom, upper + Sides, nextUpper + Sides);
        }

        int Add(Vector3 direction, float light) =>
            mesh.Add(middle + direction * size, direction + Vector3.UnitY * 0.2f, finish.Shade(light));
    }

    /// <summary>Tries random places until enough of them were taken.</summary>
    void Sow(float wanted, Func<Vector3, bool> plant)
    {
        // Bounds the work where few spots suit. A wish for 2.5 gives 28 tries and up to 3 plants;
        // one below 1 gives no tries at all.
        for (int tries = (int)wanted * 14; wanted > 0 && tries > 0; tries--)
        {
            // Covers the farthest that the ragged outline strays from the circle, 1.3 radii.
            var offset = _Random.InsideUnitCircle() * island.Radius * 1.3f;
            float height = grid.HeightAt(offset);
            if (height > -1 && plant(offset.AtHeight(height)))
                wanted--;
        }
    }

    bool Woods(Vector3 foot)
    {
        if (foot.Y < 0.65f || grid.SlopeAt(foot.XZ()) > 1 || terrain.IsCleared(island.Place + foot.XZ()))
            return false;
        // Outside the Arctic, the 0.02 scatters a few lone trees beyond the woods.
        if (!_Random.Chance(terrain.Forest(island, island.Place + foot.XZ(), foot.Y) + (_Climate == Climate.Arctic ? 0 : 0.02f)))
            return false;
        // From 0.3 to 0.84 before TreeSize. The product of two draws averages a quarter, so small
        // trees prevail.
        float radius = TreeSize * (0.3f + 0.42f * _Random.NextFloat() * _Random.NextFloat() + 0.12f * _Random.NextFloat());
        var leaves = new Finish(Vector3.Lerp(_DarkLeaves, _LightLeaves, _Random.NextFloat() * _Random.NextFloat()), Surface.Leaves);
        if (_Climate == Climate.Arctic || (_Climate == Climate.Temperate && _Random.Chance(0.45f)))
            Fir(foot, radius, leaves with { Color = leaves.Color * new Vector3(0.5f, 0.62f, 1) });
        else
            Tree(foot, radius, leaves);
        return true;
    }

    void Tree(Vector3 foot, float radius, Finish leaves)
    {
        Lump(_Mesh, ref _Random, leaves, foot + Vector3.UnitY * radius * 0.4f, radius, _Random.Range(0.9f, 1.2f));
        // From here on the smaller balls are detail; the far mesh keeps the one large ball.
        using var detail = _Mesh.Detail();
        for (int i = 0; i < (radius > 0.42f * TreeSize ? 2 : 1); i++)
        {
            var beside = foot + (_Random.OnUnitCircle() * radius * 0.75f).AtHeight(radius * 0.1f);
            Lump(_Mesh, ref _Random, leaves.Shade(_Random.Range(0.8f, 1.25f)), beside, radius * _Random.Range(0.55f, 0.8f), 1);
        }
    }

    /// <summary>From afar nobody misses the smallest firs, and a northern map has tens of thousands.</summary>
    void Fir(Vector3 foot, float radius, Finish needles)
    {
        const float SmallFir = 0.42f;
        // TreeSize is in the radius too, so the same share of firs counts as small on an island of
        // any size.
        if (radius >= SmallFir * TreeSize)
        {
            FirCones(foot, radius, needles);
            return;
        }

        using var detail = _Mesh.Detail();
        FirCones(foot, radius, needles);
    }

    void FirCones(Vector3 foot, float radius, Finish needles)
    {
        _Mesh.Lathe(needles.Shade(0.8f), foot, Vector3.UnitY, 6, new(radius * 0.2f, radius * 0.85f), new(radius * 2.2f, radius * 0.15f));
        _Mesh.Lathe(needles, foot, Vector3.UnitY, 5, new(radius * 1.4f, radius * 0.58f), new(radius * 3.4f, 0));
    }

    bool Palms(Vector3 foot)
    {
        if (foot.Y is < 0.3f or > 0.7f || terrain.IsCleared(island.Place + foot.XZ()))
            return false;
        // Stays open until the method returns, so the whole palm is detail.
        using var detail = _Mesh.Detail();
        float height = _Random.Range(1, 1.7f);
        var crown = foot + (_Random.InsideUnitCircle() * 0.35f).AtHeight(height);
        _Mesh.Rod(_Bark, foot, crown, 0.032f);
        var fronds = new Finish(Vector3.Lerp(_DarkLeaves, _LightLeaves, _Random.Range(0.3f, 0.8f)));
        for (int i = 0; i < 8; i++)
        {
            // Fronds stand 45 degrees apart and stray by up to 16, so neighbours keep at least 13
            // degrees between them.
            using var turned = _Mesh.At(crown, yaw: i * 45 + _Random.Range(-16f, 16f), pitch: _Random.Range(-25f, 20f),
                scale: height * 0.42f);
            Vector3 left = new(-0.13f, 0.14f, 0.5f), right = left with { X = 0.13f };
            _Mesh.Sheet(fronds, Vector3.Zero, left, right);
            // The frond rises to 0.14 halfway and its tip hangs at -0.22, which makes the bend.
            _Mesh.Sheet(fronds, left, new Vector3(0, -0.22f, 1), right);
        }

        return true;
    }

    bool Boulders(Vector3 foot)
    {
        // The noise gathers shore boulders in groups, where independent draws would spread them
        // evenly.
        bool isRockyShore = foot.Y is > -0.2f and < 0.55f && Noise.Perlin(foot.X * 0.16f, foot.Z * 0.16f, island.Seed) > 0.6f;
        bool isUnderWall = foot.Y is > 0.55f and < 4 && grid.SlopeAt(foot.XZ()) > 0.8f;
        if (!(isRockyShore || isUnderWall) || terrain.IsCleared(island.Place + foot.XZ()))
            return false;
        var stone = new Finish(new Vector3(0.15f, 0.138f, 0.125f) * _Random.Range(0.7f, 1.3f), Surface.Stone);
        // The cube favours pebbles: a draw of 0.5 gives a radius of 0.18, and only one near 1
        // approaches 0.62.
        float radius = 0.12f + 0.5f * MathF.Pow(_Random.NextFloat(), 3);
        Lump(_Mesh, ref _Random, stone, foot - Vector3.UnitY * radius * 0.25f, radius, 0.66f);
        return true;
    }

    bool Floes(Vector3 foot)
    {
        // Sow has already refused a bed at -1 or deeper, so floes keep to the shallows.
        if (foot.Y > -0.2f)
            return false;
        var ice = new Finish(new Vector3(0.45f, 0.56f, 0.62f));
        var size = new Vector3(_Random.Range(0.6f, 2.4f), _Random.Range(0.25f, 0.5f), _Random.Range(0.6f, 2.4f));
        // The height of the bed is replaced, so that the ice lies at the water's surface, which is
        // at 0, however deep the bed is.
        using var turned = _Mesh.At(foot with { Y = -0.15f }, yaw: _Random.Range(0f, 360f));
        _Mesh.Block(ice,
            new Shapes.Prism(Vector3.Zero, size, 0.1f, 0.05f, 0.05f, size.X * 0.2f, _Random.InsideUnitCircle() * 0.1f + new Vector2(0.2f)));
        return true;
    }
}
