using MessagePack;

namespace Quill.Protocol;

/// <summary>A vector as it is sent: an array of three floats.</summary>
[MessagePackObject]
public record struct SharedVector3
{
    [Key(0)] public float x;
    [Key(1)] public float y;
    [Key(2)] public float z;

    public SharedVector3(float x, float y, float z) => (this.x, this.y, this.z) = (x, y, z);

    public static implicit operator SharedVector3(Vector3 vector) => new(vector.X, vector.Y, vector.Z);
    public static implicit operator Vector3(SharedVector3 vector) => new(vector.x, vector.y, vector.z);
}

/// <summary>The last known place of a pawn, with its facing and speed packed into a byte each.</summary>
public sealed class PositionContainer
{
    public SharedVector3 Position;
    public byte Rotation;
    public byte Speed;
}
