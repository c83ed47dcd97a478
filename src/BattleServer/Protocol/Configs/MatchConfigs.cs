using MessagePack;

namespace Quill.Protocol.Configs;

/// <summary>The rules that the room uses: one of the values of <see cref="GameMode"/>.</summary>
[MessagePackObject, ConfigKey("GameMode")]
public sealed class GameModeConfig
{
    [Key(0)] public byte GameModeIndex;
}

/// <summary>All participants, bots included, in the match's order.</summary>
[MessagePackObject, ConfigKey("Players")]
public sealed class PlayerConfigs
{
    [Key(0)] public List<BasePlayerInfo> Players = null!;
}

/// <summary>One participant.</summary>
[MessagePackObject]
public sealed class BasePlayerInfo
{
    [Key(0)] public string Id = null!;
    [Key(1)] public bool IsBot;
    [Key(2)] public byte Team;
    [Key(3)] public List<uint> Ships = null!;
    [Key(4)] public string Nickname = null!;
}

/// <summary>The number of teams and their size.</summary>
[MessagePackObject, ConfigKey("Teams")]
public sealed class TeamConfig
{
    [Key(0)] public byte TeamsCount;
    [Key(1)] public byte PLayersInTeam;
}

/// <summary>How a match starts.</summary>
[MessagePackObject, ConfigKey("Loading")]
public sealed class LoadingConfig
{
    /// <summary>How long the room waits for all players to load.</summary>
    [Key(0)] public int LoadingTimeoutMs;
    /// <summary>From the end of loading to the start of the match.</summary>
    [Key(1)] public int StartMatchTimeoutMs;
    /// <summary>The match starts only when a client asks for it.</summary>
    [Key(2)] public bool ManualStartMatch;
}

/// <summary>The length of the match in seconds.</summary>
[MessagePackObject, ConfigKey("Time")]
public sealed class TimeConfig
{
    [Key(0)] public float GameTime;
}

/// <summary>The wait before a respawn in seconds.</summary>
[MessagePackObject, ConfigKey("Respawn")]
public sealed class RespawnConfig
{
    [Key(0)] public float RespawnTime;
}

/// <summary>The difficulty that the matchmaker chose.</summary>
[MessagePackObject, ConfigKey("MatchDifficulty")]
public sealed class MatchDifficultyConfig
{
    [Key(0)] public float MatchDifficulty;
}

[MessagePackObject, ConfigKey("LandingZone")]
public sealed class LandingZoneConfigs
{
    [Key(0)] public List<BaseLandingZoneInfo> LandingZones = null!;
}

/// <summary>One landing zone with the ids of its points.</summary>
[MessagePackObject]
public sealed class BaseLandingZoneInfo
{
    [Key(0)] public byte LandingZoneId;
    [Key(1)] public List<byte> LandingPoints = null!;
}
