using Vantor.Interface;

namespace Zeph.UI.Parts;

/// <summary>Makes a rectangle cover the part of a slider that is not filled.</summary>
[UnusedByGame]
public sealed class SliderAntiFill : Component
{
    public required Slider _Slider;
    public required RectTransform _Target;

    protected override void OnCreated()
    {
        _Slider.Shown += Follow;
        Follow(_Slider.Value);
    }

    protected override void OnDestroyed() => _Slider.Shown -= Follow;

    void Follow(float value)
    {
        _Target.AnchorMin = new Vector2(_Slider.Share, 0);
        _Target.AnchorMax = Vector2.One;
        _Target.SizeDelta = _Slider.Fill?.SizeDelta ?? Vector2.Zero;
    }
}
