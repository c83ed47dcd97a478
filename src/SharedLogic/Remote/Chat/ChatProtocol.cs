using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace TamberLib.Remote.Chat;

/// <summary>The type of a chat packet. Only the server sends those from 100 to 199.</summary>
public enum CommandType
{
    Message, ClientLoginInform, ClientLogOffInform, SendClientList, SendHistory, JoinChannel, LeaveChannel, SendPrivateHistory,
    MessageFilterReport, ListChannels, ChangeClientData,
    LoginResult = 100, StopFlood, ClientsChanged, JoinedChannel, LeftChannel, BanGranted, ServiceMessage,
    BanUser = 200,
}

/// <summary>The only packet format of the chat, in both directions. Each message of the transport holds one packet as JSON.</summary>
public sealed class ChatProtocol
{
    public const int CurrentVersion = 1;

    /// <summary>Letters of other scripts are sent unescaped, which halves their size.</summary>
    static readonly JsonSerializerOptions _Json = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public CommandType CommandType;
    public int Version;
    public DateTime Time = Clock.ThreadUtcNow;
    public string? ChannelName;

    /// <summary>A message's text, or a number or flag written as text.</summary>
    public string? Body;

    /// <summary>From a client, who it claims to be; from the server, whom the packet is about.</summary>
    public ClientInfo? ClientInfo;
    public ClientInfo[]? Clients;
    public ChatProtocol[]? MessageHistory;

    /// <summary>The token of a private message's recipient.</summary>
    public string? SendTo;
    public BanReason BanReason;

    /// <summary>The number of a request, repeated in its response; 0 for none.</summary>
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
