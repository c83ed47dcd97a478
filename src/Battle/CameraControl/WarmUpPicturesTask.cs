using Quill.Tasks;
using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Vantor.Drawing.Outdoors;
using Zeph.Models;
using Zeph.Net.Pawns;
using Zeph.Physics;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>
/// Draws small pictures behind the loading screen: from where the player will look and, for a boat that dives, from under water. Some
/// drivers finish a shader only when it first draws the real thing, so these include one of everything that only appears in the fight.
/// </summary>
public sealed class WarmUpPicturesTask : AutoCompletedTask
{
    const int Width = 160, Height = 90;
    const float Depth = 3;

    /// <summary>Metres from the lens to the specimens.</summary>
    const float Distance = 10;

    /// <summary>Tiny, since the splash stays for some seconds and nobody may see it.</summary>
    const float SplashRadius = 0.001f;

    [Dependency] readonly World _World = null!;
    [Dependency] readonly LocalPlayerControlProvider _LocalPlayerControlProvider = null!;
    [Dependency] readonly MainCamera? _MainCamera;

    protected override void AutoCompletedRun()
    {
        if (App.Current.Window is null || _MainCamera is null)
            return;
        var eye = _MainCamera.Transform;
        Draw(eye.Position, eye.Rotation);
        if (_LocalPlayerControlProvider.TryGetLocalControlEntity(out var pawn) && _World.Has<ShipDiveData>(pawn))
            Draw(eye.Position.WithY(-Depth), eye.Rotation);
    }

    static void Draw(Vector3 position, Quaternion rotation)
    {
        var host = new SceneObject("Warm-up");
        host.Transform.SetPose(position, rotation);
        var camera = MainCamera.AddLens(host);
        camera.Enabled = false;
        camera.Target = new RenderTarget(Width, Height);
        AddSpecimens(new SceneObject("Specimens", host) { Transform = { LocalPosition = Vectors.Forward * Distance } });
        camera.DrawNow();
        camera.Target.DisposeWhole();
        host.DestroyNow();
    }

    static void AddSpecimens(SceneObject host)
    {
        var place = host.Transform.Position;
        host.Add<Smoke>();
        host.Add(new LineRenderer { Points = { place, place + Vectors.Up } });
        foreach (var material in (Material[])[ModelMaterials.Fading, new("Outline"), new("SmokeScreen"), new("VolumetricLight")])
            host.Add(new MeshRenderer { Mesh = Meshes.Cube, Material = material, CastsShadows = false });
        Sea.Current?.Splash(place, SplashRadius);
    }

    sealed class Smoke : BillboardRenderer
    {
        protected override void Emit(BillboardBatch batch) =>
            batch.Puff(Transform.Position, size: 1, color: Vector3.One, opacity: 1, turn: 0, picture: 0);
    }
}
