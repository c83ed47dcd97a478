using Vantor.Drawing;
using Vantor.Drawing.Rigs;

namespace Zeph.CameraControl;

/// <summary>The camera through which a scene is seen, and the brain that moves it from one virtual camera to the next.</summary>
public sealed class MainCamera : Component, ISceneSetting
{
    public required Camera Camera { get; init; }
    public required RigBrain Brain { get; init; }

    public static MainCamera Build(SceneObject parent)
    {
        var host = new SceneObject("MainCamera", parent);
        return host.Add(new MainCamera { Camera = host.Add(new Camera()), Brain = host.Add(new RigBrain()) });
    }
}
