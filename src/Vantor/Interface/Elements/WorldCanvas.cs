using Vantor.Drawing;

namespace Vantor.Interface;

/// <summary>
/// A canvas that stands in the world, where ships can hide it: rings, lines and figures on the water. Its transform sets place and scale,
/// and its rectangle must contain everything that it shows. It ignores the pointer.
/// </summary>
public sealed class WorldCanvas : Canvas
{
    Surface? _Surface;

    /// <summary>How finely letters and icons are painted: about the pixels that one unit covers from the usual distance.</summary>
    public float PixelsPerUnit { get; set; } = 1;

    /// <summary>Off: nothing in the world hides it, not even the crest of a wave.</summary>
    public bool CanBeHidden { get; set; } = true;

    internal override bool IsOnScreen => false;

    internal override void FitWindow(Vector2 pixels) { }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        _Surface ??= Object.Add(new Surface(this) { Material = new Material("Interface"), CastsShadows = false });
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _Surface?.Destroy();
    }

    sealed class Surface(WorldCanvas canvas) : Renderer
    {
        readonly CanvasStack _Stack = new();
        readonly DrawList _Quads = new(canvas.App.Interface.Atlas);

        public override Bounds WorldBounds
        {
            get
            {
                if (!canvas.IsRunning)
                    return Bounds.Empty;
                var rect = canvas.RectTransform.Rect;
                return new Bounds(new Vector3(rect.Min, -1), new Vector3(rect.Max, 1)).Transformed(Transform.Matrix);
            }
        }

        protected internal override void Draw(CommandList commands, in RendererDraw draw)
        {
            if (!canvas.IsRunning || !Matrix4x4.Invert(Transform.Matrix, out var toCanvas))
                return;

            _Stack.Clear();
            _Stack.Add(canvas, toCanvas);
            _Quads.Build(_Stack.Canvases, canvas.PixelsPerUnit);
            _Quads.Draw(commands, Transform.Matrix, inWorld: true, canvas.CanBeHidden ? DepthMode.Test : DepthMode.Off);
        }

        protected override void OnDestroyed() => _Quads.Dispose();
    }
}
