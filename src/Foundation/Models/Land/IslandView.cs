using Vantor.Drawing;
using Vantor.Drawing.Outdoors;

namespace Zeph.Models.Land;

/// <summary>Shows an island with its plants and tells the sea of its shallows. A worker thread makes the meshes; without a window nobody does.</summary>
public sealed class IslandView : Component
{
    /// <summary>Trees are left out beyond so many times the distance at which ships lose their detail.</summary>
    const float TreeDistances = 8;

    public required Terrain Terrain { get; init; }
    public required Island Island { get; init; }

    /// <summary>True once there is nothing left to wait for.</summary>
    public bool IsReady { get; private set; }

    protected override void OnCreated()
    {
        IsReady = App.Window is null;
        if (!IsReady)
            Start(Show());
    }

    System.Collections.IEnumerator Show()
    {
        var making = App.Workers.Run(() => new IslandModel(Terrain, Island));
        yield return making;
        IsReady = true;
        var model = making.Result;
        var ground = Object.Add(new MeshRenderer { Mesh = model.Ground, FarMesh = model.FarGround, Material = ModelMaterials.Land });
        var plants = Object.Add(new MeshRenderer { Mesh = model.Plants.Near, FarMesh = model.Plants.Far, Material = ModelMaterials.Foliage });
        plants.MaxDistance = TreeDistances * App.Graphics.Quality.DetailDistance;
        Colour(ground.Values);
        Colour(plants.Values);
        Object.Add(new Shallows { Radius = Terrain.Reach(Island), Height = (x, z) => model.Heights.HeightAt(new Vector2(x, z)) });
    }

    void Colour(ShaderValues values)
    {
        (Vector3 sand, Vector3 grass, Vector3 dryGrass, Vector3 rock) = Terrain.Map.Climate switch
        {
            Climate.Warm => (new(0.38f, 0.31f, 0.2f), new(0.048f, 0.085f, 0.02f), new(0.13f, 0.145f, 0.042f), new(0.175f, 0.155f, 0.13f)),
            Climate.Temperate => (new(0.26f, 0.225f, 0.17f), new(0.042f, 0.08f, 0.025f), new(0.1f, 0.12f, 0.045f), new(0.15f, 0.145f, 0.135f)),
            _ => ((Vector3, Vector3, Vector3, Vector3))(new(0.1f), new(0.045f, 0.055f, 0.035f), new(0.1f, 0.085f, 0.055f), new(0.075f, 0.078f, 0.085f)),
        };
        values.Set("_Sand", sand);
        values.Set("_Grass", grass);
        values.Set("_DryGrass", dryGrass);
        values.Set("_Rock", rock);
        values.Set("_Snow", Terrain.Map.Climate == Climate.Arctic ? 1f : 0f);
    }
}
