namespace Vantor.Drawing.Effects;

/// <summary>A band through given points.</summary>
public sealed class LineRenderer : RibbonRenderer
{
    public List<Vector3> Points { get; } = [];

    /// <summary>Off, the points move with the object.</summary>
    public bool InWorldSpace { get; set; } = true;

    private protected override void AddPoints()
    {
        var toWorld = InWorldSpace ? Matrix4x4.Identity : Transform.Matrix;
        for (int i = 0; i < Points.Count; i++)
            AddPoint(Vector3.Transform(Points[i], toWorld), (float)i / Math.Max(1, Points.Count - 1));
    }
}
