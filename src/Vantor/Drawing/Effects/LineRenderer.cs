namespace Vantor.Drawing.Effects;

/// <summary>A band through given points.</summary>
public sealed class LineRenderer : RibbonRenderer
{
    /// <summary>In world space.</summary>
    public List<Vector3> Points { get; } = [];

    private protected override void AddPoints()
    {
        for (int i = 0; i < Points.Count; i++)
            AddPoint(Points[i], (float)i / Math.Max(1, Points.Count - 1), Tint);
    }
}
