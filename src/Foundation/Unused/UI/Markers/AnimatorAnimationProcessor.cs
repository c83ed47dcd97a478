/*
 * Shows and hides a marker by switching a boolean of its animator, which is looked up at each use;
 * without one, the switches do nothing.
 */
using System.Collections;
using Vantor.Animation;

namespace Quill.UI.Markers;

/// <summary>Uses the parameter "Visible" of the animator on the widget's object.</summary>
[UnusedByGame]
public sealed class AnimatorAnimationProcessor(MarkerWidget owner) : MarkerWidgetAnimationProcessor(owner)
{
    const string VisibleParameter = "Visible";

    Animator? Animator => Owner.Object.Get<Animator>();

    protected override bool IsContinuous => Animator is not null;

    protected override void OnShow() => Animator?.SetBool(VisibleParameter, true);

    protected override void OnHide() => Animator?.SetBool(VisibleParameter, false);

    protected override IEnumerator WaitForHideComplete()
    {
        // The animator gets a frame to react to the parameter before the length of its current
        // state is read.
        yield return null;
        yield return Wait.Seconds(Animator?.Current.Length ?? 0);
    }
}
