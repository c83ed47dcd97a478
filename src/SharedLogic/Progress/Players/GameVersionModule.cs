/*
 * Stores the version string that the game last reported through a shared command, and hands it out
 * with "0" in place of a missing one.
 */
using TamberLib.State.Commands;

namespace TamberLib.Progress.Players;

[MessagePackObject]
public sealed class GameVersionModuleState
{
    [Key(0)] public string? LastApplicationVersion;

    /// <summary>Only carried along, for older states.</summary>
    [Key(1)] public string? LegacySeenApplicationVersionInfo;
}

/// <summary>The version of the game that the player ran last.</summary>
public sealed class GameVersionModule(ISharedLogic logic) : SharedLogicModule<GameVersionModuleState>(logic)
{
    public const string DefaultApplicationVersion = "0";

    /// <summary>
    /// A state whose field is null reads as "0" here, so callers get no null.
    /// </summary>
    public string LastApplicationVersion => State.LastApplicationVersion ?? DefaultApplicationVersion;

    public override void MakeDefaultState() => State = new GameVersionModuleState { LastApplicationVersion = DefaultApplicationVersion };

    /// <summary>
    /// The string is stored unparsed, so a lower version replaces a higher one.
    /// </summary>
    [SharedCommand]
    public void ApplicationVersionLoaded(string version) => State.LastApplicationVersion = version;
}
