using MessagePack;

namespace Quill.Protocol;

/// <summary>A vector as it is sent: an array of two floats.</summary>
[MessagePackObject]
[UnusedByGame]
public record struct SharedVector2
{
    [Key(0)] public float x;
    [Key(1)] public float y;

    public SharedVector2(float x, float y) => (this.x, this.y) = (x, y);
}
