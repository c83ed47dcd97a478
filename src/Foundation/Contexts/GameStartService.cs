using Quill.Composition;
using Quill.Protocol;
using Quill.Signals;
using Quill.Tasks;
using Zeph.Contexts.Difficulty;
using Zeph.Contexts.Transitions;
using Zeph.Online;
using Zeph.Rendering.Weather;
using Zeph.Signals;
using Zeph.UI;

namespace Zeph.Contexts;

/// <summary>Every battle is started here.</summary>
public sealed class GameStartService
{
    [Dependency] readonly FadeLogoScreen _Logo = null!;
    [Dependency] readonly SwitchContextService _SwitchContextService = null!;
    [Dependency] readonly CompositionRoot _CompositionRoot = null!;
    [Dependency] readonly IContextFactory _Contexts = null!;
    [Dependency] readonly DifficultyCapService _DifficultyCapService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ConnectionObserverService _ConnectionObserverService = null!;

    public const string TestDriveMap = nameof(Scenes.map_1_archipelago);

    /// <summary>The scenes on which a match can be played.</summary>
    public static IReadOnlyList<string> GameMaps { get; } = [.. Enum.GetNames<Scenes>().Where(name => name.Contains("map_"))];

    /// <summary>
    /// True from the start of a battle until it has loaded or failed to load. If the player leaves a battle meanwhile, the port is skipped.
    /// </summary>
    public bool LoadingGameMap { get; private set; }

    public bool StartTestDriveGame(EnvironmentSettingsData? weather = null) => StartGame(new GameStartParameters
    {
        GameModeIndex = GameMode.TestDriveMode,
        GameWithBots = true,
        Scene = Enum.Parse<Scenes>(TestDriveMap),
        ForceScene = true,
        DebugParameters = new DebugParameters(DebugMode: true),
        Weather = weather,
    });

    public bool StartFirstGame() => StartGame(GameStartParameters.AnyTeam, GameMaps[0], forceScene: true, botOnly: true, default);

    /// <summary>Starts a team battle.</summary>
    public bool StartGame(int team, string sceneName, bool forceScene, bool botOnly, DebugParameters debug) =>
        StartGame(team, GameMode.TestGameMode, sceneName, forceScene, botOnly, debug);

    /// <summary>Returns false and changes nothing when no switch is possible now.</summary>
    /// <exception cref="ArgumentException">There is no such mode or scene.</exception>
    public bool StartGame(int team, byte gameMode, string sceneName, bool forceScene, bool botOnly, DebugParameters debug) =>
        StartGame(new GameStartParameters
        {
            GameModeIndex = gameMode,
            GameWithBots = botOnly,
            Scene = Enum.Parse<Scenes>(sceneName),
            PreferredTeam = team,
            ForceScene = forceScene,
            DebugParameters = debug,
        });

    /// <summary>
    /// Starts a battle, or returns false when no switch is possible now. <see cref="GameStartParameters.GameDifficulty"/> and
    /// <see cref="GameStartParameters.ImmediateSearch"/> are set here, whatever the wishes say.
    /// </summary>
    public bool StartGame(GameStartParameters wishes)
    {
        var debug = wishes.DebugParameters;
        bool debugSkill = debug.DebugMode && debug.SkillLevel.Enabled;
        var context = _Contexts.CreateGameContext(wishes with
        {
            GameDifficulty = debugSkill ? debug.SkillLevel.Value : _DifficultyCapService.GetOwnSkillLevel(),
            ImmediateSearch = wishes.GameWithBots,
        });
        if (_SwitchContextService.IsBlocked || _CompositionRoot.SwitchInProgress)
            return false;

        _SignalBus.FireSignal(new StartBattleSoundSignal());
        _SignalBus.FireSignal(new GotoBattleSignal());
        LoadingGameMap = true;
        _SwitchContextService.SwitchContext(context, typeof(IntoMMSceneTransitionProcessor), Loaded, UnloadFailed, LoadFailed);
        return true;
    }

    void Loaded()
    {
        Log.Info("game load success!");
        LoadingGameMap = false;
    }

    void UnloadFailed(Task task, Exception exception)
    {
        Log.Error($"critical error! menu unload failed on task {task} with exception {exception.Message}");
        LoadingGameMap = false;
        Failures.CannotGoOn(exception);
    }

    void LoadFailed(Task task, Exception exception)
    {
        LoadingGameMap = false;
        _ConnectionObserverService.SendErrorLoadGameAnalyticsEvent();
        Log.Error($"game load failed on task {task} with exception {exception.Message}");

        // A game that starts in a test drive loads it behind the logo.
        _Logo.SetFade(0);
        bool hasPlayerLeft = exception is OperationCanceledException;
        _SwitchContextService.SwitchContext(
            _Contexts.CreateMenuContext(), typeof(DefaultSceneTransitionProcessor),
            hasPlayerLeft ? null : () => Failures.BattleDidNotLoad(exception));
    }
}
