/*
 * Converts values to bytes and back, for static or run-time types.
 */
namespace TamberLib.Serialization;

public interface ISerializer
{
    byte[] Serialize<T>(T value);
    T Deserialize<T>(byte[] data);
    object? Deserialize(Type type, byte[] data);
}
