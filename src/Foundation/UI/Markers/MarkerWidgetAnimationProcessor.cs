/*
 * Runs the appearing and disappearing of a MarkerWidget, which calls Show and Hide here.
 * Subclasses start the animation in OnShow and OnHide and say in WaitForHideComplete when it has
 * ended. Hide must end in the owner's FinalizeHide, since that deactivates the widget and returns
 * it to its pool.
 */
using System.Collections;
using Quill.UI.Interpolators;

namespace Quill.UI.Markers;

/// <summary>Animates how a widget appears and disappears, and keeps it out of its pool until it is invisible.</summary>
public abstract class MarkerWidgetAnimationProcessor(MarkerWidget owner)
{
    Routine? _Hiding;

    protected MarkerWidget Owner => owner;

    /// <summary>Whether hiding takes time.</summary>
    protected abstract bool IsContinuous { get; }

    public void Show()
    {
        // A widget can be shown again while it is still fading; the pending routine would
        // otherwise deactivate it and put it in the pool while in use.
        owner.Stop(_Hiding);
        OnShow();
    }

    public void Hide()
    {
        OnHide();
        if (owner.IsDestroyed)
            return;
        // An inactive widget has nothing to animate, so it is finalized at once.
        if (owner.Object.ActiveInHierarchy && IsContinuous)
            _Hiding = owner.Start(FinishHiding());
        else
            owner.FinalizeHide();
    }

    protected abstract void OnShow();

    protected abstract void OnHide();

    protected abstract IEnumerator WaitForHideComplete();

    IEnumerator FinishHiding()
    {
        yield return WaitForHideComplete();
        owner.FinalizeHide();
    }
}

/// <summary>Uses the driver on the widget's object.</summary>
public sealed class UIInterpolatorAnimationProcessor(MarkerWidget owner) : MarkerWidgetAnimationProcessor(owner)
{
    UIInterpolatorDriver? Driver => Owner.Object.Get<UIInterpolatorDriver>();

    protected override bool IsContinuous => Driver is not null;

    protected override void OnShow() => Driver?.SetTargetFraction(1);

    protected override void OnHide() => Driver?.SetTargetFraction(0);

    protected override IEnumerator WaitForHideComplete()
    {
        // A driver that has gone also ends the wait.
        while (Driver is { IsRunning: true })
            yield return null;
    }
}
