using Vantor.Drawing;

namespace Zeph.Models;

/// <summary>The patterns of camouflage. "Include/Camouflage.glsl" branches on these numbers.</summary>
public enum CamouflagePattern : byte { None, Panels, Bands, Split, Dapple, Shards, Line, Lattice, Waves, Comets }

/// <summary>The paint over a model's grey. It needs no texture: the shader draws it in the model's own space.</summary>
/// <param name="Ground">The colour of most of the surface.</param>
/// <param name="Figure">The colour of the pattern.</param>
/// <param name="Accent">The colour of its lines and smallest patches.</param>
/// <param name="Scale">Above 1 the pattern is finer, for small things.</param>
public sealed record CamouflagePaint(CamouflagePattern Pattern, Color Ground, Color Figure, Color Accent, float Scale = 1)
{
    static readonly ShaderId _Pattern = "_CamoPattern", _Scale = "_CamoScale";
    static readonly ShaderId _Ground = "_CamoGround", _Figure = "_CamoFigure", _Accent = "_CamoAccent";

    /// <summary>Gives a renderer the paint or, with none, the model's own look.</summary>
    internal static void Apply(CamouflagePaint? paint, ShaderValues values)
    {
        values.Set(_Pattern, (float)(paint?.Pattern ?? CamouflagePattern.None));
        if (paint is null)
            return;

        values.Set(_Scale, float.IsNormal(paint.Scale) && paint.Scale > 0 ? paint.Scale : 1);
        values.Set(_Ground, paint.Ground.ToLinear());
        values.Set(_Figure, paint.Figure.ToLinear());
        values.Set(_Accent, paint.Accent.ToLinear());
    }
}
