using System.Buffers.Binary;
using LiteNetLib;

namespace Quill.Transport;

/// <summary>
/// Sends the game messages of one connection. Reliable ones are sent in bundles, each preceded by its length: only 64 packets can be
/// unacknowledged at a time, and on a poor connection one packet per shot would hold up all later ones until the room thought that the
/// sender had gone.
/// </summary>
/// <param name="single">The kind of a packet with a single message, which depends on the direction.</param>
public sealed class Outbox(NetPeer peer, RoomPacket single)
{
    const int MaxBundleBytes = 900, LengthBytes = sizeof(ushort), MinPauseMs = 40;

    readonly byte[] _Bundle = new byte[MaxBundleBytes];
    int _Length;
    int _LastSent = unchecked(Clock.Current.TickCount - MinPauseMs);

    public NetPeer Peer => peer;

    /// <summary>The messages of a bundle, up to its end or to the first incomplete one.</summary>
    public static IEnumerable<byte[]> Unpack(byte[] bundle)
    {
        int at = 0;
        while (at + LengthBytes <= bundle.Length)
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

    /// <summary>Call this once per frame. After a pause a message is sent at once.</summary>
    public void FlushIfDue()
    {
        if (_Length > 0 && Maths.TicksBetween(_LastSent, Clock.Current.TickCount) >= MinPauseMs)
            Flush();
    }

    /// <summary>
    /// Sends the bundle unordered, so that a lost one delays only itself. Room and clients can handle hits that arrive before their shots.
    /// </summary>
    void Flush()
    {
        byte[] packet = [(byte)RoomPacket.Bundle, .. _Bundle.AsSpan(0, _Length)];
        peer.Send(packet, DeliveryMethod.ReliableUnordered);
        _Length = 0;
        _LastSent = Clock.Current.TickCount;
    }
}
