using Vantor.Animation;

namespace Zeph.Signals;

/// <summary>An animator has entered a state that reports itself.</summary>
[UnusedByGame]
public readonly record struct EnterAnimationFinishedSignal(AnimatorState AnimatorStateInfo);

/// <summary>An animator has left a state that reports itself.</summary>
[UnusedByGame]
public readonly record struct ExitAnimationFinishedSignal(AnimatorState AnimatorStateInfo);
