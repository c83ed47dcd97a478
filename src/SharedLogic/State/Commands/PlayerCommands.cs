/*
 * Sends the commands that concern the player: login, battle counters, game version, tutorials,
 * nickname and chat reports. The wrappers build a record and pass it to Send, which runs it on the
 * module through Run. SetUsername is the one command here with a result; the others use the Send
 * overload that discards it. The wrappers check nothing themselves, so validation of a value is up
 * to the module.
 */
using TamberLib.Progress.Players;
using TamberLib.Remote.Chat;

namespace TamberLib.State.Commands;

public static partial class SharedLogicCommand
{
    public static class PlayerInfoModule
    {
        [SharedCommand]
        public static void LogIn(DevicePlatformType loginPlatform) => Send(new PlayerInfoModule_LogIn(loginPlatform));

        /// <summary>
        /// Both strings may be null and reach the module that way. Nothing here ties them to
        /// nonOrganic.
        /// </summary>
        [SharedCommand]
        public static void SetAppsFlyerConversionData(bool nonOrganic, string? campaign, string? mediaSource) =>
            Send(new PlayerInfoModule_SetAppsFlyerConversionData(nonOrganic, campaign, mediaSource));

        [SharedCommand]
        public static void MarkPlayerIsTester() => Send(new PlayerInfoModule_MarkPlayerIsTester());
    }

    public static class ZephPlayerInfoModule
    {
        /// <summary>
        /// The command carries no total, so sending it twice runs the module's increment twice. A
        /// repeated delivery of the same command does not count again, because ISharedLogic skips
        /// serial numbers that were already applied.
        /// </summary>
        [SharedCommand]
        public static void IncrementPlayersBattles() => Send(new ZephPlayerInfoModule_IncrementPlayersBattles());

        [SharedCommand]
        public static void IncrementBattlesStarts() => Send(new ZephPlayerInfoModule_IncrementBattlesStarts());
    }

    public static class GameVersionModule
    {
        [SharedCommand]
        public static void ApplicationVersionLoaded(string version) => Send(new GameVersionModule_ApplicationVersionLoaded(version));
    }

    public static class TutorialModule
    {
        [SharedCommand]
        public static void CompleteTutorial(string tutorialId) => Send(new TutorialModule_CompleteTutorial(tutorialId));
    }

    public static class ClearPlayerStatesModule
    {
        /// <summary>
        /// The reset is a command like the others and takes its place in their order, so commands
        /// sent after it run on the state that it leaves.
        /// </summary>
        [SharedCommand]
        public static void ClearPlayerStates() => Send(new ClearPlayerStatesModule_ClearPlayerStates());
    }

    public static class NicknameModule
    {
        /// <summary>
        /// Send gets no whenRefused here, so the result is false when commands are no longer
        /// accepted. A caller cannot tell that from a false returned by the module.
        /// </summary>
        [SharedCommand]
        public static bool SetUsername(string username, bool userAction) => Send(new NicknameModule_SetUsername(username, userAction));
    }

    public static class CommunicationModule
    {
        [SharedCommand]
        public static void SendChatReport(string channel, Guid sender, bool moderator) =>
            Send(new CommunicationModule_SendChatReport(channel, sender, moderator));
    }
}

[MessagePackObject]
public sealed record PlayerInfoModule_LogIn([property: Key(1)] DevicePlatformType loginPlatform) : ICommand<PlayerInfoModule>
{
    public void Run(PlayerInfoModule module) => module.LogIn(loginPlatform);
}

/// <summary>
/// Keys 2 and 3 have the same type, so the compiler would not notice if they were swapped here or
/// in the call in Run.
/// </summary>
[MessagePackObject]
public sealed record PlayerInfoModule_SetAppsFlyerConversionData(
    [property: Key(1)] bool nonOrganic,
    [property: Key(2)] string? campaign,
    [property: Key(3)] string? mediaSource) : ICommand<PlayerInfoModule>
{
    public void Run(PlayerInfoModule module) => module.SetAppsFlyerConversionData(nonOrganic, campaign, mediaSource);
}

/// <summary>
/// There are no arguments to store; the type of the record alone says what to run.
/// </summary>
[MessagePackObject]
public sealed record PlayerInfoModule_MarkPlayerIsTester : ICommand<PlayerInfoModule>
{
    public void Run(PlayerInfoModule module) => module.MarkPlayerIsTester();
}

[MessagePackObject]
public sealed record ZephPlayerInfoModule_IncrementPlayersBattles : ICommand<ZephPlayerInfoModule>
{
    public void Run(ZephPlayerInfoModule module) => module.IncrementPlayersBattles();
}

[MessagePackObject]
public sealed record ZephPlayerInfoModule_IncrementBattlesStarts : ICommand<ZephPlayerInfoModule>
{
    public void Run(ZephPlayerInfoModule module) => module.IncrementBattlesStarts();
}

[MessagePackObject]
public sealed record GameVersionModule_ApplicationVersionLoaded([property: Key(1)] string version) : ICommand<GameVersionModule>
{
    public void Run(GameVersionModule module) => module.ApplicationVersionLoaded(version);
}

[MessagePackObject]
public sealed record TutorialModule_CompleteTutorial([property: Key(1)] string tutorialId) : ICommand<TutorialModule>
{
    public void Run(TutorialModule module) => module.CompleteTutorial(tutorialId);
}

[MessagePackObject]
public sealed record ClearPlayerStatesModule_ClearPlayerStates : ICommand<ClearPlayerStatesModule>
{
    public void Run(ClearPlayerStatesModule module) => module.ClearPlayerStates();
}

/// <summary>
/// The second type argument of ICommand is the type of the result. It makes Run return a bool and
/// selects the Send overload that gives it back to the caller.
/// </summary>
[MessagePackObject]
public sealed record NicknameModule_SetUsername([property: Key(1)] string username, [property: Key(2)] bool userAction)
    : ICommand<NicknameModule, bool>
{
    public bool Run(NicknameModule module) => module.SetUsername(username, userAction);
}

[MessagePackObject]
public sealed record CommunicationModule_SendChatReport(
    [property: Key(1)] string channel,
    [property: Key(2)] Guid sender,
    [property: Key(3)] bool moderator) : ICommand<CommunicationModule>
{
    public void Run(CommunicationModule module) => module.SendChatReport(channel, sender, moderator);
}
