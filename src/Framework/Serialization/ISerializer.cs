namespace TamberLib.Serialization;

/// <summary>Converts values to bytes and back.</summary>
public interface ISerializer
{
    byte[] Serialize<T>(T value);
    T Deserialize<T>(byte[] data);
    object? Deserialize(Type type, byte[] data);
}
