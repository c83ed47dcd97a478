namespace Zeph.Toolbox;

/// <summary>The moment of each frame at which the camera services work: after everything that they follow has moved.</summary>
[ExecutionOrder(95)]
public sealed class CameraUpdatePoint : Component, ISceneSetting
{
    public event Action? OnUpdate;

    protected override void OnLateFrame() => OnUpdate.RaiseEach();
}
