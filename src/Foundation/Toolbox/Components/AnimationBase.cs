using System.Collections;

namespace Quill.Toolbox.Components;

/// <summary>An animation that is a routine over some data.</summary>
public abstract class AnimationBase<T>
{
    protected T? Data { get; private set; }

    public virtual void Setup(T data) => Data = data;

    public abstract IEnumerator AnimationRoutine(Action? animationFinished);
}

/// <summary>How many seconds an animation lasts, and how far it has come at each share of them.</summary>
public sealed record AnimationData(float AnimationTime, Curve FractionCurve);
