using Quill.Services;
using Quill.Settings;
using Quill.Signals;
using Quill.Toolbox;
using Quill.UI.Windows;
using TamberLib;
using Zeph.Contexts;
using Zeph.Events;
using Zeph.Online;
using Zeph.Online.Matchmaking;
using Zeph.Settings;
using Zeph.UI.Windows;

namespace Zeph.Shell.Port;

/// <summary>
/// Starts a battle from the port's play button, with the battle options that the player has set. After a cut connection, the button leads
/// back into the battle. If nobody can go back to it any more, the player is told.
/// </summary>
public sealed class MenuGameStartService : ILoadableService, IUnloadableService
{
    [Dependency] readonly MainPanel _MainPanel = null!;
    [Dependency] readonly GameStartService _GameStartService = null!;
    [Dependency] readonly RewardWindowService _RewardWindowService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ISettingsService _SettingsService = null!;
    [Dependency] readonly ILocalization _Localization = null!;
    [Dependency] readonly OnlineSession _Session = null!;
    [Dependency] readonly IWindowsService _UIWindowsService = null!;

    readonly Alarm _EndOfLastMatch = new();

    static IReadOnlyList<string> Maps => GameStartService.GameMaps;

    KeptMatch LastMatch => field ??= new KeptMatch(_Session.Server);

    public void Load()
    {
        _MainPanel.PlayButton.Clicked += PlayGame;
        _Localization.OnChangeLocale += ShowWhereBattleLeads;
        _SignalBus.Subscribe<LastBattleOverSignal>(_ => TellOfLostBattle(), this);
        _SignalBus.Subscribe<SceneLoadEndSignal>(_ => TellIfLost(), this);
        ShowWhereBattleLeads();
    }

    public void Unload()
    {
        _EndOfLastMatch.Stop();
        _Localization.OnChangeLocale -= ShowWhereBattleLeads;
        _MainPanel.PlayButton.Clicked -= PlayGame;
    }

    void ShowWhereBattleLeads()
    {
        bool back = LastMatch.RoomName is not null;
        _MainPanel.PlayText.Says(back ? "Port/BackToBattle" : "Port/TeamBattle").Color = back ? Palette.Signal : Palette.TextHi;
        _MainPanel.PlayHint.Sentence = back ? _Localization.Get("Port/BackToBattle/Hint") : "";
        if (back)
            _EndOfLastMatch.SetFor(_ => LastMatch.MustBeOver, TellOfLostBattle);
    }

    void TellIfLost()
    {
        if (LastMatch is { WasCutOff: true, RoomName: null })
            TellOfLostBattle();
    }

    void TellOfLostBattle()
    {
        _EndOfLastMatch.Stop();
        LastMatch.Forget();
        ShowWhereBattleLeads();

        // A battle inside the game has nobody who could go on with it.
        string text = _Session.Server is null ? "Port/LostBattle/Closed" : "Port/LostBattle/Text";
        _UIWindowsService.ScheduleWindowOpening<DialogWindow, DialogWindow.WindowResult, DialogWindow.SetupData>(
            WindowsParameters.DefaultModal with { BackgroundButtonSupported = false, OpensUnasked = true },
            new(_Localization.Get("Port/LostBattle"), _Localization.Get(text), ShowCancel: false));
    }

    /// <summary>Online the battle options for developers are ignored: they would bring real rewards for harmless bots.</summary>
    void PlayGame()
    {
        if (_RewardWindowService.RejectHastyPress())
            return;

        _SignalBus.FireSignal(new AnalyticsBattleButtonClicked());
        var options = _SettingsService.GetValue<DebugParametersSaveData>(SettingNames.BattleOptions).Value;
        bool starts = options.DebugMode && _Session.Server is null
            ? StartWith(options)
            : _GameStartService.StartGame(GameStartParameters.AnyTeam, Maps[0], forceScene: false, botOnly: false, default);
        if (starts)
            _MainPanel.PlayButton.Clicked -= PlayGame;
    }

    bool StartWith(DebugParametersSaveData options)
    {
        var debug = new DebugParameters(DebugMode: true)
        {
            DebugBots = options.DebugBots,
            BotDifficulty = (options.BotDifficultyEnable, options.BotDifficultyValue),
            MaxRivalPlayer = (options.MaxRivalPlayerEnable, options.MaxRivalPlayerValue),
            SkillLevel = (options.SkillLevelEnable, options.SkillLevelValue),
        };

        // The first option is any team, which a battle knows as -1.
        int team = Math.Clamp(options.Team - 1, -1, 1);
        string map = Maps.FirstOrDefault(each => each == options.PreferredScene) ?? Maps[0];
        return _GameStartService.StartGame(team, map, forceScene: true, options.BotsOnly, debug);
    }
}
