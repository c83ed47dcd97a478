using Vantor.Interface;

namespace Quill.UI.Interpolators;

/// <summary>The commonest animation: a whole element fades in and out.</summary>
public static class UIFade
{
    /// <summary>The element begins unseen and lets the pointer through; the driver's fraction is its opacity.</summary>
    public static UIInterpolatorDriver AddTo(IElement element, float seconds)
    {
        element.Add(new CanvasGroup { Alpha = 0, BlocksPointer = false });
        return element.DrivenBy(
            new UICurveInterpolatorDriver { TransitionTime = seconds }, new UICanvasGroupInterpolator { DisableOnZero = false });
    }
}
