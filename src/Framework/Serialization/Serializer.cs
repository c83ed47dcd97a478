namespace TamberLib.Serialization;

/// <summary>The format of the player's state and of commands: binary, unless the whole process is switched to text.</summary>
public static class Serializer
{
    public static ISerializer Implementation { get; private set; } = new BinaryMessagePackSerializer();

    [UnusedByGame]
    public static void SetBinaryMode() => Implementation = new BinaryMessagePackSerializer();

    [UnusedByGame]
    public static void SetTextMode() => Implementation = new TextJsonSerializer();

    public static byte[] Serialize<T>(T value) => Implementation.Serialize(value);
    public static T Deserialize<T>(byte[] data) => Implementation.Deserialize<T>(data);

    [UnusedByGame]
    public static object? Deserialize(Type type, byte[] data) => Implementation.Deserialize(type, data);
}
