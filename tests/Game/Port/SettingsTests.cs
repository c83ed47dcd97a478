using MessagePack;
using Quill.Extensions;
using Quill.Localization;
using Quill.Settings;
using Vantor.Drawing;
using Zeph.Settings;

namespace Zeph.Tests.Port;

public sealed class SettingsTests
{
    [Fact]
    public void A_picture_level_is_on_disk_at_once_and_shows_when_applied()
    {
        using var game = new BootedGame();
        var settings = game.Get<ISettingsService>().SetValue(SettingNames.GraphicsLevel, 1);

        Assert.Equal(1, MessagePackSerializer.Deserialize<SettingsStateExample>(
            File.ReadAllBytes(game.App.Data.PathOf("Settings")), cancellationToken: TestContext.Current.CancellationToken).GraphicsLevel);
        Assert.Equal(2, game.App.Graphics.Quality.Level);
        settings.ApplySettings();
        Assert.Equal((1, 0), (game.App.Graphics.Quality.Level, game.App.Graphics.Quality.ShadowSize));
    }

    [Theory]
    [InlineData(null, 1)]
    [InlineData(GpuKind.BuiltIn, 1)]
    [InlineData(GpuKind.Card, 2)]
    public void A_graphics_level_does_not_follow_the_player_to_another_kind_of_graphics(GpuKind? chosenOn, int expected)
    {
        using var folder = DataFolder.Temporary();
        string file = Path.Combine(folder.PathOf("data"), "Settings");
        Dictionary<GpuKind, int>? levels = chosenOn is { } chosen ? new() { [chosen] = 1 } : null;
        var token = TestContext.Current.CancellationToken;
        SafeFile.WriteBytes(file, MessagePackSerializer.Serialize(
            new SettingsStateExample { GraphicsLevel = 1, GraphicsLevels = levels }, cancellationToken: token));

        using var game = new BootedGame(options: new AppOptions { DataPath = folder.PathOf("data") });
        Assert.Equal(expected, game.App.Graphics.Quality.Level);

        game.Get<ISettingsService>().Save();
        var saved = MessagePackSerializer.Deserialize<SettingsStateExample>(File.ReadAllBytes(file), cancellationToken: token);
        Assert.Equal((expected, 1), (saved.GraphicsLevelOn(GpuKind.BuiltIn), saved.GraphicsLevelOn(chosenOn ?? GpuKind.BuiltIn)));
    }

    [Fact]
    public void Settings_that_another_program_holds_do_not_stop_the_start_and_stay_as_they_are()
    {
        using var folder = DataFolder.Temporary();
        string file = Path.Combine(folder.PathOf("data"), "Settings");
        byte[] settings = MessagePackSerializer.Serialize(
            new SettingsStateExample { GraphicsLevel = 1 }, cancellationToken: TestContext.Current.CancellationToken);
        SafeFile.WriteBytes(file, settings);

        using (new FileStream(file, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        using (var game = new BootedGame(options: new AppOptions { DataPath = folder.PathOf("data") }))
        {
            Assert.Null(game.Message);
            Assert.Contains(file, Assert.Single(game.Log.Errors));
        }

        Assert.Equal(settings, File.ReadAllBytes(file));
    }

    /// <summary>If the first value were set elsewhere, it would never reach a player whose file is older than the setting.</summary>
    [Fact]
    public void A_new_setting_begins_for_old_players_as_for_new_ones()
    {
        const int FieldsOfOldestFiles = 20;
        using var game = new BootedGame();
        var settings = game.Get<ISettingsService>();
        var missing = new SettingsStateExample();

        Findings.AssertNone(
        [
            .. from each in typeof(SettingsStateExample).MarkedFields<SettingAttribute>().Skip(FieldsOfOldestFiles)
               let first = settings.GetObjValue(each.Mark.Name)
               where !Equals(first, each.Field.GetValue(missing))
               select $"SettingsStateExample.cs: the field {each.Field.Name} must have its first value itself: = {first}",
        ]);
    }

    [Fact]
    public void Each_switch_takes_its_step_from_the_picture_and_gives_it_back()
    {
        using var game = new BootedGame();
        var graphics = game.App.Graphics;
        var settings = game.Get<ISettingsService>().SetValue(SettingNames.GraphicsLevel, 3);
        settings.ApplySettings();
        var whole = graphics.Quality;
        Dictionary<string, Quality> expected = new()
        {
            [PostprocessingSettings.PostprocessingSupported] = whole with { PostProcessing = false },
            [PostprocessingSettings.BloomSupported] = whole with { Bloom = false },
            [PostprocessingSettings.BlurSupported] = whole with { Blur = false },
            [InstancingSettings.InstancingSupported] = whole with { Instancing = false },
        };
        Assert.All(expected, each =>
        {
            settings.SetValue(each.Key, false);
            Assert.Equal(each.Value, graphics.Quality);
            settings.SetValue(each.Key, true);
            Assert.Equal(whole, graphics.Quality);
        });
    }

    [Fact]
    public void Stored_settings_that_are_short_or_out_of_range_still_start_the_game()
    {
        using var folder = DataFolder.Temporary();
        string data = folder.PathOf("data");
        SafeFile.WriteBytes(Path.Combine(data, "Settings"), MessagePackSerializer.ConvertFromJson(
            "[9, 7, true]", cancellationToken: TestContext.Current.CancellationToken));

        using var game = new BootedGame(options: new AppOptions { DataPath = data });

        var settings = game.Get<ISettingsService>();
        Assert.Equal((3, 24), (game.App.Graphics.Quality.Level, game.App.TargetFrameRate));
        Assert.False(settings.GetValue<bool>(SettingNames.VoiceEnabled).Value);
        Assert.Equal(1, settings.GetValue<float>(SettingNames.MouseSpeed).Value);
    }

    [Fact]
    public void Settings_of_the_first_release_are_kept_and_its_unit_of_distances_no_longer_follows_the_language()
    {
        const string Kilometres = "dc00160102c3c3c3c3c3c3c3c3c3c3c2c3c2c3c202c3c3ca3ff333339bc2c2ca00000000c2ca00000000c2ca00000000c000c2c2";
        using var folder = DataFolder.Temporary();
        string data = folder.PathOf("data");
        SafeFile.WriteBytes(Path.Combine(data, "Settings"), Convert.FromHexString(Kilometres));

        using var game = new BootedGame(options: new AppOptions { DataPath = data });
        LocalizationService.Current.CurrentLocale = "de_DE";
        LocalizationService.Current.CurrentLocale = LocalizationService.English;

        var settings = game.Get<ISettingsService>();
        string[] off = [SettingNames.MusicEnabled, SettingNames.CameraShakeEnabled, SettingNames.UnitMeasurementMilli];
        Assert.All(off, name => Assert.False(settings.GetValue<bool>(name).Value, name));
        Assert.Equal((1, 1.9f), (game.App.Graphics.Quality.Level, settings.GetValue<float>(SettingNames.MouseSpeed).Value));
        var saved = MessagePackSerializer.Deserialize<SettingsStateExample>(
            File.ReadAllBytes(Path.Combine(data, "Settings")), cancellationToken: TestContext.Current.CancellationToken);
        Assert.Equal(new() { [GpuKind.BuiltIn] = 1 }, saved.GraphicsLevels);
    }
}
