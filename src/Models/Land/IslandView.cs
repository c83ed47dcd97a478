using System.Collections;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;

namespace Zeph.Models.Land;

/// <summary>
/// Shows an island with its plants and tells the sea of its shallows. A worker thread makes the meshes; without a window nobody does.
/// </summary>
public sealed class IslandView : Component
{
    /// <summary>Trees are left out beyond so many times the distance at which ships lose their detail.</summary>
    const float TreeDistances = 8;

    static readonly GroundColors
        _Warm = new(new(0.34f, 0.285f, 0.19f), new(0.036f, 0.07f, 0.02f), new(0.105f, 0.12f, 0.042f), new(0.125f, 0.124f, 0.115f)),
        _Temperate = new(new(0.23f, 0.205f, 0.16f), new(0.036f, 0.07f, 0.025f), new(0.09f, 0.105f, 0.045f), new(0.12f, 0.123f, 0.122f)),
        _Arctic = new(new(0.1f), new(0.045f, 0.055f, 0.035f), new(0.1f, 0.085f, 0.055f), new(0.065f, 0.07f, 0.08f));

    public required Terrain Terrain { get; init; }
    public required Island Island { get; init; }

    /// <summary>True once there is nothing left to wait for.</summary>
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
        var ground = Object.Add(new MeshRenderer { Mesh = model.Ground, FarMesh = model.FarGround, Material = ModelMaterials.Land });
        var plants = Object.Add(
            new MeshRenderer { Mesh = model.Plants.Near, FarMesh = model.Plants.Far, Material = ModelMaterials.Foliage });
        plants.MaxDistance = TreeDistances * App.Graphics.Quality.DetailDistance;
        Colour(ground.Values);
        plants.Values.Set("_Snow", Snow);
        Object.Add(new Shallows { Radius = Terrain.Reach(Island), Height = (x, z) => model.Heights.HeightAt(new Vector2(x, z)) });
    }

    float Snow => Terrain.Map.Climate == Climate.Arctic ? 1 : 0;

    void Colour(ShaderValues values)
    {
        var colors = Terrain.Map.Climate switch
        {
            Climate.Warm => _Warm,
            Climate.Temperate => _Temperate,
            _ => _Arctic,
        };
        values.Set("_Sand", colors.Sand);
        values.Set("_Grass", colors.Grass);
        values.Set("_DryGrass", colors.DryGrass);
        values.Set("_Rock", colors.Rock);
        values.Set("_Snow", Snow);
    }

    sealed record GroundColors(Vector3 Sand, Vector3 Grass, Vector3 DryGrass, Vector3 Rock);
}
