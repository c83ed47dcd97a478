using Vantor.Drawing;

namespace Vantor.Interface;

/// <summary>A graphic that can be shown in part.</summary>
public interface IFillable
{
    /// <summary>0 to 1.</summary>
    float Fill { get; set; }
}

/// <summary>Something drawn in a rectangle; an object has at most one. Its quads are kept until it is marked dirty.</summary>
public abstract class Graphic : Widget
{
    readonly UiMesh _Mesh = new();
    bool _Dirty = true;
    int _AtlasGeneration;
    float _LastPixelsPerUnit;
    bool _WasMirrored;

    public Color Color { get; set => Change(ref field, value); } = Color.White;

    /// <summary>A custom shader, which includes <c>Include/Interface.glsl</c>; it costs a draw call.</summary>
    public Material? Material { get; set; }

    /// <summary>The picture that the quads' first texture coordinates point into.</summary>
    protected internal virtual Texture? Picture => null;

    /// <summary>Whether the lower left corner is moved onto a pixel, which keeps straight edges and letters sharp.</summary>
    protected internal virtual bool SnapsToPixels => true;

    /// <summary>Whether the graphic looks the same on a mirrored screen.</summary>
    protected internal virtual bool KeepsSides => false;

    public void MarkDirty() => _Dirty = true;

    /// <summary>While the graphic grows or shrinks, its quads are stretched; they are rebuilt once the scale has settled.</summary>
    internal UiMesh MeshAt(float pixelsPerUnit, float unscaledPixelsPerUnit, bool mirrored, GlyphAtlas atlas)
    {
        Change(ref _WasMirrored, mirrored);
        bool settled = MathF.Abs(pixelsPerUnit - _LastPixelsPerUnit) < 1e-4f;
        bool blurred = settled && MathF.Abs(pixelsPerUnit - _Mesh.PixelsPerUnit) > 1e-3f;
        bool isFirst = _LastPixelsPerUnit == 0;
        _LastPixelsPerUnit = pixelsPerUnit;
        if (!_Dirty && !blurred && _AtlasGeneration == atlas.Generation)
            return _Mesh;

        _Dirty = false;
        _AtlasGeneration = atlas.Generation;
        if (!settled)
            pixelsPerUnit = isFirst ? unscaledPixelsPerUnit : _Mesh.PixelsPerUnit;
        _Mesh.Begin(atlas, pixelsPerUnit);
        try
        {
            BuildMesh(_Mesh);
            ApplyEffects();
        }
        catch (Exception exception)
        {
            Log.Once(ToString(), exception);
        }

        return _Mesh;
    }

    protected abstract void BuildMesh(UiMesh mesh);

    /// <summary>Sets a field that the quads depend on, and returns whether it changed.</summary>
    protected bool Change<T>(ref T stored, T value)
    {
        if (EqualityComparer<T>.Default.Equals(stored, value))
            return false;
        stored = value;
        _Dirty = true;
        return true;
    }

    protected override void OnEnabled()
    {
        RectTransform.Graphic = this;
        _Dirty = true;
    }

    protected override void OnDisabled() => RectTransform.Graphic = null;

    void ApplyEffects()
    {
        for (int i = 0; i < Object.Components.Count; i++)
        {
            if (Object.Components[i] is IMeshEffect effect and Component { Enabled: true })
                effect.Modify(_Mesh);
        }
    }
}
