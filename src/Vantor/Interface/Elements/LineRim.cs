namespace Vantor.Interface;

/// <summary>
/// The dark outline of thin lines drawn directly over the sea: a firm edge, and around it a shadow, without which white lines would be lost
/// on the water towards a low sun.
/// </summary>
public static class LineRim
{
    /// <summary>The layers from the outermost inwards: how many rim widths each reaches out, and its opacity.</summary>
    public static ReadOnlySpan<(float Reach, float Opacity)> Layers => _Layers;

    static readonly (float Reach, float Opacity)[] _Layers = [(3.2f, 0.16f), (2, 0.22f), (1, 0.8f)];
}
