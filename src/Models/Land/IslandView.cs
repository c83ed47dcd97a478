using System.Collections;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;

namespace Zeph.Models.Land;

/// <summary>
/// Shows an island with its plants and tells the sea of its shallows. A worker thread makes the meshes; without a window there are none.
/// </summary>
public sealed class IslandView : Component
{
    /// <summary>Trees are left out beyond this many times the distance at which ships lose their detail.</summary>
    const float TreeDistances = 8;

    /// <summary>How many metres the edges of banks waver around a harbour, to hide the straight lines of its dredged basin.</summary>
    const float BankDrift = 8;

    public required Terrain Terrain { get; init; }
    public required Island Island { get; init; }

    /// <summary>True once its meshes are complete.</summary>
    public bool IsReady { get; private set; }

    protected override void OnCreated()
    {
        IsReady = !App.HasScenery;
        if (!IsReady)
            Start(Show());
    }

    IEnumerator Show()
    {
        float density = App.Graphics.Quality.EffectDensity;
        var making = App.Workers.Run(() => LandLibrary.Of(Terrain, Island, density));
        yield return making;
        IsReady = true;
        var model = making.Result;
        var ground = Object.Add(new IslandRenderer
        {
            Mesh = model.Ground, Patches = model.GroundPatches, FarMesh = model.FarGround, Material = ModelMaterials.Land,
        });
        var plants = Object.Add(new IslandRenderer
        {
            Mesh = model.Plants.Near, Patches = model.PlantPatches, FarMesh = model.Plants.Far, Material = ModelMaterials.Foliage,
            MaxDetailDistances = TreeDistances,
        });
        Terrain.Map.Ground.Apply(ground.Values);
        plants.Values.Set("_Snow", Terrain.Map.Ground.Snow);
        if (model.Ice is var (near, far))
            Object.Add(new MeshRenderer { Mesh = near, FarMesh = far, Material = ModelMaterials.Ice, MaxDetailDistances = TreeDistances });
        bool isDredged = Terrain.Map.Harbours.Any(harbour => Vector2.Distance(harbour.Place, Island.Place) < Terrain.Reach(Island));
        float drift = isDredged ? BankDrift : 0;
        Object.Add(new Shallows
        {
            Radius = Terrain.Reach(Island),
            Height = (x, z) => ShownHeight(model.Heights, new Vector2(x, z), drift),
        });
    }

    /// <summary>The height of the ground as the water's colour shows it.</summary>
    static float ShownHeight(HeightGrid heights, Vector2 place, float drift)
    {
        const float Scale = 0.055f, Shore = 1.2f;
        if (drift == 0)
            return heights.HeightAt(place);
        var way = new Vector2(Relief.SignedNoise(place * Scale, 2, 51), Relief.SignedNoise(place * Scale, 2, 52));
        return heights.HeightAt(place + way * drift * Maths.Clamp01(-heights.HeightAt(place) / Shore));
    }
}
