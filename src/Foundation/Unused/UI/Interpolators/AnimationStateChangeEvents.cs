using Quill.Signals;
using Vantor.Animation;
using Zeph.Signals;

namespace Zeph.UI.Interpolators;

/// <summary>Fires a signal whenever the animator on its object enters or leaves a state.</summary>
[ExecutionOrder(-1)]
[UnusedByGame]
public sealed class AnimationStateChangeEvents : Component
{
    [Dependency] readonly SignalBus? _SignalBus;

    protected override void OnCreated()
    {
        ContainerHolder.Container.Inject(this);
        var animator = Object.Require<Animator>();
        animator.StateEntered += state => _SignalBus?.FireSignal(new EnterAnimationFinishedSignal(state));
        animator.StateLeft += state => _SignalBus?.FireSignal(new ExitAnimationFinishedSignal(state));
    }
}
