using Vantor.Drawing;
using Zeph.Items;

namespace Zeph.Hud.Results;

/// <summary>
/// A still picture of a ship from its starboard bow. It is drawn once, with its own light, since a battle may end at night.
/// </summary>
public sealed class ShipPortrait : Widget
{
    const string LayerName = "Portrait";
    const float FieldOfView = 8, Yaw = -118, Pitch = 9, SpareRoom = 1.04f;

    /// <summary>Degrees by which the light comes from the side and from above the camera.</summary>
    const float LightAside = 25, LightAbove = 30;

    /// <summary>The picture is drawn finer than it is shown, which smooths the masts.</summary>
    const int PixelsPerUnit = 3;

    /// <summary>The weather's own exposure would bleach a ship that is lit like this.</summary>
    static readonly PostEffects _Daylight = new() { Exposure = 0.46f, Gain = Vector3.One, Lift = Vector3.Zero, Saturation = 1, Contrast = 1 };

    readonly RenderTarget _Target;
    ResultPlayerData? _Waiting;

    public ShipPortrait(IElement parent, int width, int height)
    {
        _Target = new RenderTarget(width * PixelsPerUnit, height * PixelsPerUnit);
        parent.Box("portrait").Sized(width, height).Add(this);
        this.Plate(Palette.Info.WithAlpha(0.3f)).Stretch(-16).Blend = Blend.Glow;
        this.Box("picture").Stretch().Add(new Image { Texture = _Target.Texture });
    }

    public void Show(ResultPlayerData player) => _Waiting = player;

    protected override void OnLateFrame()
    {
        // Without a window models have no meshes.
        if (_Waiting is { } player && App.Window is not null)
            Draw(player);
        _Waiting = null;
    }

    protected override void OnDestroyed() => _Target.Dispose();

    /// <summary>The model, the light and the camera exist only while this picture is drawn, so no other camera ever sees them.</summary>
    void Draw(ResultPlayerData player)
    {
        int layer = LayerTable.NumberOf(LayerName);
        var studio = new SceneObject("Portrait");
        var model = ItemModels.FittedShip(player.Ship, studio, player.Fitted);
        ItemModels.Paint(model, player.Camouflage);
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
        var light = new SceneObject("Light", studio).Add(new Light());
        light.Transform.Rotation = Rotations.Euler(LightAbove, Yaw - LightAside, 0);
        studio.Add(new PostVolume { Effects = _Daylight });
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
