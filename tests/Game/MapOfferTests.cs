using Zeph.Contexts;
using Zeph.Items.Maps;
using Zeph.Items.Stats;
using Zeph.Models.Land;
using Zeph.Rendering.Weather;

namespace Zeph.Tests;

[Trait("Checks", "content")]
public sealed class MapOfferTests
{
    [Fact]
    public void Every_map_file_of_a_battle_is_a_scene_of_the_game()
    {
        var maps = ContentFiles.Shipped.List(MapLayout.Folder).Select(path => path[(path.LastIndexOf('/') + 1)..]);

        Assert.Empty(maps.Except(Enum.GetNames<Scenes>()).Except(["port"]));
    }

    [Fact]
    public void Every_battle_map_is_on_offer_in_known_weathers_and_with_landings_only_where_it_has_zones()
    {
        using var game = new BootedGame();
        var offers = game.Get<BattleMapConfigsProvider>().BattleMapConfig;

        Assert.Empty(GameStartService.GameMaps.Except(offers.Select(offer => offer.BattleMapName)));
        Assert.Empty(GameStartService.GameMaps.Except(game.Get<StatsService>().BattleMapConfigs.Keys));
        Assert.All(offers.SelectMany(offer => offer.AvailableEnvironments), name => new EnvironmentSettingsData(name).Load());
        Assert.All(offers, offer => Assert.Equal(offer.LandingAvailable, MapLayout.Load(offer.BattleMapName).LandingZones.Count > 0));
    }
}
