namespace Zeph.CameraControl;

/// <summary>A line between the first two children of its object.</summary>
public abstract class BaseRail : Component
{
    const float EndOnDegrees = 10;

    Transform _RailStart = null!, _RailEnd = null!;

    /// <summary>Measured when the rail was created.</summary>
    public float Length { get; private set; }

    public Vector3 StartPoint => _RailStart.Position;
    public Vector3 EndPoint => _RailEnd.Position;
    public Vector3 MidPoint => (StartPoint + EndPoint) / 2;

    /// <summary>The middle for a view across the rail, the nearer end for one along it.</summary>
    public Vector3 Project(Vector3 direction) => MidPoint - Transform.Forward * Length * Vector3.Dot(direction, Transform.Forward) / 2;

    [UnusedByGame]
    public Vector3 GetLerpPoint(float share) => Vector3.Lerp(StartPoint, EndPoint, Maths.Clamp01(share));

    /// <summary>The point of the rail that is closest to a line of sight; the middle when the rail is seen end on.</summary>
    [UnusedByGame]
    public Vector3 Raycast(Vector3 position, Vector3 direction)
    {
        Vector3 along = Transform.Forward, toMiddle = MidPoint - position;
        float cosine = Vector3.Dot(along, direction), sineSquared = 1 - cosine * cosine;
        if (sineSquared <= 0 || Vectors.Angle(along, toMiddle) is < EndOnDegrees or > 180 - EndOnDegrees)
            return MidPoint;
        float metres = (cosine * Vector3.Dot(direction, toMiddle) - Vector3.Dot(along, toMiddle)) / sineSquared;
        return MidPoint + along * Maths.Clamp(metres, -Length / 2, Length / 2);
    }

    protected override void OnCreated()
    {
        _RailStart = Object.Children[0].Transform;
        _RailEnd = Object.Children[1].Transform;
        Length = Vector3.Distance(StartPoint, EndPoint);
    }
}

/// <summary>The line along a unit on which the centre of the camera's orbit slides as the camera turns.</summary>
public sealed class ViewRail : BaseRail
{
    public ViewRail(SceneObject unit, float length)
    {
        var rail = new SceneObject("ViewRail", unit);
        new SceneObject("Start", rail).Transform.LocalPosition = Vectors.Forward * -length / 2;
        new SceneObject("End", rail).Transform.LocalPosition = Vectors.Forward * length / 2;
        rail.Add(this);
    }

    [UnusedByGame]
    public float GetMidPointOffset() => (Object.Children[0].Transform.LocalPosition.Z + Object.Children[1].Transform.LocalPosition.Z) / 2;
}
