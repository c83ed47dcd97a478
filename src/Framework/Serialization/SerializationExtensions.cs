using System.Buffers;
using System.Buffers.Binary;
using MessagePack;

namespace Quill.Serialization;

/// <summary>
/// MessagePack for types known only at run time, in the format of the battle protocol: with LZ4 from 64 bytes on. Thread-safe.
/// </summary>
public static class SerializationExtensions
{
    /// <summary>The largest unpacked size that a compressed payload may claim.</summary>
    public const int MaxUnpackedBytes = 4 << 20;

    const sbyte Lz4Block = 99;
    const int HeaderBytes = 6;

    [ThreadStatic] static MessagePackSerializerOptions? _Packing;
    [ThreadStatic] static MessagePackSerializerOptions? _Unpacking;

    public static byte[] SerializeNonGeneric(Type type, object? argument)
    {
        RequireClass(type);
        var bytes = Packer.Of(type).Pack(argument, _Packing ??= WithLz4(MessagePackFormat.Options));
        var reader = new MessagePackReader(bytes);
        if (!SkipLz4Header(ref reader))
            return bytes;

        // The package writes the shortest extension header that fits; the protocol requires the 32-bit one.
        var body = bytes.AsSpan((int)reader.Consumed);
        var framed = new byte[HeaderBytes + body.Length];
        framed[0] = MessagePackCode.Ext32;
        BinaryPrimitives.WriteInt32BigEndian(framed.AsSpan(1), body.Length);
        framed[5] = (byte)Lz4Block;
        body.CopyTo(framed.AsSpan(HeaderBytes));
        return framed;
    }

    /// <summary>Reads both forms. Throws a <see cref="MessagePackSerializationException"/> for any kind of invalid bytes.</summary>
    public static object? DeserializeNonGeneric(Type type, ReadOnlyMemory<byte> bytes, int maxUnpackedBytes = MaxUnpackedBytes)
    {
        RequireClass(type);
        var options = IsPacked(bytes, maxUnpackedBytes) ? _Unpacking ??= WithLz4(MessagePackFormat.Untrusted) : MessagePackFormat.Untrusted;
        return Packer.Of(type).Unpack(bytes, options);
    }

    /// <summary>
    /// Gives each thread its own buffers: the package's shared pool uses a lock, for which all rooms of a host would queue.
    /// </summary>
    static MessagePackSerializerOptions WithLz4(MessagePackSerializerOptions options) =>
        options.WithCompression(MessagePackCompression.Lz4Block).WithPool(new SequencePool(maxSize: 2, ArrayPool<byte>.Shared));

    static bool IsPacked(ReadOnlyMemory<byte> bytes, int maxUnpackedBytes)
    {
        int claimed;
        try
        {
            var reader = new MessagePackReader(bytes);
            if (!SkipLz4Header(ref reader))
                return false;
            claimed = reader.ReadInt32();
        }
        catch (Exception error) when (error is EndOfStreamException or OverflowException)
        {
            throw new MessagePackSerializationException("The payload's header is damaged.", error);
        }

        if (claimed < 0 || claimed > maxUnpackedBytes)
            throw new MessagePackSerializationException($"The payload claims to unpack to {claimed} bytes.");
        return true;
    }

    static bool SkipLz4Header(ref MessagePackReader reader) =>
        reader.NextMessagePackType == MessagePackType.Extension && reader.ReadExtensionFormatHeader().TypeCode == Lz4Block;

    static void RequireClass(Type type)
    {
        if (!type.IsClass)
            throw new NotSupportedException("non generic value type serialization not supported");
    }
}
