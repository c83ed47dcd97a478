namespace Vantor.Interface;

/// <summary>
/// A layer of the interface. The outermost one fills the window; its world coordinates are the window's pixels from the lower left. Any
/// rectangle further in can be given a canvas with an order, which lifts it out of its place and its masks. A canvas that is not enabled
/// hides all below it. For languages that are read from the right it is mirrored as a whole, except for things that would be wrong in a
/// mirror: texts, pictures, most icons, and everything below a <see cref="KeepsSides"/>.
/// </summary>
public class Canvas : Widget
{
    /// <summary>In units; every screen must fit into it.</summary>
    public static readonly Vector2 MinScreenSize = new(1440, 1080);

    /// <summary>Higher orders lie on top, across all canvases. A nested canvas without one stays where it is.</summary>
    public int? Order { get; set; }

    /// <summary>Off: the pointer passes through this canvas, except through nested ones.</summary>
    public bool TakesPointer { get; set; } = true;

    /// <summary>The minimum size of an outermost canvas, in units; a width of 0 scales by the height alone.</summary>
    public Vector2 Reference { get; set; } = MinScreenSize;

    /// <summary>In a wider window an outermost canvas keeps this width and stays in the middle.</summary>
    public float MaxWidth { get; set; } = float.PositiveInfinity;

    /// <summary>Pixels for each unit.</summary>
    public float ScaleFactor => Root.Transform.LossyScale.Y;

    public Canvas Root => RectTransform.CanvasAbove?.Root ?? this;

    /// <summary>What this canvas showed in the last frame, back to front.</summary>
    internal List<Placed> Placed { get; } = [];

    internal virtual bool IsOnScreen => true;

    internal static float ScaleToFit(Vector2 reference, Vector2 pixels) => Math.Min(pixels.X / reference.X, pixels.Y / reference.Y);

    internal virtual void FitWindow(Vector2 pixels)
    {
        float scale = ScaleToFit(Reference, pixels);
        RectTransform.Pivot = new Vector2(0.5f);
        RectTransform.SizeDelta = new Vector2(Math.Min(pixels.X / scale, MaxWidth), pixels.Y / scale);
        RectTransform.SetPose(new Vector3(pixels / 2, 0), Quaternion.Identity);
        RectTransform.IsTurnedRound = Layer.ReadsFromRight;
        RectTransform.LossyScale = new Vector3(Layer.ReadsFromRight ? -scale : scale, scale, scale);
    }

    protected override void OnCreated() => RectTransform.OwnCanvas = this;

    protected override void OnEnabled() => Layer.Add(this);

    protected override void OnDisabled() => Layer.Remove(this);

    protected override void OnDestroyed()
    {
        if (RectTransform.OwnCanvas == this)
            RectTransform.OwnCanvas = null;
    }
}
