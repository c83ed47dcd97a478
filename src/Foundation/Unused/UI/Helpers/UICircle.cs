using Vantor.Drawing;
using Vantor.Interface;

namespace Quill.UI.Helpers;

/// <summary>
/// A sector or part of a ring in which each segment shows a texture. It starts at the left and continues through the bottom. Without a
/// texture <see cref="Ring"/> is cheaper and smoother.
/// </summary>
[UnusedByGame]
public sealed class UICircle : Graphic
{
    public Texture? Texture { get; set => Change(ref field, value); }

    /// <summary>In percent of a full circle, 0 to 100.</summary>
    public float FillPercent { get; set => Change(ref field, value); }

    /// <summary>If false, draws a ring.</summary>
    public bool Fill { get; set => Change(ref field, value); } = true;
    public float Thikness { get; set => Change(ref field, value); } = 5;
    public int Segments { get; set => Change(ref field, value); } = 360;

    public float ActualThickness => Maths.Clamp(Thikness, 0, RectTransform.Size.X / 2);

    protected override Texture? Picture => Texture;

    protected override void BuildMesh(UiMesh mesh)
    {
        float outer = RectTransform.Pivot.X * RectTransform.Size.X;
        float inner = Fill ? 0 : outer - ActualThickness;
        float share = FillPercent / 100;
        for (int step = 0; step < Maths.CeilToInt(share * Segments); step++)
        {
            var from = Heading((float)step / Segments);
            var to = Heading(Math.Min(share, (step + 1f) / Segments));
            mesh.AddQuad(
                new UiVertex(from * outer, Color, Vector2.UnitY), new UiVertex(to * outer, Color, Vector2.One),
                new UiVertex(to * inner, Color, Vector2.UnitX), new UiVertex(from * inner, Color, Vector2.Zero));
        }
    }

    static Vector2 Heading(float turns) => -new Vector2(MathF.Cos(turns * MathF.Tau), MathF.Sin(turns * MathF.Tau));
}
