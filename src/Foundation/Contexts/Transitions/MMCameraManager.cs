using Quill.Signals;
using Vantor.Drawing.Rigs;
using Zeph.Signals;

namespace Zeph.Contexts.Transitions;

/// <summary>Chooses between the two cameras of the matchmaking scene.</summary>
public sealed class MMCameraManager : Component
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    public required RigCamera NearCamera { get; init; }
    public required RigCamera DefaultCamera { get; init; }

    protected override void OnCreated()
    {
        ContainerHolder.Container.Inject(this);
        _SignalBus.Subscribe<SetMMCameraSignal>(Choose, this);
    }

    protected override void OnDestroyed() => _SignalBus.UnSubscribeFromAll(this);

    void Choose(SetMMCameraSignal signal) => (NearCamera.Priority, DefaultCamera.Priority) = signal.IsNear ? (2, 1) : (1, 2);
}
