using MessagePack;

namespace Quill.Protocol.Snapshots;

public enum GameState { None, WaitingForPlayers, Preparation, InProgress, Finished }

public enum EndReason { None, TimeEnd, TeamDead }

/// <summary>A greeting that counts the snapshots, to show that they arrive.</summary>
[MessagePackObject, DiffData]
public sealed record HelloWorldSnapshot
{
    [Key(0)] public string? Message;
}

/// <summary>A participant's two ids, and whether its client has loaded.</summary>
[MessagePackObject, DiffData]
public sealed record PlayerLoadingStatusSnapshot
{
    [Key(0)] public string? Id;
    [Key(1)] public byte? ShortPlayerId;
    [Key(2)] public bool? Loaded;
}

/// <summary>The player whose client runs a bot, or <see cref="AiConstant.NO_OWNER"/>.</summary>
[MessagePackObject, DiffData]
public sealed record BotSnapshot
{
    [Key(0)] public byte? BotShortPlayerId;
    [Key(1)] public byte? OwnerShortPlayerId;
}

/// <summary>Whether a participant is still in the fight.</summary>
[MessagePackObject, DiffData]
public sealed record PlayerGameStateSnapshot
{
    [Key(0)] public byte? ShortPlayerId;
    [Key(1)] public bool? Lose;
    [Key(2)] public bool? CanPlay;
}

/// <summary>Why the match ended and who won.</summary>
[MessagePackObject, DiffData]
public sealed record GameEndSnapshot
{
    [Key(0)] public EndReason? EndReason;
    [Key(1)] public byte? WinnerTeam;
}

/// <summary>The state of the match.</summary>
[MessagePackObject, DiffData]
public sealed record GameStateSnapshot
{
    [Key(0)] public GameState? GameState;
    [Key(1)] public int? GameFinishTimestamp;
    [Key(2)] public int? GameStartTimestamp;
}
