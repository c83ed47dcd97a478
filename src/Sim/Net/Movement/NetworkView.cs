namespace Zeph.Net.Movement;

/// <summary>Everything that is sent about one pawn: its movement, then the index and state of each socket that has news.</summary>
public sealed class NetworkView(PawnNetworkController pawn)
{
    public const int MaxBytes = byte.MaxValue;

    /// <summary>Unchanged states are still repeated this often, for clients that have missed them or joined late.</summary>
    const int RepeatMs = 1000;

    readonly OrderedDictionary<(uint GameId, Type Kind), SocketNetworkController> _Sockets = [];
    readonly byte[] _LastSent = new byte[MaxBytes];
    int _LastLength;
    int _LastSentAt;

    public PawnNetworkController Pawn => pawn;

    /// <summary>Every client must ask for the sockets of a pawn in the same order, since they are sent by index.</summary>
    public T GetOrAddSocket<T>(uint gameId, Func<T> create) where T : SocketNetworkController
    {
        if (!_Sockets.TryGetValue((gameId, typeof(T)), out var known))
        {
            known = create();
            _Sockets.Add((gameId, typeof(T)), known);
        }

        return (T)known;
    }

    /// <summary>Empty for a pawn that is not run here or has no news.</summary>
    public ReadOnlySpan<byte> TakeNews()
    {
        if (!pawn.Written)
            return [];
        Span<byte> state = stackalloc byte[MaxBytes];
        state = state[..Serialize(state)];

        int now = Clock.Current.TickCount;
        if (state.SequenceEqual(_LastSent.AsSpan(0, _LastLength)) && Maths.TicksBetween(_LastSentAt, now) < RepeatMs)
            return [];
        state.CopyTo(_LastSent);
        _LastLength = state.Length;
        _LastSentAt = now;
        return _LastSent.AsSpan(0, _LastLength);
    }

    public void Receive(ReadOnlySpan<byte> state, int timestamp)
    {
        var stream = StateStream.ForReading(state);
        pawn.Receive(ref stream, timestamp);
        while (stream.HasMore)
        {
            byte place = 0;
            stream.Transfer(ref place);
            if (place >= _Sockets.Count)
                return;
            _Sockets.GetAt(place).Value.Receive(ref stream, timestamp);
        }
    }

    int Serialize(Span<byte> target)
    {
        var stream = StateStream.ForWriting(target);
        pawn.Send(ref stream);
        pawn.Written = false;
        for (byte place = 0; place < _Sockets.Count; place++)
        {
            var socket = _Sockets.GetAt(place).Value;
            if (!socket.Written)
                continue;
            stream.Transfer(ref place);
            socket.Send(ref stream);
            socket.Written = false;
        }

        return stream.Position;
    }
}
