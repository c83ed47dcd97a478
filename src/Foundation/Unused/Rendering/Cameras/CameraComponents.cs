using System.Collections;
using Quill.Toolbox;
using Vantor.Drawing;
using Zeph.Rendering.Cameras;

namespace TamberLib.Rendering.Cameras;

/// <summary>Scales a unit quad so that it exactly fills a camera's view at its distance.</summary>
[UnusedByGame]
public sealed class CameraSizedPlane : Component
{
    Camera? _Camera;

    /// <summary>Without this, the camera on the parent is used.</summary>
    public void SetCamera(Camera camera) => _Camera = camera;

    protected override void OnFirstFrame()
    {
        _Camera ??= Object.Parent?.Get<Camera>();
        if (_Camera is not null)
            return;
        Log.Error("CameraSizedPlane needs reference to Camera or be child of Camera");
        Enabled = false;
    }

    protected override void OnFrame()
    {
        if (!_Camera.IsAlive())
            return;
        var distance = Vector3.Distance(Transform.Position, _Camera.Transform.Position);
        var height = 2 * _Camera.HalfView * distance;
        Transform.LocalScale = new Vector3(_Camera.Aspect * height, height, 1);
    }
}

/// <summary>Attaches effects, such as rain, to the main camera; does nothing without one.</summary>
[UnusedByGame]
public sealed class ReplaceOnMainCamera : Component
{
    [Dependency] readonly MainCamera? _MainCamera = null;

    public required IReadOnlyList<Template> VfxPrefabs { get; init; }

    protected override void OnFirstFrame()
    {
        ContainerHolder.Container.Inject(this);
        if (!_MainCamera.IsAlive())
            return;

        foreach (var template in VfxPrefabs)
        {
            var effect = template.BuildDetached();
            effect.Transform.LocalPosition = Vector3.Zero;
            effect.Transform.LocalRotation = Quaternion.Identity;
            effect.SetParent(_MainCamera.Object);
        }
    }
}

/// <summary>A content tool: shows each model alone to the main camera and saves the picture in the data folder, under its name.</summary>
[UnusedByGame]
public sealed class SaveItemIconToPNG : Component
{
    public required IReadOnlyList<SceneObject> Models { get; init; }
    public int Width { get; init; } = 512;
    public int Height { get; init; } = 400;

    public string OurTempSquareImageLocation(string modelName) => App.Data.PathOf($"{modelName}.png");

    public void HideAllModels()
    {
        foreach (var model in Models)
            model.Active = false;
    }

    public void MakeSquarePngFromOurVirtualThingy(int width, int height, string modelName)
    {
        var camera = Camera.Main ?? throw new PlainException("Icons are drawn by the main camera, and the scene has none.");
        using var target = new RenderTarget(width, height, withDepth: true);
        camera.Target = target;
        camera.DrawNow();
        camera.Target = null;
        SafeFile.WriteBytes(OurTempSquareImageLocation(modelName), target.EncodeToPNG());
    }

    protected override void OnFirstFrame() => Start(SaveAll());

    IEnumerator SaveAll()
    {
        foreach (var model in Models)
        {
            HideAllModels();
            model.Active = true;
            yield return Wait.NextFrame;
            MakeSquarePngFromOurVirtualThingy(Width, Height, model.Name);
        }
    }
}
