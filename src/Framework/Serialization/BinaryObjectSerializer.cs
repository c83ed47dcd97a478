namespace Quill.Serialization;

/// <summary>The bytes of a configuration record: the designers' JSON, whose "kind" can name only a marked class.</summary>
[UnusedByGame]
public static class BinaryObjectSerializer
{
    public static byte[] Serialize<T>(T data) where T : class => ContentJson.Write(data);

    public static T Deserialize<T>(byte[] data) => (T)ContentJson.Parse(data);
}
