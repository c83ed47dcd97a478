namespace Zeph.Core;

/// <summary>The pawn can be taken under control.</summary>
public struct Controlable : IComponent;

/// <summary>The pawn that its owner controls now.</summary>
public struct ControlTag : IComponent;

/// <summary>The pawn that obeys this machine's input.</summary>
public struct LocalPlayerControlTag : IComponent;

/// <summary>A tree steers, aims and fires the player's pawn, and this machine's input does not.</summary>
public struct AutopilotTag : IComponent;

/// <summary>A player's ship, as opposed to what it launches.</summary>
public struct MainPawnTag : IComponent;

/// <summary>The movement command: two axes from -1 to 1 whose meaning depends on the kind of pawn.</summary>
[LocalOnly]
public struct MoveData : IComponent
{
    public Vector2 Value;
}

/// <summary>The frame in which a pawn or squadron aims.</summary>
public struct SightData : IComponent
{
    public Vector3 Position;
    public Vector3 Forward;
    public Vector3 Right;
    public Vector3 Up;

    public static SightData Of(in CameraInfo camera) =>
        new() { Position = camera.Position, Forward = camera.Forward, Right = camera.Right, Up = camera.Up };

    /// <summary>A sight with a level horizon.</summary>
    public static SightData Along(Vector3 position, Vector3 forward)
    {
        var right = Vector3.Cross(Vectors.Up, forward);
        return new SightData { Position = position, Forward = forward, Right = right, Up = Vector3.Cross(forward, right) };
    }
}

/// <summary>Singleton: this frame's raw input of the local player.</summary>
public struct LocalInputData : IComponent
{
    /// <summary>x steers, y asks for a change of speed.</summary>
    public Vector2 ShipMovement;

    public Vector2 StickMovement;
    public Vector2 TouchDelta;
    public bool Shoot;

    [UnusedByGame]
    public void Clear() => this = default;
}
