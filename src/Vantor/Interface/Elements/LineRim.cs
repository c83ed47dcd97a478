namespace Vantor.Interface;

/// <summary>
/// The dark outline of thin lines that stand straight on the sea: a firm edge, and beyond it a shade, without which white lines would be
/// lost on the water before a low sun.
/// </summary>
public static class LineRim
{
    /// <summary>From the outermost inwards: how many rim widths it reaches out, and its opacity.</summary>
    public static ReadOnlySpan<(float Reach, float Opacity)> Layers => _Layers;

    static readonly (float Reach, float Opacity)[] _Layers = [(3.2f, 0.16f), (2, 0.22f), (1, 0.8f)];
}
