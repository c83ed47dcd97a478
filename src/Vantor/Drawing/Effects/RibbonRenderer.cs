using System.Runtime.InteropServices;

namespace Vantor.Drawing.Effects;

public enum RibbonLook
{
    /// <summary>The ribbon's own colour with crisp edges, without light or fog: aiming lines.</summary>
    Plain,

    /// <summary>Light that adds to what is behind it: tracers.</summary>
    Glow,

    /// <summary>Soft and ragged, lit by sun and sky: vapour, bubbles.</summary>
    Smoke,
}

/// <summary>A band along points; width and colour run from 0 at its first point to 1 at its last.</summary>
public abstract class RibbonRenderer : EffectRenderer
{
    readonly List<RibbonPoint> _Points = [];

    public RibbonLook Look { get; set; }

    /// <summary>Metres; the curve multiplies it.</summary>
    public float Width { get; set; } = 0.1f;
    public Curve WidthCurve { get; set; } = Curve.Constant(1);

    /// <summary>Linear.</summary>
    public Gradient Colors { get; set; } = new();

    /// <summary>A factor on all colours of the ribbon.</summary>
    public Color Tint { get; set; } = Color.White;

    /// <summary>Calls <see cref="AddPoint"/> for each point, in world space.</summary>
    private protected abstract void AddPoints();

    private protected void AddPoint(Vector3 position, float share, Color tint) =>
        _Points.Add(new RibbonPoint(position, Width * WidthCurve.Evaluate(share), Colors.Evaluate(share) * tint));

    internal sealed override void AddTo(EffectPass pass, CameraView view)
    {
        _Points.Clear();
        AddPoints();
        pass.Ribbons.Add(CollectionsMarshal.AsSpan(_Points), Look, view);
    }
}
