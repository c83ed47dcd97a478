using System.Buffers.Binary;
using System.Net.Sockets;
using TamberLib.Remote.ServerShared;

namespace TamberLib.Remote.Matchmaking;

/// <summary>
/// The messages of one connection. Each is preceded by its length in four bytes, lowest first. One thread reads; any thread may write or
/// dispose.
/// </summary>
public sealed class MatchmakerMessageStream : IDisposable
{
    public const int MaxBytes = 1_000_000;
    const int HeaderBytes = sizeof(int);
    const int InactivityTimeoutMs = 300_000;

    /// <summary>For all connections, so that steady traffic needs no new memory.</summary>
    static readonly BufferManager<byte> _BufferManager = new(MaxBytes);

    readonly Lock _WriteSync = new();
    readonly NetworkStream _Stream;

    /// <param name="socket">A connected socket. The stream takes ownership of it.</param>
    public MatchmakerMessageStream(Socket socket)
    {
        socket.NoDelay = true;
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        _Stream = new NetworkStream(socket, ownsSocket: true) { ReadTimeout = InactivityTimeoutMs };
    }

    /// <summary>Waits for the next message; null when the connection has ended, or has been silent for five minutes.</summary>
    /// <exception cref="InvalidDataException">No message can have this length.</exception>
    public MatchmakerMessage? Read()
    {
        Span<byte> header = stackalloc byte[HeaderBytes];
        if (!TryFill(header))
            return null;
        int length = BinaryPrimitives.ReadInt32LittleEndian(header);
        if (length is <= 0 or > MaxBytes)
            throw new InvalidDataException($"A message cannot be {length} bytes long.");
        using var buffer = _BufferManager.AllocBufferGuard(length);
        var body = buffer.Obj.AsSpan(0, length);
        return TryFill(body) ? MatchmakerSerializer.Deserialize(body) : null;
    }

    /// <summary>The message, preceded by its length.</summary>
    /// <exception cref="InvalidDataException">The message is too long.</exception>
    public static byte[] Frame(MatchmakerMessage message)
    {
        byte[] body = MatchmakerSerializer.Serialize(message);
        var frame = new byte[HeaderBytes + body.Length];
        if (frame.Length > MaxBytes)
            throw new InvalidDataException($"Allocation size {frame.Length} exceeds the limit of {MaxBytes}");
        BinaryPrimitives.WriteInt32LittleEndian(frame, body.Length);
        body.CopyTo(frame, HeaderBytes);
        return frame;
    }

    /// <summary>False when the connection has ended.</summary>
    /// <exception cref="InvalidDataException">The message is too long; nothing is written.</exception>
    public bool Write(MatchmakerMessage message)
    {
        byte[] frame = Frame(message);
        try
        {
            lock (_WriteSync)
                _Stream.Write(frame);
            return true;
        }
        catch (Exception exception) when (exception is IOException or ObjectDisposedException)
        {
            return false;
        }
    }

    /// <summary>Closes the connection, which also wakes a thread that waits in <see cref="Read"/>.</summary>
    public void Dispose() => _Stream.Dispose();

    bool TryFill(Span<byte> bytes)
    {
        try
        {
            _Stream.ReadExactly(bytes);
            return true;
        }
        catch (Exception exception) when (exception is IOException or ObjectDisposedException)
        {
            return false;
        }
    }
}
