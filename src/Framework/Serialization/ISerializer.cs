namespace TamberLib.Serialization;

/// <summary>Turns values into bytes and back.</summary>
public interface ISerializer
{
    byte[] Serialize<T>(T value);
    T Deserialize<T>(byte[] data);
    object? Deserialize(Type type, byte[] data);
}
