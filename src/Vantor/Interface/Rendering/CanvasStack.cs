using System.Runtime.InteropServices;

namespace Vantor.Interface;

/// <summary>The canvases of one surface from back to front, each with its contents: in drawing order, which is reversed for hits.</summary>
sealed class CanvasStack
{
    readonly List<Canvas> _Canvases = [];
    Matrix4x4? _WorldToSurface;

    public ReadOnlySpan<Canvas> Canvases => CollectionsMarshal.AsSpan(_Canvases);

    public void Clear() => _Canvases.Clear();

    /// <param name="worldToSurface">Null on the screen, where world coordinates are pixels already.</param>
    public void Add(Canvas root, Matrix4x4? worldToSurface = null)
    {
        _WorldToSurface = worldToSurface;
        Insert(root);
        Visit(root.Object, new Inherited(root, Clip.None, 1, true, root.TakesPointer, false));
    }

    /// <summary>The topmost rectangle that catches the pointer at a pixel.</summary>
    public RectTransform? HitAt(Vector2 pixel)
    {
        for (int layer = _Canvases.Count - 1; layer >= 0; layer--)
        {
            var placed = CollectionsMarshal.AsSpan(_Canvases[layer].Placed);
            for (int i = placed.Length - 1; i >= 0; i--)
            {
                if (placed[i].Catches(pixel) && placed[i].Rect.Object is { ActiveInHierarchy: true })
                    return placed[i].Rect;
            }
        }

        return null;
    }

    /// <summary>Of several canvases with the same order, the latest is on top.</summary>
    void Insert(Canvas canvas)
    {
        int index = _Canvases.Count;
        while (index > 0 && (_Canvases[index - 1].Order ?? 0) > (canvas.Order ?? 0))
            index--;
        _Canvases.Insert(index, canvas);
        canvas.Placed.Clear();
    }

    void Visit(SceneObject node, Inherited state)
    {
        if (node.Transform is RectTransform rect)
        {
            if (rect.OwnCanvas is { Enabled: false })
                return;
            Enter(rect, ref state);
        }

        foreach (var child in node.ChildSpan)
        {
            if (child.Active)
                Visit(child, state);
        }
    }

    void Enter(RectTransform rect, ref Inherited state)
    {
        state.IsMirrored ^= rect.IsTurnedRound;
        if (rect.OwnCanvas is { } own && own != state.Canvas)
        {
            state.TakesPointer = own.TakesPointer;
            if (own.Order is not null)
            {
                Insert(own);
                state.Canvas = own;
                state.Clip = Clip.None;
            }
        }

        if (rect.Group is { } group)
        {
            state.Opacity = group.Alpha * (group.IgnoreParent ? 1 : state.Opacity);
            state.Blocks = group.BlocksPointer && (group.IgnoreParent || state.Blocks);
        }

        if (rect is { Graphic: null, CatchesPointer: false, Mask: null })
            return;

        var matrix = _WorldToSurface is { } toSurface ? rect.Matrix * toSurface : rect.Matrix;
        state.Canvas.Placed.Add(new Placed(rect, matrix, state.Clip, state.Opacity, state.Blocks && state.TakesPointer, state.IsMirrored));
        if (rect.Mask is { } mask)
        {
            float scale = matrix.X.Length();
            var area = Placed.Around(rect.Rect, matrix);
            // The pixels of a plate of the same size: any less would cut off its border.
            if (_WorldToSurface is null)
                area = new Rect(Placed.WholePixel(area.Min), Vector2.Round(area.Size));
            state.Clip = new Clip(state.Clip.Area.Intersect(area), mask.Radius * scale, mask.Softness * scale);
        }
    }

    record struct Inherited(Canvas Canvas, Clip Clip, float Opacity, bool Blocks, bool TakesPointer, bool IsMirrored);
}
