namespace Vantor.Interface;

/// <summary>The outline of a plate.</summary>
/// <param name="Radius">Of the corners; more than half the height makes a pill.</param>
/// <param name="LeftLean">How far the left side leans forward for each unit of height; negative leans back.</param>
/// <param name="Cut">Length of the cut across the top right corner.</param>
public readonly record struct Contour(float Radius, float LeftLean = 0, float RightLean = 0, float Cut = 0)
{
    /// <summary>A disc, or a pill if the rectangle is not square.</summary>
    public static Contour Round => new(10_000);

    /// <summary>For things that lead forward: primary buttons, ribbons, marks.</summary>
    public static Contour Raked(float radius) => new(radius, Metrics.Rake, Metrics.Rake);

    /// <summary>For things that a player can own.</summary>
    public static Contour Card => new(Metrics.ButtonCorner, Cut: Metrics.CardCut);

    public static implicit operator Contour(float radius) => new(radius);
}

/// <summary>The shadow under a plate, or in a bright colour its glow.</summary>
public readonly record struct Shadow(float Blur, float Down, Color Color)
{
    public static Shadow Button => new(8, 4, Color.Black.WithAlpha(0.28f));
    public static Shadow Panel => new(18, 8, Color.Black.WithAlpha(0.28f));
    public static Shadow Menu => new(18, 8, Color.Black.WithAlpha(0.5f));
    public static Shadow Window => new(40, 18, Color.Black.WithAlpha(0.55f));
}

/// <summary>In which direction a plate's colour turns into its end colour.</summary>
public enum Blend
{
    Down,
    Right,

    /// <summary>From the middle to nothing at the rim: the light behind an item.</summary>
    Glow,
}

/// <summary>A plate with blend, border and shadow, painted by the shader: changing it each frame costs next to nothing.</summary>
public class Shape : Graphic, IFillable
{
    /// <summary>Beyond this many widths of its blur a shadow is too faint to see.</summary>
    const float ShadowReach = 2.6f;

    public Contour Contour { get; set => Change(ref field, value); }
    public Color? EndColor { get; set => Change(ref field, value); }
    public Blend Blend { get; set => Change(ref field, value); }
    public Color BorderColor { get; set => Change(ref field, value); }

    /// <summary>The border lies inside the contour and is at least one pixel wide.</summary>
    public float BorderWidth { get; set => Change(ref field, value); } = 1;

    /// <summary>Length of the border's dashes; 0 for a whole line.</summary>
    public float Dash { get; set => Change(ref field, value); }

    public Shadow Shadow { get; set => Change(ref field, value); }

    /// <summary>The share that is shown, from the left; the moving end is raked.</summary>
    public float Fill { get; set => Change(ref field, Maths.Clamp01(value)); } = 1;

    protected internal override bool SnapsToPixels => !IsDisc;

    bool IsDisc => RectTransform.Size.X == RectTransform.Size.Y && Contour.Radius * 2 >= RectTransform.Size.X;

    protected override void BuildMesh(UiMesh mesh)
    {
        var rect = RectTransform.Rect;
        if (rect.Width <= 0 || rect.Height <= 0 || Fill <= 0)
            return;

        float pixel = 1 / mesh.PixelsPerUnit;
        var size = IsDisc
            ? rect.Size
            : Vector2.Max(new Vector2(mesh.RoundToPixels(rect.Width), mesh.RoundToPixels(rect.Height)), new Vector2(pixel));
        var half = size / 2;
        var center = rect.Min + half;
        var paint = Blend == Blend.Glow ? Paint.Glow : Paint.Plate;
        var plate = new UiVertex(default, Shadow.Color)
        {
            Form = new Vector4((float)paint, half.X, half.Y, Math.Min(Contour.Radius, Math.Min(half.X, half.Y))),
            Edge = new Vector4(Contour.LeftLean, Contour.RightLean, Contour.Cut, Shadow.Blur),
            Trim = new Vector3(0, float.MaxValue, 0),
        };
        if (Shadow.Color.A > 0)
            mesh.AddAround(center - new Vector2(0, Shadow.Down), half + new Vector2(Shadow.Blur * ShadowReach), plate);

        // Fractions of a pixel would blur a straight border; on a disc they are needed to tell widths apart.
        float border = BorderColor.A > 0 ? Math.Max(pixel, IsDisc ? BorderWidth : mesh.RoundToPixels(BorderWidth - 0.01f)) : 0;
        plate.Color = Color.Pack();
        plate.BorderColor = BorderColor.Pack();
        plate.Edge.W = 0;
        plate.Trim = new Vector3(border, Fill < 1 ? size.X * Fill - half.X : float.MaxValue, Dash);
        var quad = mesh.AddAround(center, half + new Vector2(pixel), plate);
        if (EndColor is { } end)
        {
            const int BottomLeft = 0, TopRight = 2, BottomRight = 3;
            quad[BottomRight].Color = end.Pack();
            quad[Blend == Blend.Down ? BottomLeft : TopRight].Color = end.Pack();
        }
    }
}
