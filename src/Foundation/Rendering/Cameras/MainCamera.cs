using Vantor.Drawing;
using Vantor.Drawing.Rigs;
using Zeph.Audio;
using Zeph.Rendering.Passes;

namespace Zeph.Rendering.Cameras;

/// <summary>The camera through which a scene is seen and heard, and the brain that moves it from one virtual camera to the next.</summary>
public sealed class MainCamera : Component, ISceneSetting
{
    public MainCamera(SceneObject parent)
    {
        var host = new SceneObject("MainCamera", parent);
        Camera = AddLens(host);
        Brain = host.Add(new RigBrain());
        host.Add(this);
    }

    public Camera Camera { get; }
    public RigBrain Brain { get; }

    public float Fov => Camera.FieldOfView;

    /// <summary>A camera that draws all that players see.</summary>
    public static Camera AddLens(SceneObject host)
    {
        var camera = host.Add(new Camera());
        camera.Passes.AddRange([new OutlineBuffer().Pass, new UnderwaterPass().Pass]);
        return camera;
    }

    /// <summary>Bottom left, top left, top right, bottom right.</summary>
    public void GetNearFrustumCorners(Span<Vector3> corners) => Camera.GetNearCorners(corners);

    protected override void OnEnabled() => ContainerHolder.Container.Resolve<AudioListenerController>()?.Attach(Transform);
}
