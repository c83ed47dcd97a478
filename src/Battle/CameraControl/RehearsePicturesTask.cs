using Quill.Tasks;
using Vantor.Drawing;
using Vantor.Entities;
using VantorDI;
using Zeph.Net.Pawns;
using Zeph.Physics;
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

/// <summary>
/// Draws small pictures behind the loading screen: from where the player will look and, for a boat that dives, from under water. Some
/// drivers finish a shader only when it first draws the real thing.
/// </summary>
public sealed class RehearsePicturesTask : AutoCompletedTask
{
    const int Width = 160, Height = 90;
    const float Depth = 3;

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
        var host = new SceneObject("Rehearsal");
        host.Transform.SetPose(position, rotation);
        var camera = MainCamera.AddLens(host);
        camera.Enabled = false;
        camera.Target = new RenderTarget(Width, Height);
        camera.DrawNow();
        camera.Target.DisposeWhole();
        host.DestroyNow();
    }
}
