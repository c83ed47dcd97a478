using Quill.Composition;
using Quill.Settings;
using Vantor.Drawing.Outdoors;
using Zeph.Contexts;
using Zeph.Online.Matchmaking;
using Zeph.Rendering.Weather;
using Zeph.Startup;

namespace Zeph.Tests.Battle;

public sealed class EnvironmentTests
{
    static readonly EnvironmentSettingsData[] _Offered = [new("weather_rain"), new("weather_dawn"), new("weather_clear"), new("weather_fog")];

    [Fact]
    public void Every_player_of_a_room_gets_the_same_weather_out_of_those_that_the_match_allows()
    {
        using var battle = TestBattle.TeamBattle(new("tarrick", 0, -260), new("velnar", 0, 260, Team: 1));
        var match = battle.Get<MatchmakerMatchInfo>();
        var human = match.Players.First(player => !player.IsBot);
        match.Players = [human, human];
        match.AvailableEnvironment = ["weather_clear", "weather_rain", "weather_dawn"];

        string[] Drawn() => [.. Enumerable.Range(0, 40).Select(room =>
        {
            match.RoomName = $"room {room}";
            return battle.Get<IEnvironmentService>().ChooseEnvironment(_Offered).Environment;
        })];

        var first = Drawn();
        match.AvailableEnvironment.Reverse();
        Assert.Equal(first, Drawn());
        Assert.Equal(["weather_clear", "weather_dawn", "weather_rain"], first.Distinct().Order());

        match.AvailableEnvironment = ["weather_snow"];
        Assert.Equal(["weather_rain"], Drawn().Distinct());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_player_who_has_wished_for_a_weather_gets_it_unless_others_have_joined(bool isShared)
    {
        var options = new StartOptions(FirstContext.TeamBattle) { Weather = EnvironmentSettingsData.Find("halloween") };
        using var game = new BootedGame(options, beforeTask: task =>
        {
            if (!isShared || task is not LoadBattleSceneTask)
                return;
            var match = CompositionRoot.Container.Require<MatchmakerMatchInfo>();
            match.Players = [.. match.Players, match.Players.First(player => !player.IsBot)];
        });
        Assert.Equal(!isShared, Seascape.Current!.Mood == Mood.Load("halloween"));
    }

    [Fact]
    public void The_first_battle_against_bots_has_its_own_weather_and_waves()
    {
        using var battle = new TestBattle(new StartOptions(FirstContext.TeamBattle) { Map = Scenes.map_3_nordic });
        var expected = CompositionRoot.Container.Require<EnvironmentConfig>().FirstBattleEnvironment.Load();
        Assert.Same(expected, Seascape.Current!.Mood);
        Assert.Equal(expected.Waves, Sea.Current!.Waves);
    }

    [Fact]
    public void The_players_settings_switch_fog_halo_flares_shadows_and_wind()
    {
        using var game = new BootedGame();
        var settings = game.Get<ISettingsService>();
        var sea = Seascape.Current!;
        foreach (bool on in (bool[])[false, true])
        {
            foreach (string effect in (string[])["Fog", "TextureFog", "Halo", "LensFlare", "ShadowsBuffer", "Wind"])
                settings.SetValue(effect + "Supported", on);
            bool blows = game.App.Graphics.Globals.GetFloat("_WindWaveCount") > 0;
            Assert.All([sea.HasFog, sea.FogFollowsSky, sea.HasHalo, sea.HasLensFlares, sea.Sun.CastsShadows, blows],
                shown => Assert.Equal(on, shown));
        }
    }

    [Theory]
    [InlineData("2027-12-24", "christmas")]
    [InlineData("2027-10-30", "halloween")]
    [InlineData("2027-12-10", "harbour")]
    public void The_port_has_the_weather_of_the_running_holiday(string date, string mood)
    {
        using var game = BootedGame.At(DateTime.Parse(date, System.Globalization.CultureInfo.InvariantCulture));
        Assert.Same(Mood.Load(mood), Seascape.Current!.Mood);
    }
}
