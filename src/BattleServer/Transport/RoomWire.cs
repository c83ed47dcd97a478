using System.Text;
using LiteNetLib;
using MessagePack;
using Quill.Net;
using Quill.Serialization;

namespace Quill.Transport;

/// <summary>The first byte of a packet between a client and the host of rooms. It gives the type of the rest.</summary>
public enum RoomPacket : byte
{
    /// <summary>A game message in its envelope.</summary>
    FromRoom = 10,
    ToRoom = 11,

    /// <summary>Several game messages from an <see cref="Outbox"/>, in either direction.</summary>
    Bundle = 12,

    /// <summary>A <see cref="StateBatch"/>, which the host passes on to the other players.</summary>
    States = 20,

    /// <summary>An <see cref="EnterRoom"/>, answered by a <see cref="RoomEntered"/> or a <see cref="RoomRefusal"/>.</summary>
    Enter = 30,
    Entered = 31,
    Refused = 32,

    /// <summary>Empty from a client, answered by a <see cref="RoomList"/>.</summary>
    Lobby = 33,
}

public enum RoomEntry : byte
{
    JoinOrCreate,
    Join,

    /// <summary>The connection was lost, and the same game continues.</summary>
    Rejoin,

    /// <summary>The player's game was closed, and the new one has to load the battle first.</summary>
    Return,
}

public enum RoomRefusalCode : byte { NoSuchRoom, NotAPlayer, BadConfiguration, HostIsFull }

/// <param name="Properties">The battle's configuration, for a room that does not exist yet.</param>
[MessagePackObject]
public sealed record EnterRoom(
    [property: Key(0)] string Name, [property: Key(1)] RoomEntry Entry, [property: Key(2)] Dictionary<string, byte[]>? Properties = null);

[MessagePackObject]
public sealed record RoomEntered([property: Key(0)] string Name, [property: Key(1)] Dictionary<string, byte[]> Properties);

[MessagePackObject]
public sealed record RoomRefusal([property: Key(0)] RoomRefusalCode Code, [property: Key(1)] string Message);

/// <summary>The rooms that the requesting player has been in. Other players' rooms are not listed.</summary>
[MessagePackObject]
public sealed record RoomList([property: Key(0)] List<string> Names);

/// <summary>What a client and the host of rooms must agree on.</summary>
public static class RoomWire
{
    /// <summary>Enough for the longest packet, a configuration or a whole snapshot, in pieces of about a thousand bytes.</summary>
    const int MaxFragments = 256;

    /// <summary>Precedes the ticket in a request to connect. Its number increases with every change of the protocol.</summary>
    const string Greeting = "zeph rooms 3 ";

    /// <summary>Each actor's states have their own channel, in which only newer states of the same actor can overtake them.</summary>
    const byte Channels = GameEntityIdExtension.MaxPlayers + 1;

    const int SendEveryMs = 5;

    /// <summary>
    /// A lost ping counts as one that took this long. With less frequent pings a poor connection seems much slower than it is: lost packets
    /// are sent again so late that shots are too old, and other players' ships are drawn too far ahead.
    /// </summary>
    const int PingEveryMs = 400;

    /// <summary>
    /// After this long without any packet, a connection counts as broken. Tests share a busy machine, so they use a longer time.
    /// </summary>
    public static int SilenceMs { get; set; } = 5000;

    public static NetManager CreateSocket(INetEventListener listener)
    {
        QuietNetLogger.Install();
        return new NetManager(listener)
        {
            ChannelsCount = Channels,
            MaxFragmentsCount = MaxFragments,
            DisconnectTimeout = SilenceMs,
            UpdateTime = SendEveryMs,
            PingInterval = PingEveryMs,
            AutoRecycle = true,

            // A hotspot or a router may give a player a new address in mid-battle.
            AllowPeerAddressChange = true,
        };
    }

    public static byte[] Hello(string ticket) => Encoding.UTF8.GetBytes(Greeting + ticket);

    /// <summary>Null for a client of another protocol.</summary>
    public static string? TicketOf(ReadOnlySpan<byte> hello)
    {
        string text = Encoding.UTF8.GetString(hello);
        return text.StartsWith(Greeting, StringComparison.Ordinal) ? text[Greeting.Length..] : null;
    }

    public static void SendRecord(this NetPeer peer, RoomPacket kind, object record) =>
        peer.SendPacket(kind, SerializationExtensions.SerializeNonGeneric(record.GetType(), record), reliable: true);

    /// <summary>Data that does not fit into one datagram can only be sent reliably.</summary>
    public static void SendPacket(this NetPeer peer, RoomPacket kind, ReadOnlySpan<byte> body, bool reliable)
    {
        bool fits = body.Length < peer.GetMaxSinglePacketSize(DeliveryMethod.Unreliable);
        byte[] packet = [(byte)kind, .. body];
        peer.Send(packet, reliable || !fits ? DeliveryMethod.ReliableOrdered : DeliveryMethod.Unreliable);
    }

    /// <param name="actorNr">The owner of the states; a client sends only its own and may pass any number.</param>
    public static void SendStates(this NetPeer peer, StateBatch batch, int actorNr) =>
        peer.Send(batch.Packet, (byte)actorNr, DeliveryMethod.Sequenced);

    /// <summary>Null if the bytes do not hold such a record.</summary>
    public static T? Read<T>(byte[] body) where T : class
    {
        try
        {
            return SerializationExtensions.DeserializeNonGeneric(typeof(T), body) as T;
        }
        catch (MessagePackSerializationException)
        {
            return null;
        }
    }
}
