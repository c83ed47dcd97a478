using System.Buffers.Binary;
using LiteNetLib;

namespace Quill.Transport;

/// <summary>
/// Sends the game messages of one connection. Reliable ones travel in bundles, each behind its length: only 64 packets can be under way
/// unacknowledged, and on a poor line a packet for every shot would hold up all behind it until the room took the sender for gone.
/// </summary>
/// <param name="single">The kind of a packet with one message, which tells the direction.</param>
public sealed class Outbox(NetPeer peer, RoomPacket single)
{
    const int MaxBundleBytes = 900, LengthBytes = sizeof(ushort), LeastPauseMs = 40;

    readonly byte[] _Bundle = new byte[MaxBundleBytes];
    int _Length;
    int _LastSent = unchecked(Clock.Current.TickCount - LeastPauseMs);

    public NetPeer Peer => peer;

    /// <summary>The messages of a bundle, up to its end or to the first that is cut off.</summary>
    public static IEnumerable<byte[]> Unpack(byte[] bundle)
    {
        for (int at = 0; at + LengthBytes <= bundle.Length;)
        {
            int start = at + LengthBytes;
            at = start + BinaryPrimitives.ReadUInt16LittleEndian(bundle.AsSpan(at));
            if (at <= bundle.Length)
                yield return bundle[start..at];
        }
    }

    public void Send(byte[] message, bool reliable)
    {
        int needed = LengthBytes + message.Length;
        if (!reliable || needed > MaxBundleBytes)
        {
            peer.SendPacket(single, message, reliable);
            return;
        }

        if (_Length + needed > MaxBundleBytes)
            Flush();
        BinaryPrimitives.WriteUInt16LittleEndian(_Bundle.AsSpan(_Length), (ushort)message.Length);
        message.CopyTo(_Bundle, _Length + LengthBytes);
        _Length += needed;
    }

    /// <summary>Once a frame. After a quiet spell a message leaves at once.</summary>
    public void FlushIfDue()
    {
        if (_Length > 0 && Maths.TicksBetween(_LastSent, Clock.Current.TickCount) >= LeastPauseMs)
            Flush();
    }

    // Out of order, so that a lost bundle delays only itself. Room and clients are made for hits that overtake their shots.
    void Flush()
    {
        byte[] packet = [(byte)RoomPacket.Bundle, .. _Bundle.AsSpan(0, _Length)];
        peer.Send(packet, DeliveryMethod.ReliableUnordered);
        _Length = 0;
        _LastSent = Clock.Current.TickCount;
    }
}
