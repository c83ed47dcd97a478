using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Items;
using Zeph.Items.Records;

namespace Zeph.Hud.Results;

/// <summary>A still picture of a ship from its starboard bow, drawn once in the light of the scene.</summary>
public sealed class ShipPortrait : Widget
{
    const string LayerName = "Portrait";
    const float FieldOfView = 8, Yaw = -118, Pitch = 9, SpareRoom = 1.04f;

    /// <summary>Degrees between the line of sight and the sunlight.</summary>
    const float SunAside = 25;

    /// <summary>The picture is drawn finer than it is shown, which smooths the masts.</summary>
    const int PixelsPerUnit = 3;

    RenderTarget _Target = null!;
    ShipItem? _Waiting;

    public static ShipPortrait Build(IElement parent, int width, int height)
    {
        var target = new RenderTarget(width * PixelsPerUnit, height * PixelsPerUnit);
        var frame = parent.Box("portrait").Sized(width, height);
        frame.Plate(Palette.Info.WithAlpha(0.3f)).Stretch(-16).Blend = Blend.Glow;
        frame.Box("picture").Stretch().Add(new Image { Texture = target.Texture });
        return frame.Add(new ShipPortrait { _Target = target });
    }

    public void Show(ShipItem ship) => _Waiting = ship;

    protected override void OnLateFrame()
    {
        // Without a window models have no meshes.
        if (_Waiting is { } ship && App.Window is not null)
            Draw(ship);
        _Waiting = null;
    }

    protected override void OnDestroyed() => _Target.Dispose();

    // Model and camera live for this one picture, so no other camera ever sees them.
    void Draw(ShipItem ship)
    {
        int layer = LayerTable.NumberOf(LayerName);
        var studio = new SceneObject("Portrait");
        ItemModels.FittedShip(ship, studio);
        studio.SetLayerOfTree(layer);
        var camera = new SceneObject("Camera", studio).Add(new Camera
        {
            Target = _Target,
            Layers = 1u << layer,
            Background = Color.Clear,
            FieldOfView = FieldOfView,
            Shadows = false,
            PostProcessing = false,
            Enabled = false,
        });
        Frame(camera, studio);
        if (App.Stage.Find<Light>() is { } sun)
            studio.Transform.Rotation = Rotations.Euler(0, (-sun.TowardsSun).Heading() + SunAside - Yaw, 0);
        camera.DrawNow();
        studio.DestroyNow();
    }

    static void Frame(Camera camera, SceneObject studio)
    {
        var bounds = studio.FindAll<Renderer>(Scope.Descendants).Select(renderer => renderer.WorldBounds).ToList();
        var lowest = bounds.Select(box => box.Min).Aggregate(Vector3.Min);
        var highest = bounds.Select(box => box.Max).Aggregate(Vector3.Max);
        var size = highest - lowest;
        float halfHeight = SpareRoom * Math.Max(size.Z / camera.Aspect, size.Y) / 2;
        float distance = halfHeight / MathF.Tan(FieldOfView / 2 * Maths.ToRadians);
        var view = Rotations.Euler(Pitch, Yaw, 0);
        camera.Transform.Rotation = view;
        camera.Transform.Position = (lowest + highest) / 2 - view.Forward() * distance;
    }
}
