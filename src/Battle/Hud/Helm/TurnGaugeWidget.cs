using Quill.UI.Interpolators;
using Zeph.Hud.Widgets;

namespace Zeph.Hud.Helm;

/// <summary>The rudder's scale, which fades some seconds after the rudder has come back to the middle.</summary>
public sealed class TurnGaugeWidget : IElement
{
    const float FadeTimeout = 4;

    readonly RudderScale _Scale;
    readonly UIInterpolatorDriver _Driver;
    double _ShownUntil;

    public TurnGaugeWidget(IElement parent)
    {
        _Scale = new RudderScale(parent, "Game/Hud/Rudder");
        _Driver = UIFade.AddTo(_Scale, Motion.Screen);
    }

    public RectTransform RectTransform => _Scale.RectTransform;

    /// <inheritdoc cref="RudderScale.Show"/>
    public void Show(float share)
    {
        if (share != 0)
            _ShownUntil = Clock.Current.RealTime + FadeTimeout;
        _Driver.SetTargetFraction(Clock.Current.RealTime < _ShownUntil ? 1 : 0);
        _Scale.Show(share);
    }
}
