using System.Collections;
using Vantor.Interface;

namespace Quill.UI.Animations;

public static class UIAnimationTools
{
    public const float DefaultFadeDuration = 0.25f;

    /// <summary>Switches a group on and fades it in, or fades it out and switches it off; in real time.</summary>
    public static IEnumerator ActivateCanvasGroup(CanvasGroup group, bool activate, float duration = DefaultFadeDuration)
    {
        if (!activate && !group.Object.ActiveInHierarchy)
            yield break;
        if (activate)
            group.Shown(true).Alpha = 0;

        float target = activate ? 1 : 0;
        while (group.Alpha != target)
        {
            yield return Wait.EndOfFrame;
            group.Alpha = Maths.MoveTowards(group.Alpha, target, Clock.Current.RealDeltaTime / duration);
        }

        group.Shown(activate);
    }
}
