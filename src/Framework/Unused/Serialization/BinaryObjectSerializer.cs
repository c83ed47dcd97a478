namespace Quill.Serialization;

/// <summary>Serializes configuration records as the designers' JSON, whose "kind" can name only marked classes.</summary>
[UnusedByGame]
public static class BinaryObjectSerializer
{
    public static byte[] Serialize<T>(T data) where T : class => ContentJson.Write(data);

    public static T Deserialize<T>(byte[] data) => (T)ContentJson.Parse(data);
}
