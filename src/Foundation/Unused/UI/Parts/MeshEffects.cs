using Vantor.Interface;

namespace Zeph.UI.Parts;

/// <summary>Two places and their colours, which several graphics can share.</summary>
[UnusedByGame]
public sealed class UILinearGradient : Component
{
    public Transform? Position1 { get; set; }
    public Color Color1 { get; set; } = Color.White;
    public Transform? Position2 { get; set; }
    public Color Color2 { get; set; } = Color.White;
}

/// <summary>Tints the corners of the graphic on its object according to their positions along a gradient.</summary>
[UnusedByGame]
public sealed class UILinearGradientGraphic : Widget, IMeshEffect
{
    const float MinSquaredLength = 1e-10f;

    int _PlaceVersion;

    public bool RefreshOnMove { get; set; }
    public UILinearGradient? Gradient { get; set; }

    /// <summary>Call it after changing the gradient.</summary>
    public void Refresh() => Object.Get<Graphic>()?.MarkDirty();

    public void Modify(UiMesh mesh)
    {
        if (Gradient is not { Position1: { } first, Position2: { } second })
            return;

        var start = Transform.InverseTransformPoint(first.Position);
        var way = Transform.InverseTransformPoint(second.Position) - start;
        if (way.LengthSquared() < MinSquaredLength)
            return;

        foreach (ref var vertex in mesh.Vertices)
        {
            var share = Maths.Clamp01(Vector3.Dot(vertex.Position - start, way) / way.LengthSquared());
            vertex.Color = (Color.Lerp(Gradient.Color1, Gradient.Color2, share) * Color.Unpack(vertex.Color)).Pack();
        }
    }

    protected override void OnFrame()
    {
        if (!RefreshOnMove || Transform.Version == _PlaceVersion)
            return;
        _PlaceVersion = Transform.Version;
        Refresh();
    }
}

/// <summary>Hands four numbers to the shader of the graphic on its object, in the second texture coordinates of every corner.</summary>
[UnusedByGame]
public sealed class UIDataEncoderUV1 : Widget, IMeshEffect
{
    const float MinSquaredChange = 1e-10f;

    /// <summary>Setting the same value again costs nothing, so it can be set every frame.</summary>
    public Vector4 Data
    {
        get;
        set
        {
            if (Vector4.DistanceSquared(field, value) < MinSquaredChange)
                return;
            field = value;
            if (IsRunning)
                MarkDirty();
        }
    }

    public void Modify(UiMesh mesh)
    {
        foreach (ref var vertex in mesh.Vertices)
            vertex.Uv1 = Data;
    }

    protected override void OnEnabled() => MarkDirty();

    void MarkDirty() => Object.Get<Graphic>()?.MarkDirty();
}
