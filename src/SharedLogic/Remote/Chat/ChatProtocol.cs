using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace TamberLib.Remote.Chat;

/// <summary>What a packet of the chat is. From 100 to 199 only the server sends.</summary>
public enum CommandType
{
    Message, ClientLoginInform, ClientLogOffInform, SendClientList, SendHistory, JoinChannel, LeaveChannel, SendPrivateHistory,
    MessageFilterReport, ListChannels, ChangeClientData,
    LoginResult = 100, StopFlood, ClientsChanged, JoinedChannel, LeftChannel, BanGranted, ServiceMessage,
    BanUser = 200,
}

/// <summary>The one packet of the chat, in both directions: one message of the transport, holding it as JSON.</summary>
public sealed class ChatProtocol
{
    public const int CurrentVersion = 1;

    /// <summary>Letters of other scripts travel as they are, at half the size of their escapes.</summary>
    static readonly JsonSerializerOptions _Json = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public CommandType CommandType;
    public int Version;
    public DateTime Time = Clock.ThreadUtcNow;
    public string? ChannelName;

    /// <summary>A message's text, or a number or flag written as text.</summary>
    public string? Body;

    /// <summary>From a client, who it says it is; from the server, whom the packet is about.</summary>
    public ClientInfo? ClientInfo;
    public ClientInfo[]? Clients;
    public ChatProtocol[]? MessageHistory;

    /// <summary>The token of a private message's recipient.</summary>
    public string? SendTo;
    public BanReason BanReason;

    /// <summary>The number of a request, which its answer repeats; 0 for none.</summary>
    public int Tag;
    public byte[]? BodyMetadata;

    [JsonIgnore] public bool IsPrivate => SendTo is not null;

    /// <exception cref="JsonException">The bytes hold something else.</exception>
    public static ChatProtocol? Read(ReadOnlySpan<byte> bytes) => JsonSerializer.Deserialize<ChatProtocol>(bytes, _Json);

    public byte[] Write()
    {
        Version = CurrentVersion;
        return JsonSerializer.SerializeToUtf8Bytes(this, _Json);
    }
}
