using Quill.Configs;
using Zeph.Contexts;
using Zeph.Items.Stats;
using Zeph.Models.Land;
using Zeph.Online.Matchmaking;
using Zeph.Rendering.Weather;

namespace Zeph.Tests;

public sealed class MapOfferTests
{
    [Fact]
    public void Every_battle_map_is_on_offer_in_known_weathers_and_with_landings_only_where_it_has_zones()
    {
        using var game = new BootedGame();
        var offers = game.Get<BattleMapConfigsProvider>().BattleMapConfig;
        var weathers = game.Get<IConfigStorageStrategy>().LoadAll(ItemConfigStorage.FolderPath("BattleEnvironment"));

        Assert.Empty(GameStartService.GameMaps.Except(offers.Select(offer => offer.BattleMapName)));
        Assert.Empty(offers.SelectMany(offer => offer.AvailableEnvironments).Except(weathers.Select(weather => weather.Id)));
        Assert.All(offers.SelectMany(offer => offer.AvailableEnvironments), name => new EnvironmentSettingsData(name).Load());
        Assert.All(offers, offer => Assert.Equal(offer.LandingAvailable, MapLayout.Load(offer.BattleMapName).LandingZones.Count > 0));
    }
}
