using System.Collections.Concurrent;
using MessagePack;

namespace Quill.Serialization;

/// <summary>
/// MessagePack for a type that is known only at run time. The package has calls for that too, but they compile eight methods for each type
/// on first use, which delayed a frame at a battle's first shot, hit and fire.
/// </summary>
abstract class Packer
{
    static readonly ConcurrentDictionary<Type, Packer> _Known = new();

    public static Packer Of(Type type) =>
        _Known.GetOrAdd(type, static type => (Packer)Activator.CreateInstance(typeof(Packer<>).MakeGenericType(type))!);

    public abstract byte[] Pack(object? value, MessagePackSerializerOptions options);
    public abstract object? Unpack(ReadOnlyMemory<byte> bytes, MessagePackSerializerOptions options);
}

sealed class Packer<T> : Packer
{
    public override byte[] Pack(object? value, MessagePackSerializerOptions options) => MessagePackSerializer.Serialize((T)value!, options);
    public override object? Unpack(ReadOnlyMemory<byte> bytes, MessagePackSerializerOptions options) =>
        MessagePackSerializer.Deserialize<T>(bytes, options);
}
