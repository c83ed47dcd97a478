using Vantor.Drawing;

namespace Zeph.Presentation.SmokeScreens;

/// <summary>The body of a smoke screen: one box, in which a shader fills a soft dome around each point.</summary>
public sealed class SmokeShapeView : Component
{
    /// <summary>The size of the array of points in SmokeScreen.glsl.</summary>
    public const int SupportedMaxCount = 16;

    /// <summary>Metres: of room around the domes, and by which the box is lifted.</summary>
    const float RendererPadding = 1, Lift = 0.75f;

    static readonly ShaderId _CountId = "_SmokePointsCount", _PointsId = "_SmokePoints", _RadiusId = "_SmokePointRadius";

    readonly Vector4[] _SmokePoints = new Vector4[SupportedMaxCount];
    readonly MeshRenderer _Renderer = new() { Mesh = Meshes.Cube, Material = new Material("SmokeScreen"), CastsShadows = false };

    /// <summary>Metres.</summary>
    public float PointRadius { get; private set; }

    public void SetRadius(float value)
    {
        PointRadius = value;
        _Renderer.Material!.Set(_RadiusId, value);
    }

    /// <summary>Each is a place and a share of the full radius; only the first sixteen are drawn.</summary>
    public void SetPositions(ReadOnlySpan<Vector4> positions)
    {
        var shown = positions[..Math.Min(positions.Length, SupportedMaxCount)];
        _Renderer.Enabled = !shown.IsEmpty;
        if (shown.IsEmpty)
            return;

        shown.CopyTo(_SmokePoints);
        _Renderer.Material!.Set(_CountId, shown.Length);
        _Renderer.Material.Set(_PointsId, _SmokePoints);
        RefreshRendererBounds(shown);
    }

    protected override void OnCreated()
    {
        _Renderer.Enabled = false;
        Object.Add(_Renderer);
    }

    void RefreshRendererBounds(ReadOnlySpan<Vector4> points)
    {
        var low = points[0].AsVector3();
        var high = low;
        foreach (var point in points)
        {
            low = Vector3.Min(low, point.AsVector3());
            high = Vector3.Max(high, point.AsVector3());
        }

        Transform.Position = (low + high) / 2 + Vectors.Up * Lift;
        Transform.LocalScale = high - low + new Vector3(2 * PointRadius + RendererPadding);
    }
}
