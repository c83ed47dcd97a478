using Quill.UI.Markers;
using Vantor.Drawing;

namespace Zeph.Markers.Status;

/// <summary>Where a unit lies in the view, and how large it is there.</summary>
public class UnitMarkerData : MarkerData
{
    /// <summary>From the middle of the unit to its upper right corner, as the camera sees it.</summary>
    public Vector3 ToCorner;
}

/// <summary>A marker that frames a unit or stands beside it.</summary>
public abstract class UnitMarkerProvider<TWidget, TData>(MarkerLayer layer) : EntityMarkerProvider<TWidget, TData>(layer)
    where TWidget : MarkerWidget where TData : UnitMarkerData, new()
{
    /// <summary>The unit in its own axes.</summary>
    public required Bounds Body { get; init; }

    protected override void RefreshData(TData data)
    {
        data.WorldPosition = Transform.TransformPoint(Body.Center);
        if (Camera.Main?.Transform is not { } camera)
            return;

        float Across(Vector3 axis) => Vector3.Dot(Vector3.Abs(Transform.InverseTransformDirection(axis)), Body.Size / 2);
        data.ToCorner = camera.Right * Across(camera.Right) + camera.Up * Across(camera.Up);
    }
}

public abstract class UnitMarkerWidget<TData> : MarkerWidget<TData> where TData : UnitMarkerData
{
    const float Padding = 26;

    /// <summary>The size of the frame around the unit. Brackets mark its corners, and captions stand at its edges.</summary>
    protected Vector2 FrameOf(TData data)
    {
        var body = 2 * Vector2.Abs(TransformPosition(data.WorldPosition + data.ToCorner) - TransformPosition(data.WorldPosition));
        return Vector2.Clamp(body + new Vector2(Padding), new Vector2(72, 62), new Vector2(1500, 700));
    }
}
