using System.Buffers.Binary;
using Zeph.Online.Rooms;

namespace Zeph.Net.Movement;

/// <summary>Transfers values into bytes or out of them, so that a controller names its fields once for both ways.</summary>
public ref struct StateStream
{
    /// <summary>The ranges of values that are packed into two bytes.</summary>
    public const float Far = 1000, Slow = 10;

    /// <summary>No honest value comes near this, and the bodies' solver could not work with one that did.</summary>
    const float MaxValue = 10_000;

    readonly Span<byte> _Target;
    readonly ReadOnlySpan<byte> _Source;
    readonly bool _IsReading;

    StateStream(Span<byte> target, ReadOnlySpan<byte> source, bool isReading)
    {
        _Target = target;
        _Source = source;
        _IsReading = isReading;
    }

    public int Position { get; private set; }

    /// <summary>The input was cut off, or contained a value that is not a number.</summary>
    public bool IsSpoilt { get; private set; }
    public readonly bool HasMore => !IsSpoilt && Position < _Source.Length;

    public static StateStream ForWriting(Span<byte> target) => new(target, default, isReading: false);

    public static StateStream ForReading(ReadOnlySpan<byte> source) => new(default, source, isReading: true);

    public void Transfer(ref byte value) => TransferBytes(new Span<byte>(ref value));

    public void Transfer(ref bool value)
    {
        byte code = value ? (byte)1 : (byte)0;
        Transfer(ref code);
        value = code != 0;
    }

    public void Transfer(ref float value)
    {
        Span<byte> bytes = stackalloc byte[sizeof(float)];
        BinaryPrimitives.WriteSingleLittleEndian(bytes, value);
        TransferBytes(bytes);
        value = BinaryPrimitives.ReadSingleLittleEndian(bytes);
        IsSpoilt |= !(MathF.Abs(value) <= MaxValue);
    }

    public void TransferPacked(ref float value, float range)
    {
        Span<byte> bytes = stackalloc byte[sizeof(short)];
        BinaryPrimitives.WriteInt16LittleEndian(bytes, value.EncodeFloat(range));
        TransferBytes(bytes);
        value = BinaryPrimitives.ReadInt16LittleEndian(bytes).DecodeFloat(range);
    }

    public void TransferPacked(ref Vector3 value)
    {
        TransferPacked(ref value.X, Far);
        TransferPacked(ref value.Y, Far);
        TransferPacked(ref value.Z, Far);
    }

    void TransferBytes(scoped Span<byte> value)
    {
        if (!_IsReading)
            value.CopyTo(_Target[Position..]);
        else if (Position + value.Length <= _Source.Length)
            _Source.Slice(Position, value.Length).CopyTo(value);
        else
            IsSpoilt = true;
        Position += value.Length;
    }
}
