using Zeph.Models;
using Zeph.Models.Shapes;

namespace Zeph.Presentation.Aircraft;

/// <summary>Turns the blades of a helicopter's model, and lays a blur over them once they are too fast for the eye.</summary>
public sealed class Rotors : Component
{
    /// <summary>The spin at which the blur begins, and its opacity at full spin.</summary>
    const float BlurFrom = 0.65f, BlurOpacity = 0.16f;

    ModelView _Hull = null!, _Blur = null!;

    /// <summary>From 0 at rest to 1 in flight.</summary>
    public float Spin { get; set; }

    public static Rotors AddTo(ModelView hull, UnitShape shape)
    {
        var blur = new SceneObject("Blur", hull.Object).Add(new ModelView { Source = () => ModelLibrary.RotorDiscsOf(shape), Opacity = 0 });
        return hull.Object.Add(new Rotors { _Hull = hull, _Blur = blur });
    }

    protected override void OnLateFrame()
    {
        _Hull.Throttle = Spin;
        float opacity = _Hull.Opacity * BlurOpacity * Maths.InverseLerp(BlurFrom, 1, Spin);
        if (_Blur.Opacity != opacity)
            _Blur.Opacity = opacity;
        _Blur.Object.Active = opacity > 0;
    }
}
