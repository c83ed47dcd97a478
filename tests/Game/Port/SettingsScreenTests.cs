using Quill.Composition;
using Quill.Localization;
using Quill.Settings;
using Quill.Tests;
using Vantor.Controls;
using Vantor.Devices;
using Vantor.Interface;
using Zeph.Contexts;
using Zeph.Hud.Menus;
using Zeph.Online.Backend;
using Zeph.Settings;
using Zeph.Settings.Views;
using Zeph.Shell;
using Zeph.Shell.Header;
using Zeph.Shell.Port;
using Zeph.Shell.Settings;
using Zeph.UI;
using Zeph.UI.Windows;

namespace Zeph.Tests.Port;

public sealed class SettingsScreenTests : IDisposable
{
    readonly string _Folder = Directory.CreateTempSubdirectory("zeph-").FullName;

    public void Dispose() => Directory.Delete(_Folder, recursive: true);

    [Fact]
    public void The_gear_opens_the_settings_whose_choices_are_kept_and_change_the_picture_on_leaving()
    {
        var options = new AppOptions { DataPath = _Folder };
        using (var game = InSettings(options))
        {
            var panel = game.Get<SettingsPanel>();
            Assert.False(panel.BattleOptionsButton.Object.Active);
            game.Click("Kilometres");
            game.Click(panel.Form.CameraShakeView.Toggle);
            game.Tap(Key.E);
            game.Click(panel.Form.MusicLevelView.Text.Object.Parent!.Parent!.Get<Button>()!);
            game.Tap(Key.E);
            int before = game.App.Graphics.Quality.Level;
            game.Click("Ultra");
            Assert.Equal(before, game.App.Graphics.Quality.Level);

            game.Tap(Key.Escape);
            Assert.IsType<PortUIState>(game.Screen);
            Assert.Equal(3, game.App.Graphics.Quality.Level);
        }

        using var again = InSettings(options);
        var form = again.Get<SettingsPanel>().Form;
        Assert.Equal((0, 3), (form.UnitMeasurementMilliView.Segments.Chosen, form.GraphicLevelGroupView.Segments.Chosen));
        Assert.Equal(
            (false, false, true), (form.CameraShakeView.Toggle.IsOn, form.MusicLevelView.Toggle.IsOn, form.SoundLevelView.Toggle.IsOn));
    }

    [Fact]
    public void Every_switch_and_every_row_of_choices_changes_a_setting()
    {
        using var game = InSettings();
        var settings = game.Get<ISettingsService>();
        var panel = game.Get<SettingsPanel>();
        foreach (var tab in panel.Form.Tabs.Switches)
        {
            panel.Form.Tabs.SetSelectedTab(tab.Id, immediate: true);
            game.App.Step();
        }

        var controls = panel.Object.FindAll<Widget>(Scope.Descendants, inactiveToo: true)
            .Where(view => view is SwitcherView or SegmentsView<int> or SegmentsView<bool>);
        List<string> idle = [];
        foreach (var view in controls)
        {
            string? row = view.Object.Find<Button>(Scope.Ancestors, inactiveToo: true)?.Object.Name;
            var before = Stored();
            if (view is SwitcherView { Toggle: var toggle })
                toggle.OnSubmit();
            else
                view.Object.Require<ToggleGroup>().Chosen ^= 1;
            if (Stored().SequenceEqual(before))
                idle.Add($"{row} has no controller in SettingsControllers.cs");
        }

        Findings.AssertNone(idle);

        byte[] Stored()
        {
            settings.Save();
            return File.ReadAllBytes(game.App.Data.PathOf("Settings"));
        }
    }

    [Fact]
    public void Distances_follow_the_language_until_the_player_chooses_their_unit()
    {
        using var game = InSettings();
        var unit = game.Get<SettingsPanel>().Form.UnitMeasurementMilliView.Segments;
        Assert.Equal((1, "1.24 mi"), (unit.Chosen, game.Get<DistanceService>().GetDistanceText(100)));

        LocalizationService.Current.CurrentLocale = "de_DE";
        Assert.Equal((0, "2,00 km"), (unit.Chosen, game.Get<DistanceService>().GetDistanceText(100)));

        game.Click("Meilen");
        LocalizationService.Current.CurrentLocale = "fr_FR";
        Assert.Equal(1, unit.Chosen);
    }

    [Theory]
    [InlineData("Шторм海風", "Шторм海風")]
    [InlineData("<b>Bold", "<b>Bold")]
    [InlineData("Sea🚢Eve", "SeaEve")]
    [InlineData("🚢🚢", null)]
    [InlineData("ab", null)]
    [InlineData("Two words", null)]
    public void A_name_is_taken_without_its_emoji_or_refused_with_the_reason_and_stays_to_be_corrected(string typed, string? taken)
    {
        using var game = InSettings();
        var panel = game.Get<SettingsPanel>();
        var view = panel.Form.AccountNameView;
        string old = game.Get<AccountInfoService>().Nickname;
        game.Click("Account");
        game.Click(view.InputField);
        Assert.False(view.AppplyButton.Object.Active);

        view.InputField.SelectAll();
        game.App.Input.Type(typed);
        game.App.Step();
        Assert.Equal(taken is not null, view.AppplyButton.Interactable);
        game.Tap(Key.Enter);

        Assert.Equal((taken ?? old, taken ?? typed), (game.Get<AccountInfoService>().Nickname, view.InputField.Value));
        Assert.Equal(taken ?? old, panel.CustomProfileBlock.Nickname.Literal);
        Assert.Equal(taken is null, game.Window<DialogWindow>() is not null);
        if (taken is not null)
            return;

        game.Tap(Key.Enter);
        game.App.Input.Type("cd");
        game.App.Step();
        Assert.Equal(typed + "cd", view.InputField.Value);
        game.Tap(Key.Escape);
        Assert.Equal(old, view.InputField.Value);
    }

    [Fact]
    public void A_developer_finds_the_battle_options_there()
    {
        using var game = InSettings(new AppOptions { IsDeveloper = true });
        game.Click(game.Get<SettingsPanel>().BattleOptionsButton);
        Assert.NotNull(game.Window<MenuDebugSettings>());
    }

    [Theory]
    [InlineData(false, GameStartParameters.AnyTeam)]
    [InlineData(true, 1)]
    public void The_battle_options_act_all_or_none(bool areUsed, int team)
    {
        using var game = new BootedGame();
        const string Map = nameof(Scenes.map_2_coastal);
        game.Get<ISettingsService>().SetValue(SettingNames.BattleOptions, new DebugParametersSaveData(
            areUsed, true, 0.3f, true, 2, true, 0.9f, Map, Team: 2, DebugBots: true, BotsOnly: true));

        game.Get<MainPanel>().PlayButton.Click();
        game.Settle();

        var started = game.Get<GameStartParameters>();
        Assert.Equal((team, areUsed, areUsed), (started.PreferredTeam, started.GameWithBots, started.ForceScene));
        Assert.Equal((areUsed, areUsed), (started.DebugParameters.DebugMode, started.GameDifficulty == 0.9f));
        Assert.Equal(areUsed, game.Scene == Map);
    }

    [Fact]
    public void Online_the_battle_options_are_neither_offered_nor_used()
    {
        using var servers = new TestServers("--only", "web");
        using var game = BootedGame.Joining(servers.Address);
        game.Get<ISettingsService>().SetValue(SettingNames.BattleOptions, new DebugParametersSaveData(
            true, true, 0.3f, true, 2, true, 0.9f, nameof(Scenes.map_2_coastal), Team: 2, DebugBots: true, BotsOnly: true));
        game.CloseWindows();
        game.Open<SettingsUIState>();
        Assert.False(game.Get<SettingsPanel>().BattleOptionsButton.Object.Active);

        game.Open<PortUIState>();
        game.Get<MainPanel>().PlayButton.Click();
        game.WaitFor(() => CompositionRoot.Container.Resolve<GameStartParameters>() is not null);
        Assert.Equal(default, game.Get<GameStartParameters>().DebugParameters);
    }

    [Fact]
    public void The_switch_for_vibration_comes_and_goes_with_a_gamepad_that_can_and_the_longest_page_fits()
    {
        using var game = InSettings();
        var gamepad = new Gamepad();
        game.App.Device.Haptics = gamepad;
        var form = game.Get<SettingsPanel>().Form;
        var pages = form.GamePage.Object.Parent!;

        foreach (bool isThere in new[] { true, false })
        {
            gamepad.CanPulse = isThere;
            game.App.Step(2);
            Assert.Equal(isThere, form.HapticView.Object.Parent!.Active);
            Assert.Equal(pages.Children.Max(HeightOfRows), ((RectTransform)pages.Transform).Size.Y);
        }

        static float HeightOfRows(SceneObject page) =>
            page.Children.Where(row => row.Active).Sum(row => ((RectTransform)row.Transform).Size.Y);
    }

    [Fact]
    public void At_sea_the_same_form_acts_when_its_window_closes()
    {
        using var game = BootedGame.InTestDrive();
        game.Wait();
        game.Tap(Key.Escape);
        game.Click("Settings");
        var form = game.InFront<BattleSettingsWindow>().Form;

        game.Click(form.MouseSpeedView.Slider);
        game.Tap(Key.E);
        game.Tap(Key.E);
        game.Click("30");
        game.Tap(Key.Escape);

        Assert.Equal(30, game.App.TargetFrameRate);
        Assert.Equal(2, game.Get<ISettingsService>().GetValue<float>(SettingNames.MouseSpeed).Value);
    }

    sealed class Gamepad : IHaptics
    {
        public bool CanPulse { get; set; }

        public void Pulse(float strength, float seconds) { }
    }

    static BootedGame InSettings(AppOptions? options = null)
    {
        var game = new BootedGame(options: options).CloseWindows();
        game.Click(game.Get<HeaderPanel>().SettingsButton);
        return game;
    }
}
