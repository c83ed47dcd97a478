/*
 * Hands each call to the MessagePack package, writing with the plain options and reading with the
 * stricter ones; both share a resolver, so the formats agree.
 */
using MessagePack;
using Quill.Serialization;

namespace TamberLib.Serialization;

/// <summary>Plain MessagePack, without compression.</summary>
public sealed class BinaryMessagePackSerializer : ISerializer
{
    public byte[] Serialize<T>(T value) => MessagePackSerializer.Serialize(value, MessagePackFormat.Options);
    public T Deserialize<T>(byte[] data) => MessagePackSerializer.Deserialize<T>(data, MessagePackFormat.Untrusted);
    public object? Deserialize(Type type, byte[] data) => Packer.Of(type).Unpack(data, MessagePackFormat.Untrusted);
}
