using Zeph.Rendering.Weather;

namespace Zeph.Contexts;

/// <summary>The request with which a battle was started; every battle context registers its own.</summary>
public sealed record GameStartParameters
{
    public const int AnyTeam = -1;

    /// <summary>One of the values of <see cref="Quill.Protocol.GameMode"/>.</summary>
    public int GameModeIndex { get; init; }

    /// <summary>The player's skill level at the start.</summary>
    public float GameDifficulty { get; init; }

    /// <summary>The player wants bots only.</summary>
    public bool GameWithBots { get; init; }
    public bool ImmediateSearch { get; init; }
    public Scenes Scene { get; init; }
    public int PreferredTeam { get; init; }

    /// <summary>
    /// Loads <see cref="Scene"/> whatever map the matchmaker chooses. Reset when the player joins a battle that is already running.
    /// </summary>
    public bool ForceScene { get; set; }
    public DebugParameters DebugParameters { get; init; }

    /// <summary>The template id of a ship that is lent to the player for this battle; null for their own.</summary>
    public string? Ship { get; init; }

    /// <summary>The weather of the battle; null for one of those that the match allows.</summary>
    public EnvironmentSettingsData? Weather { get; init; }

    /// <summary>A bot commands the player's ship.</summary>
    public bool Autopilot { get; init; }
}

/// <summary>Values that a developer sets instead of the ones that the game calculates.</summary>
public readonly record struct DebugParameters(bool DebugMode)
{
    /// <summary>The bots use the ships of the debug lists.</summary>
    public bool DebugBots { get; init; }
    public (bool Enabled, float Value) BotDifficulty { get; init; }
    public (bool Enabled, float Value) MaxRivalPlayer { get; init; }
    public (bool Enabled, float Value) SkillLevel { get; init; }
}
