using MessagePack;

namespace TamberLib.Remote.Backend;

/// <summary>Binds the account of a social platform to the player.</summary>
[MessagePackObject]
public sealed class SetFacebookIdRequest
{
    [Key(1)] public string? FacebookId;

    /// <summary>Even if it belongs to another player.</summary>
    [Key(2)] public bool Forced;
}

[MessagePackObject]
public sealed class SetFacebookIdResponse
{
    [Key(1)] public bool Success;

    /// <summary>Without success: the player who holds the account.</summary>
    [Key(2)] public byte[]? NewPlayerId;
}

/// <summary>Asks for the profile of whoever holds the account of a social platform.</summary>
[MessagePackObject]
public sealed class GetProfileByFacebookIdRequest
{
    [Key(2)] public string? FacebookId;
    [Key(6)] public byte[]? PlayerId;
}

[MessagePackObject]
public sealed class GetProfileByFacebookIdResponse
{
    [Key(1)] public string? FacebookId;
    [Key(2)] public byte[]? Profile;
    [Key(3)] public GetProfileByFacebookIdCode ResultCode;
}

/// <summary>The numbers are sent, so the order stays.</summary>
public enum GetProfileByFacebookIdCode { OK, FACEBOOK_ID_NOT_FOUND, USER_PROGRESS_NOT_FOUND }

[MessagePackObject]
public sealed class GetRandomUserIds
{
    [Key(1)] public List<string>? IgnoreFacebookIds;
    [Key(2)] public List<byte[]>? IgnorePlayerIds;
}

[MessagePackObject]
[UnusedByGame]
public sealed class GetRandomUserIdsResponse
{
    [Key(1)] public List<int>? UserIds;
}
