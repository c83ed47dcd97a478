namespace TamberLib.Remote.Backend;

/// <summary>Links the account of a social platform to the player.</summary>
[MessagePackObject]
public sealed class SetFacebookIdRequest
{
    [Key(1)] public string? FacebookId;

    /// <summary>Links the account even if it belongs to another player.</summary>
    [Key(2)] public bool Forced;
}

[MessagePackObject]
public sealed class SetFacebookIdResponse
{
    [Key(1)] public bool Success;

    /// <summary>If the request failed: the player who has the account.</summary>
    [Key(2)] public byte[]? NewPlayerId;
}

/// <summary>Asks for the profile of the player who has the account of a social platform.</summary>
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

/// <summary>The numbers are sent, so the order must not change.</summary>
public enum GetProfileByFacebookIdCode { OK, FACEBOOK_ID_NOT_FOUND, USER_PROGRESS_NOT_FOUND }

[MessagePackObject]
public sealed class GetRandomUserIds
{
    [Key(1)] public List<string>? IgnoreFacebookIds;
    [Key(2)] public List<byte[]>? IgnorePlayerIds;
}
