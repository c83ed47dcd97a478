using System.Collections;
using Vantor.Drawing;
using Zeph.Models.Land;

namespace Quill.Models.Lights;

/// <summary>Shows a shaft of light along its object's +z, and can turn it. A worker thread bakes its mesh.</summary>
public sealed class LightShaft : Component
{
    static readonly Material _Material = new("VolumetricLight");

    public required VolumetricLight Light { get; init; }
    public Vector3 Color { get; init; } = new(1, 0.82f, 0.55f);

    /// <summary>The ground on which its rays end; null lets them pass through everything.</summary>
    public GroundCast? Ground { get; init; }

    /// <summary>Degrees a second about the upright axis.</summary>
    public float TurningSpeed { get; init; }

    protected override void OnCreated()
    {
        if (App.HasScenery)
            Start(Show());
    }

    protected override void OnFrame()
    {
        if (TurningSpeed != 0)
            Transform.Rotation = Rotations.AngleAxis(TurningSpeed * App.Clock.DeltaTime, Vectors.Up) * Transform.Rotation;
    }

    IEnumerator Show()
    {
        var place = Transform.Matrix;
        var baking = App.Workers.Run(() => Light.Bake(place, Ground));
        yield return baking;
        var shaft = Object.Add(new MeshRenderer { Mesh = baking.Result, Material = _Material, CastsShadows = false });
        shaft.Values.Set("_Light", Color);
    }
}
