using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Models.Units;

namespace Zeph.Presentation.Aircraft;

/// <summary>The blades of a helicopter on deck. They lie together over its body, and are spread before its rotors turn.</summary>
public sealed class FoldingBlades : Component
{
    /// <summary>The share of their spread that is left when they lie together.</summary>
    const float Folded = 0.06f;

    readonly List<Blade> _Blades = [];
    Rotors _Rotors = null!;
    float _Turned;

    /// <summary>From 0, folded, to 1.</summary>
    public float Spread { get; set; }

    public static void AddTo(ModelView hull, UnitShape shape, Rotors rotors)
    {
        var folding = hull.Object.Add(new FoldingBlades { _Rotors = rotors });
        hull.PartAppeared += part =>
        {
            if (part.Name == UnitBuilder.MainRotor)
                folding.Replace(part, shape);
        };
    }

    protected override void OnLateFrame()
    {
        _Turned = (_Turned + _Rotors.Spin * UnitBuilder.FullRotorSpeed * App.Clock.DeltaTime) % 360;
        float spread = Maths.Lerp(Folded, 1, Spread);
        foreach (var (transform, place, rest) in _Blades)
        {
            // Two rotors in tandem turn in opposite directions.
            float turned = rest > 0 ? _Turned : -_Turned;
            float fromRest = Maths.DeltaAngle(rest, place + turned);
            transform.LocalEuler = new Vector3(0, rest + spread * fromRest, 0);
        }
    }

    /// <summary>The blades of the model's own rotor are one piece.</summary>
    void Replace(SceneObject rotor, UnitShape shape)
    {
        rotor.Active = false;
        var hub = rotor.Transform.LocalPosition;
        int count = UnitBuilder.BladesOf(shape);
        for (int index = 0; index < count; index++)
        {
            var blade = new SceneObject("Blade", Object) { Layer = Object.Layer };
            blade.Add(new ModelView { Source = () => ModelLibrary.RotorBladeOf(shape) });
            blade.Transform.LocalPosition = hub;
            _Blades.Add(new Blade(blade.Transform, Place: (index + 0.5f) * 360 / count, Rest: hub.Z > 0 ? 180 : 0));
        }
    }

    /// <param name="Place">Degrees round its hub.</param>
    /// <param name="Rest">The bearing of the body, seen from its hub.</param>
    readonly record struct Blade(Transform Transform, float Place, float Rest);
}
