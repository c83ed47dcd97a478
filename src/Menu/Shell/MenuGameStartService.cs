/*
 * Fills the battle options panel from storage, saves it again, and starts a battle when the play
 * button is clicked. Load restores the controls first and attaches its handlers afterwards.
 * Changing the map or the debug switch saves at once, while the other controls are saved by the
 * next save of any kind, at the latest when PlayGame runs. Each save writes the whole panel under
 * one storage key.
 */
using System.Globalization;
using MessagePack;
using Quill.Services;
using Quill.Signals;
using Quill.Storage;
using VantorDI;
using Zeph.Contexts;
using Zeph.Models.Land;
using Zeph.Signals;

namespace Zeph.Shell;

/// <summary>Ties the port's play button and the panel of battle options to the start of a battle, and keeps those options.</summary>
public sealed class MenuGameStartService : ILoadableService, IUnloadableService
{
    /// <summary>
    /// Both loading and saving use this key, so changing it would leave stored options unread.
    /// </summary>
    public const string SaveName = "DebugParameters";

    [Dependency] readonly MainScreenSettings _MainScreenSettings = null!;
    [Dependency] readonly MenuDebugSettings _Panel = null!;
    [Dependency] readonly GameStartService _GameStartService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IStorage _Storage = null!;

    /// <summary>
    /// Relies on SetupParameters having filled the dropdown in the order of GameMaps, since the
    /// displayed names differ from the map ids used here.
    /// </summary>
    string ChosenScene => _GameStartService.GameMaps[_Panel.SceneDropdown.Value];

    public void Load()
    {
        // With nothing stored, the default struct is used: all switches off, numbers 0 and no
        // preferred map, which selects the first one.
        SetupParameters(_Storage.LoadData(SaveName, default(DebugParametersSaveData)));
        RefreshPanel();
        _MainScreenSettings.PlayButton.Clicked += PlayGame;
        _Panel.SceneDropdown.Changed += OnSceneChosen;
        _Panel.UseDebugToggle.Changed += OnChangeDebug;
    }

    public void Unload()
    {
        _MainScreenSettings.PlayButton.Clicked -= PlayGame;
        _Panel.SceneDropdown.Changed -= OnSceneChosen;
        _Panel.UseDebugToggle.Changed -= OnChangeDebug;
    }

    void PlayGame()
    {
        // The team is the number written in the selected option, not the option's index, so the
        // option texts must be integers. With the options 1 and 2, index 0 gives team 1. A text
        // that does not parse throws before anything is reported, saved or started.
        int team = int.Parse(_Panel.TeamDropdown.Options[_Panel.TeamDropdown.Value], CultureInfo.InvariantCulture);
        _SignalBus.FireSignal(new AnalyticsBattleButtonClicked());
        // Stores the sliders, the team and the bot switches too, which have no change handler
        // here.
        SaveData();
        var debug = new DebugParameters(DebugMode: false)
        {
            DebugBots = _Panel.DebugBotsToggle.IsOn,
            BotDifficulty = (_Panel.SliderBotDifficulty.Toggle, _Panel.SliderBotDifficulty.Value),
            MaxRivalPlayer = (_Panel.SliderMaxRivalPlayer.Toggle, _Panel.SliderMaxRivalPlayer.Value),
            SkillLevel = (_Panel.SliderSkillLevel.Toggle, _Panel.SliderSkillLevel.Value),
        };
        // Once a start is accepted the handler is detached, so a second click cannot start another
        // battle. After a refusal it stays, and the player can try again. Detaching it once more
        // in Unload does no harm.
        if (_GameStartService.StartGame(team, ChosenScene, forceScene: false, botOnly: false, debug))
            _MainScreenSettings.PlayButton.Clicked -= PlayGame;
    }

    void SetupParameters(DebugParametersSaveData saved)
    {
        // A map without a layout resource is listed under its id.
        _Panel.SceneDropdown.Options = [.. _GameStartService.GameMaps.Select(map => Resources.Load<MapLayout>($"Maps/{map}")?.Name ?? map)];
        // An unknown or missing map gives -1, raised to 0. SetWithoutEvent keeps the restored
        // value from being announced as a player's choice.
        _Panel.SceneDropdown.SetWithoutEvent(Math.Max(0, _GameStartService.GameMaps.ToList().IndexOf(saved.PreferredScene ?? "")));
        // The stored team is an option index, held within the list: with two options, a stored 5
        // selects index 1.
        _Panel.TeamDropdown.Value = Maths.Clamp(saved.Team, 0, _Panel.TeamDropdown.Options.Count - 1);
        _Panel.UseDebugToggle.SetWithoutEvent(saved.DebugMode);
        _Panel.DebugBotsToggle.SetWithoutEvent(saved.DebugBots);
        _Panel.BotsOnlyToggle.SetWithoutEvent(saved.BotsOnly);
        (_Panel.SliderBotDifficulty.Toggle, _Panel.SliderBotDifficulty.Value) = (saved.BotDifficultyEnable, saved.BotDifficultyValue);
        (_Panel.SliderMaxRivalPlayer.Toggle, _Panel.SliderMaxRivalPlayer.Value) = (saved.MaxRivalPlayerEnable, saved.MaxRivalPlayerValue);
        (_Panel.SliderSkillLevel.Toggle, _Panel.SliderSkillLevel.Value) = (saved.SkillLevelEnable, saved.SkillLevelValue);
    }

    void RefreshPanel() => _Panel.Options.Interactable = _Panel.UseDebugToggle.IsOn;

    void OnChangeDebug(bool on)
    {
        RefreshPanel();
        SaveData();
    }

    /// <summary>
    /// The index is not needed, because SaveData reads the dropdown through ChosenScene.
    /// </summary>
    void OnSceneChosen(int index) => SaveData();

    /// <summary>
    /// The arguments are positional and several neighbours share a type, so a swapped pair would
    /// still compile and store values under the wrong keys.
    /// </summary>
    void SaveData() => _Storage.SaveData(SaveName, new DebugParametersSaveData(
        _Panel.UseDebugToggle.IsOn,
        _Panel.SliderBotDifficulty.Toggle, _Panel.SliderBotDifficulty.Value,
        _Panel.SliderMaxRivalPlayer.Toggle, _Panel.SliderMaxRivalPlayer.Value,
        _Panel.SliderSkillLevel.Toggle, _Panel.SliderSkillLevel.Value,
        ChosenScene, _Panel.TeamDropdown.Value, _Panel.DebugBotsToggle.IsOn, _Panel.BotsOnlyToggle.IsOn));
}

/// <summary>The panel of battle options as it is stored; <c>Team</c> is the index of the option.</summary>
[MessagePackObject]
public readonly record struct DebugParametersSaveData(
    [property: Key(0)] bool DebugMode,
    [property: Key(1)] bool BotDifficultyEnable,
    [property: Key(2)] float BotDifficultyValue,
    [property: Key(3)] bool MaxRivalPlayerEnable,
    [property: Key(4)] float MaxRivalPlayerValue,
    [property: Key(5)] bool SkillLevelEnable,
    [property: Key(6)] float SkillLevelValue,
    [property: Key(7)] string? PreferredScene,
    [property: Key(8)] int Team,
    [property: Key(9)] bool DebugBots,
    [property: Key(10)] bool BotsOnly);
