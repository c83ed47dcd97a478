using Zeph.Rendering.Weather;

namespace Zeph.Contexts;

/// <summary>What was asked for when a battle was started; every battle context registers its own.</summary>
public sealed record GameStartParameters
{
    public const int AnyTeam = -1;

    /// <summary>One of <see cref="Quill.Protocol.GameMode"/>.</summary>
    public int GameModeIndex { get; init; }

    /// <summary>The player's skill level at the start.</summary>
    public float GameDifficulty { get; init; }

    /// <summary>The player wants bots only.</summary>
    public bool GameWithBots { get; init; }
    public bool ImmediateSearch { get; init; }
    public Scenes Scene { get; init; }
    public int PreferredTeam { get; init; }

    /// <summary>Load <see cref="Scene"/> whatever map the matchmaker names. A battle that is already under way takes this back.</summary>
    public bool ForceScene { get; set; }
    public DebugParameters DebugParameters { get; init; }

    /// <summary>The template id of a ship that the player is lent for this battle; null for their own.</summary>
    public string? Ship { get; init; }

    /// <summary>Null for one that the match allows.</summary>
    public EnvironmentSettingsData? Weather { get; init; }

    /// <summary>A bot commands the player's ship.</summary>
    public bool Autopilot { get; init; }
}

/// <summary>Values that a developer sets in place of those that the game works out.</summary>
public readonly record struct DebugParameters(bool DebugMode)
{
    /// <summary>Bots sail the ships of the debug lists.</summary>
    public bool DebugBots { get; init; }
    public (bool Enabled, float Value) BotDifficulty { get; init; }
    public (bool Enabled, float Value) MaxRivalPlayer { get; init; }
    public (bool Enabled, float Value) SkillLevel { get; init; }
}
