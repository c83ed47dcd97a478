using Vantor.Interface;

namespace Quill.UI.Interpolators;

/// <summary>The most common animation: fades a whole element in and out.</summary>
public static class UIFade
{
    /// <summary>The element is invisible at first and does not block the pointer; the driver's fraction is its opacity.</summary>
    public static UIInterpolatorDriver AddTo(IElement element, float seconds)
    {
        element.Add(new CanvasGroup { Alpha = 0, BlocksPointer = false });
        return element.DrivenBy(
            new UICurveInterpolatorDriver { TransitionTime = seconds }, new UICanvasGroupInterpolator { DisableOnZero = false });
    }
}
