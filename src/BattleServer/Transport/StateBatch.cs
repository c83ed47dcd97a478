using System.Buffers.Binary;

namespace Quill.Transport;

/// <summary>
/// One datagram of pawns' states: the milliseconds since they were captured, then the game id, length and bytes of each state. Only clients
/// know the meaning of the bytes.
/// </summary>
public sealed class StateBatch
{
    /// <summary>Well within the size of datagram that every network supports.</summary>
    public const int MaxBytes = 900;

    const int AgeBytes = sizeof(ushort), HeadBytes = 1 + AgeBytes, RecordHeadBytes = sizeof(uint) + 1;

    /// <summary>No state counts as older than this when it arrives.</summary>
    const int MaxAgeMs = 1000;

    readonly byte[] _Bytes = new byte[MaxBytes];
    int _Length = HeadBytes;

    public int Count { get; private set; }
    public ReadOnlySpan<byte> Packet => _Bytes.AsSpan(0, _Length);

    public void Begin(int ageMs)
    {
        _Bytes[0] = (byte)RoomPacket.States;
        BinaryPrimitives.WriteUInt16LittleEndian(_Bytes.AsSpan(1), (ushort)Math.Clamp(ageMs, 0, MaxAgeMs));
        _Length = HeadBytes;
        Count = 0;
    }

    /// <summary>False when there is no room for it.</summary>
    public bool TryAdd(uint gameId, ReadOnlySpan<byte> state)
    {
        var free = _Bytes.AsSpan(_Length);
        if (RecordHeadBytes + state.Length > free.Length)
            return false;
        BinaryPrimitives.WriteUInt32LittleEndian(free, gameId);
        free[sizeof(uint)] = checked((byte)state.Length);
        state.CopyTo(free[RecordHeadBytes..]);
        _Length += RecordHeadBytes + state.Length;
        Count++;
        return true;
    }

    /// <summary>Reads the body of a packet, up to its end or to the first incomplete record.</summary>
    public ref struct Reader(ReadOnlySpan<byte> body)
    {
        ReadOnlySpan<byte> _Rest = body[Math.Min(AgeBytes, body.Length)..];

        public int AgeMs { get; } = BinaryPrimitives.TryReadUInt16LittleEndian(body, out ushort age) ? Math.Min((int)age, MaxAgeMs) : 0;

        public bool Next(out uint gameId, out ReadOnlySpan<byte> state)
        {
            gameId = 0;
            state = default;
            if (_Rest.Length < RecordHeadBytes || _Rest.Length < RecordHeadBytes + _Rest[sizeof(uint)])
                return false;
            gameId = BinaryPrimitives.ReadUInt32LittleEndian(_Rest);
            state = _Rest.Slice(RecordHeadBytes, _Rest[sizeof(uint)]);
            _Rest = _Rest[(RecordHeadBytes + state.Length)..];
            return true;
        }
    }
}
