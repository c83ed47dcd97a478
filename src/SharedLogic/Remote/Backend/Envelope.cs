namespace TamberLib.Remote.Backend;

/// <summary>What is sent to the backend and back. Each part is serialized with MessagePack separately.</summary>
[MessagePackObject]
public sealed class DataCollection
{
    [Key(1)] public byte[]? Request;
    [Key(2)] public byte[]? Response;
    [Key(3)] public byte[]? Data;
    [Key(4)] public byte[]? State;
}

/// <summary>The header of a call to the backend: the caller, and a field for each kind of request, of which one is set.</summary>
[MessagePackObject]
public sealed class Request
{
    [Key(1)] public byte[]? UserId;
    [Key(2)] public NetworkType NetworkId;
    [Key(3)] public long SessionId;
    [Key(4)] public InitRequest? InitRequest;
    [Key(5)] public ProcessCommandsBatchRequest? ProcessCommandsBatchRequest;
    [Key(6)] public ResetRequest? ResetRequest;
    [Key(7)] public string? DeviceUniqueId;
    [Key(8)] public SetFacebookIdRequest? SetFacebookIdRequest;
    [Key(9)] public GetProfileByFacebookIdRequest? GetProfileByFacebookIdRequest;
    [Key(10)] public GetRandomUserIds? GetRandomUserIds;
    [Key(11)] public int SharedLogicVersion;
    [Key(12)] public SyncTime? SyncTime;
    [Key(13)] public ReplaceStateRequest? ReplaceStateRequest;
    [Key(14)] public RegisterPayment? RegisterPayment;
    [Key(15)] public int SerialNumber;
    [Key(16)] public SendFeedback? SendFeedback;
    [Key(18)] public int DefsVersion;
    [Key(19)] public LeaderboardRegisterRecord? LeaderboardRegisterRecord;
    [Key(20)] public LeaderboardGetRank? LeaderboardGetRank;
    [Key(21)] public LeaderboardGetRankTop? LeaderboardGetRankTop;
    [Key(22)] public LeaderboardGetRankTopChunk? LeaderboardGetRankTopChunk;
    [Key(28)] public LeaderboardGetFacebookFriendsTop? LeaderboardGetFacebookFriendsTop;
    [Key(29)] public UsePromo? UsePromo;
    [Key(30)] public SendServerMessage? SendServerMessage;
    [Key(31)] public ClearServerMessagesInbox? ClearServerMessagesInbox;
    [Key(32)] public GetServerMessagesInbox? GetServerMessagesInbox;
    [Key(33)] public byte[]? GameSpecificRequest;
    [Key(34)] public LeagueRegisterRequest? LeagueRegister;
    [Key(35)] public LeaguePlayerGlobalRankRequest? LeaguePlayerGlobalRank;
    [Key(36)] public LeaguePlayerLeagueRankRequest? LeaguePlayerLeagueRank;
    [Key(37)] public LeagueDivisionRanksRequest? LeagueDivisionRanks;
    [Key(38)] public LeagueTopRequest? LeagueTop;
    [Key(39)] public LeagueGlobalTopRequest? LeagueGlobalTop;
    [Key(40)] public DefsRequest? DefsRequest;
    [Key(41)] public DeleteUserRequest? DeleteUserRequest;
    [Key(42)] public TypedApiCall? GlobalConflictApiCall;
    [Key(43)] public TypedApiCall? PlayerProfile;
    [Key(44)] public ValidateSessionRequest? ValidateSessionRequest;
    [Key(45)] public LeaderboardGetSeasonInfoRequest? LeaderboardGetSeasonInfoRequest;
    [Key(46)] public ExtensionModuleRequest? ExtensionModuleRequest;
    [Key(47)] public ExtensionModuleRequest? ExtensionModuleAsyncRequest;
}

/// <summary>The header of the backend's response.</summary>
[MessagePackObject]
public sealed class Response
{
    [Key(1)] public ResponseCode ResponseCode;
    [Key(2)] public string? ServerStackTrace;
    [Key(3)] public byte[]? PlayerId;

    /// <summary>The backend's time, in UTC ticks. Every successful response must have it: the game sets its clock by it.</summary>
    [Key(4)] public long Timestamp;

    [Key(6)] public DefsData? DefsData;

    /// <summary>When the next maintenance begins; 0 or less for none.</summary>
    [Key(7)] public long MaintenanceTimestamp;

    [Key(8)] public byte[]? Inbox;
    [Key(9)] public bool Banned;

    /// <summary>The reason for a ban, or a <see cref="HashMismatchInfo"/> as JSON.</summary>
    [Key(10)] public string? DebugInfo;

    [Key(11)] public long SessionId;

    /// <summary>The backend's state, when it cannot reproduce the game's commands.</summary>
    [Key(12)] public byte[]? ActualUserProfile;

    [Key(13)] public byte[]? Token;
    [Key(14)] public int ShortId;
}

/// <summary>The caller's platform. The numbers are sent, so the order must not change.</summary>
public enum NetworkType { IOS_NETWORK, VK_NETWORK, OK_NETWORK, MM_NETWORK, UNDEFINED_NETWORK, ANDROID_NETWORK, VK_DEBUG }

/// <summary>A package of definitions: the JSON of each page, at the index of its name.</summary>
[MessagePackObject]
public sealed class DefsData
{
    [Key(1)] public List<string> PageName { get; init; } = [];
    [Key(2)] public List<string> Json { get; init; } = [];
    [Key(3)] public int Version;
}

/// <summary>A call of one of the services that number their operations.</summary>
[MessagePackObject]
public sealed class TypedApiCall
{
    [Key(0)] public int Type;
    [Key(1)] public byte[]? Data;
}

/// <summary>A call of an extension of the backend.</summary>
[MessagePackObject]
public sealed class ExtensionModuleRequest
{
    [Key(0)] public string? ModuleType;
    [Key(1)] public byte[]? Request;
}
