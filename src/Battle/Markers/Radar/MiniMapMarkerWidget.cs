using Quill.UI.Markers;

namespace Zeph.Markers.Radar;

/// <summary>An icon on the radar; its position is its offset from the centre, of length 1 on the rim.</summary>
public sealed class MinimapMarkerData : MarkerData
{
    public MinimapLook Look;

    /// <summary>Degrees clockwise from north.</summary>
    public float Angle;
}

/// <summary>How something is drawn on the radar.</summary>
public readonly record struct MinimapLook(string Icon, float Size, Color Color, Rim Rim = Rim.Hard);

/// <summary>Draws any marker of the radar.</summary>
public sealed class MiniMapMarkerWidget : MarkerWidget<MinimapMarkerData>
{
    Icon _Icon = null!;

    public MinimapLook Look { get; private set; }

    protected override void OnCreated() => _Icon = this.Icon("mark_ally");

    protected override Vector2 TransformPosition(Vector3 offset) => offset.XZ() * ((RectTransform)Transform.Parent!).Size / 2;

    protected override void HandleData(MinimapMarkerData data)
    {
        Transform.LocalEuler = new Vector3(0, 0, -data.Angle);
        if (Look == data.Look)
            return;

        Look = data.Look;
        _Icon.IconName = Look.Icon;
        _Icon.Sized(Look.Size).Rimmed(Look.Rim).Color = Look.Color;
    }
}
