using Quill.Services;
using Quill.Settings;
using Quill.Signals;
using VantorDI;
using Zeph.Contexts;
using Zeph.Settings;
using Zeph.Signals;

namespace Zeph.Shell.Port;

/// <summary>Ties the port's play button to the start of a battle, with the battle options that the player has set.</summary>
public sealed class MenuGameStartService : ILoadableService, IUnloadableService
{
    [Dependency] readonly MainPanel _MainPanel = null!;
    [Dependency] readonly GameStartService _GameStartService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ISettingsService _Settings = null!;

    public void Load() => _MainPanel.PlayButton.Clicked += PlayGame;

    public void Unload() => _MainPanel.PlayButton.Clicked -= PlayGame;

    void PlayGame()
    {
        _SignalBus.FireSignal(new AnalyticsBattleButtonClicked());
        var options = _Settings.GetValue<DebugParametersSaveData>(SettingNames.BattleOptions).Value;
        var debug = new DebugParameters(DebugMode: false)
        {
            DebugBots = options.DebugBots,
            BotDifficulty = (options.BotDifficultyEnable, options.BotDifficultyValue),
            MaxRivalPlayer = (options.MaxRivalPlayerEnable, options.MaxRivalPlayerValue),
            SkillLevel = (options.SkillLevelEnable, options.SkillLevelValue),
        };

        // The first option is any team, which a battle knows as -1.
        int team = Math.Clamp(options.Team - 1, -1, 1);
        var maps = _GameStartService.GameMaps;
        string map = maps.FirstOrDefault(each => each == options.PreferredScene) ?? maps[0];
        if (_GameStartService.StartGame(team, map, forceScene: false, botOnly: false, debug))
            _MainPanel.PlayButton.Clicked -= PlayGame;
    }
}
