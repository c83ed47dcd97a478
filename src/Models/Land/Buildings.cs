/*
 * Turns a kind of prop into geometry in the mesh's current frame, with the ground at y = 0. Build
 * chooses the builder; houses and cabins take colours and shape from the map's BuildingStyle, and
 * Gabled supplies walls and roof for several of them. The random sequence is passed by reference,
 * so that each building continues where the last one stopped instead of repeating it. Lighthouse
 * stands apart: it takes its own foot and height and draws nothing at random.
 */
namespace Zeph.Models.Land;

/// <summary>What the houses of a map are made of; colours are linear.</summary>
public sealed record BuildingStyle
{
    public IReadOnlyList<Vector3> Walls { get; init; } =
        [new(0.5f, 0.48f, 0.42f), new(0.46f, 0.35f, 0.2f), new(0.42f, 0.24f, 0.17f), new(0.32f, 0.37f, 0.4f)];
    public Surface Surface { get; init; } = Surface.Plain;
    public Vector3 Roof { get; init; } = new(0.15f, 0.045f, 0.024f);

    /// <summary>How high the roofs stand over the walls; 0 for flat ones.</summary>
    public float Gable { get; init; } = 0.42f;

    /// <summary>The share of flat roofs that carry a dome.</summary>
    public float Domes { get; init; }
    public int MostStoreys { get; init; } = 3;
}

/// <summary>Builds houses and towers around the frame's origin, facing +z. They reach into the ground, for slopes.</summary>
static class Buildings
{
    /// <summary>
    /// Serves both as the height of a storey and as the width of a window bay, which keeps the
    /// windows in a square grid.
    /// </summary>
    const float Storey = 0.42f;

    public static readonly Finish Concrete = new(new Vector3(0.16f, 0.157f, 0.148f), Surface.Masonry);
    public static readonly Finish Timber = new(new Vector3(0.13f, 0.085f, 0.045f), Surface.Planks);

    static Vector3 Up => Vector3.UnitY;

    public static void House(MeshBuilder mesh, ref SeededRandom random, BuildingStyle style)
    {
        // The upper bound is left out, hence the + 1: MostStoreys of 3 gives two or three storeys,
        // and 1 gives one. Three to five bays make a house 1.26 to 2.1 wide.
        int storeys = random.Range(Math.Min(2, style.MostStoreys), style.MostStoreys + 1), bays = random.Range(3, 6);
        var size = new Vector3(bays * Storey, storeys * Storey, random.Range(1.2f, 1.6f));
        var walls = new Finish(random.Pick(style.Walls) * random.Range(0.55f, 0.85f), style.Surface);
        var roof = new Finish(style.Roof * random.Range(0.6f, 1.15f), Surface.Planks);
        if (style.Gable > 0)
        {
            Gabled(mesh, walls, roof, size, style.Gable);
            // The chimney starts at the top of the walls, inside the roof. With the default gable
            // of 0.42 it stands 0.18 above the ridge.
            mesh.Box(Concrete, new(size.X * 0.25f, size.Y, 0.2f), new(0.15f, 0.6f, 0.15f));
        }
        else
            Flat(mesh, ref random, walls, roof.As(Surface.Plain), size, style.Domes);

        for (int wall = 0; wall < 4; wall++)
        {
            using var facing = mesh.At(Vector3.Zero, yaw: wall * 90);
            // Even walls are the front and back, with a window for each bay; odd ones are the
            // gable ends, with two in each storey.
            int across = wall % 2 == 0 ? bays : 2;
            for (int i = 0; i < across * storeys; i++)
            {
                // Windows are numbered along the row, then upwards, and centred on the wall. With
                // three across, number 4 is the middle one of the second row: x = 0, y = 0.24 +
                // 0.42 = 0.66. The last 0.02 keeps the pane in front of the wall.
                var middle = new Vector3((i % across - (across - 1) / 2f) * Storey, 0.24f + i / across * Storey,
                    (wall % 2 == 0 ? size.Z : size.X) / 2 + 0.02f);
                mesh.Panel(random.Chance(0.2f) ? Finish.WarmLamp.Shade(0.12f) : Finish.Glass, middle, 0.15f, 0.2f);
            }
        }
    }

    /// <summary>Walls under a roof whose ridge runs along x.</summary>
    public static void Gabled(MeshBuilder mesh, Finish walls, Finish roof, Vector3 size, float gable)
    {
        // The base is lowered by 1.2 and the height raised by as much, so the walls still end at
        // size.Y.
        mesh.Box(walls, -Up * 1.2f, size + Up * 1.2f);
        Vector3 eave = new(size.X / 2, size.Y, size.Z / 2), ridge = new(size.X / 2, size.Y + gable, 0);
        // The box ends at the eaves; this triangle closes the wall up to the ridge, and is
        // mirrored to the other end.
        mesh.BothSides(() => mesh.Face(walls, Vector3.UnitX, eave, ridge, eave.WithZ(-eave.Z)));
        // The roof overhangs the gable ends by 0.08 and the eaves by 0.1, and its ridge lies 0.03
        // above that of the walls so that they don't show through.
        Vector3 low = eave + new Vector3(0.08f, -0.02f, 0.1f), high = ridge + new Vector3(0.08f, 0.03f, 0);
        foreach (float z in (float[])[low.Z, -low.Z])
            mesh.Sheet(roof, low.WithZ(z), high, high.WithX(-high.X), new Vector3(-low.X, low.Y, z));
    }

    /// <summary>A tower with a gallery and a lamp; its first storey is a fifth of the height.</summary>
    public static void Lighthouse(MeshBuilder mesh, Vector3 foot, float height, Finish band, Finish lamp)
    {
        const int Bands = 5;
        // From here on all measures are shares of the height. The cap ends at 0.9 + 0.1 = 1, so
        // the tower is exactly as high as asked.
        using var scaled = mesh.At(foot, scale: height);
        for (int i = 0; i < Bands; i++)
            mesh.Post(i % 2 == 1 ? band : Finish.White, Up * i * 0.16f, 0.16f, 0.125f - i * 0.01f, 0.115f - i * 0.01f, 18);
        mesh.Post(Finish.White, Up * 0.78f, 0.03f, 0.08f, 0.115f, 18);
        mesh.Railing(new Prism(Vector3.Zero, new Vector3(0.21f), Cut: 0.06f).Plan(0.81f), 0.035f);
        mesh.Post(lamp, Up * 0.81f, 0.09f, 0.045f, sides: 10);
        mesh.Lathe(band, Up * 0.9f, Up, 12, new(0, 0.075f), new(0.05f, 0.03f), new(0.1f, 0));
        for (int i = 0; i < 6; i++)
        {
            using var turned = mesh.At(Vector3.Zero, yaw: i * 60);
            mesh.Rod(Finish.Steel, new(0, 0.81f, 0.058f), new(0, 0.9f, 0.058f), 0.005f);
            // One window for each turn makes them wind up the tower. The wall recedes by 0.0625
            // for each unit of height, thus 0.0072 for a step of 0.115, and the panes keep 0.003
            // in front of it.
            mesh.Panel(Finish.Glass, new(0, 0.08f + i * 0.115f, 0.123f - i * 0.0072f), 0.022f, 0.04f);
        }
    }

    public static void Build(Prop prop, MeshBuilder mesh, ref SeededRandom random, BuildingStyle style)
    {
        switch (prop)
        {
            case Prop.House: House(mesh, ref random, style); break;
            // The copy limits only this house to one storey; the map's style stays as it is.
            case Prop.Cottage: House(mesh, ref random, style with { MostStoreys = 1 }); break;
            case Prop.Cabin: Cabin(mesh, ref random, style); break;
            case Prop.Hut: Hut(mesh); break;
            case Prop.Shed: Gabled(mesh, Timber.Shade(1.2f), Timber.Shade(0.6f), new(1.5f, 0.5f, 1), 0.3f); break;
            case Prop.Boat: Boat(mesh, ref random); break;
            case Prop.SaltHeap: SaltHeap(mesh, ref random); break;
            case Prop.DryingRack: DryingRack(mesh); break;
            // Any other prop becomes a concrete slab, 0.5 of it in the ground and 0.25 above.
            default: mesh.Box(Concrete.Shade(1.3f), -Up * 0.5f, new(0.18f, 0.75f, 1.3f)); break;
        }
    }

    static void Flat(MeshBuilder mesh, ref SeededRandom random, Finish walls, Finish roof, Vector3 size, float domes)
    {
        // Starting at -1.2 with 1.3 added, the block ends 0.1 above size.Y. The dome's rim at 0.08
        // and the rooftop room's base at 0 therefore lie inside it, and no gap can show.
        mesh.Block(walls, new Prism(-Up * 1.2f, size + Up * 1.3f, 0.03f, 0.03f, 0.03f), walls.Shade(0.8f));
        if (random.Chance(domes))
            mesh.Lathe(roof, Up * (size.Y + 0.08f), Up, 14, new(0, 0.46f), new(0.2f, 0.43f), new(0.36f, 0.3f), new(0.46f, 0.1f),
                new(0.5f, 0));
        else
            mesh.Box(walls, new(size.X * 0.2f, size.Y, -size.Z * 0.15f), new(size.X * 0.4f, 0.34f, size.Z * 0.5f));
    }

    /// <summary>A wooden house on piles with white corners.</summary>
    static void Cabin(MeshBuilder mesh, ref SeededRandom random, BuildingStyle style)
    {
        var size = new Vector3(random.Range(1.5f, 2.3f), 0.62f, 1.15f);
        var walls = new Finish(random.Pick(style.Walls) * random.Range(0.8f, 1.1f), style.Surface);
        Gabled(mesh, walls, new Finish(style.Roof, Surface.Slats), size, 0.55f);
        foreach (var corner in Vectors.SquareCorners)
            mesh.Box(Finish.White, (corner * size.XZ() / 2).AtHeight(0), new(0.07f, size.Y, 0.07f));
        // Windows start 0.35 from the left end and stop at least 0.2 before the right one. A width
        // of 1.5 gets three, at -0.4, 0.05 and 0.5.
        for (float x = 0.35f - size.X / 2; x < size.X / 2 - 0.2f; x += 0.45f)
        {
            mesh.Panel(Finish.White, new(x, 0.34f, size.Z / 2 + 0.015f), 0.25f, 0.25f);
            // The lit pane is smaller than the white one and 0.01 before it, which leaves a white
            // frame 0.03 wide.
            mesh.Panel(Finish.WarmLamp.Shade(0.1f), new(x, 0.34f, size.Z / 2 + 0.025f), 0.19f, 0.19f);
        }
    }

    static void Hut(MeshBuilder mesh)
    {
        foreach (var post in Vectors.SquareCorners.Select(corner => corner * new Vector2(0.5f, 0.4f)))
            mesh.Rod(Timber, post.AtHeight(-0.5f), post.AtHeight(0.7f), 0.035f);
        mesh.Box(Timber, Up * 0.16f, new(1.1f, 0.05f, 0.9f));
        mesh.Box(new Finish(new Vector3(0.24f, 0.18f, 0.09f), Surface.Planks), Up * 0.2f, new(0.95f, 0.4f, 0.7f));
        // The roof's rim is at 0.55, a little below the top of the walls at 0.6, and the posts end
        // inside the cone.
        mesh.Lathe(new Finish(new Vector3(0.2f, 0.15f, 0.075f), Surface.Slats), Up * 0.55f, Up, 9, new(0, 0.95f), new(0.75f, 0));
    }

    /// <summary>A heap with the slope of poured salt, and a crest rounded by wind and rain.</summary>
    static void SaltHeap(MeshBuilder mesh, ref SeededRandom random)
    {
        // The profile is 0.66 high before scaling, so heaps are about 0.23 to 0.43 high, and sunk
        // by 0.05.
        using var scaled = mesh.At(-Up * 0.05f, scale: random.Range(0.35f, 0.65f));
        mesh.Lathe(new Finish(new(0.43f, 0.42f, 0.4f), Surface.Stone), Vector3.Zero, Up, 14, new(0, 1.15f), new(0.16f, 0.84f),
            new(0.52f, 0.32f), new(0.63f, 0.14f), new(0.66f, 0));
    }

    static void Boat(MeshBuilder mesh, ref SeededRandom random)
    {
        Vector3[] paints = [new(0.4f, 0.42f, 0.4f), new(0.05f, 0.15f, 0.25f), new(0.3f, 0.05f, 0.03f), new(0.04f, 0.2f, 0.15f)];
        using var lying = mesh.At(Up * 0.02f, roll: random.Range(-14f, 14f));
        var hull = new Prism(Vector3.Zero, new(0.42f, 0.2f, 1.3f), -0.08f, 0, -0.07f, 0.05f, new Vector2(0.14f, 0.36f));
        mesh.Block(new Finish(random.Pick(paints)), hull, Timber.Shade(0.7f));
        mesh.Box(Timber, new(0, 0.19f, 0.05f), new(0.5f, 0.04f, 0.1f));
    }

    static void DryingRack(MeshBuilder mesh)
    {
        for (float z = -1; z <= 1; z += 0.5f)
        {
            // Each leg leans from x = 0.5 to the middle; with its mirror image it forms an A whose
            // tip carries the long rod.
            mesh.BothSides(() => mesh.Rod(Timber, new(0.5f, -0.3f, z), new(0, 0.95f, z), 0.022f));
            mesh.Box(new Finish(new Vector3(0.3f, 0.26f, 0.2f)), new(0, 0.42f, z), new(0.55f, 0.2f, 0.3f));
        }

        mesh.Rod(Timber, new(0, 0.95f, -1.1f), new(0, 0.95f, 1.1f), 0.022f);
    }
}
