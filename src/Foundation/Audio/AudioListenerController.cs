namespace Zeph.Audio;

/// <summary>The player's ears. They follow the main camera, and stay where they are while there is none.</summary>
public sealed class AudioListenerController : Component
{
    public Transform? Target { get; private set; }

    public void Attach(Transform target) => Target = target;

    [UnusedByGame]
    public void Detach() => Target = null;

    protected override void OnCreated() => App.Current.Sound.Listener = Transform;

    protected override void OnFrame()
    {
        if (Target.IsAlive())
            Transform.SetPose(Target.Position, Target.Rotation);
    }
}
