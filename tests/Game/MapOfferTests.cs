using TamberLib.Fleet.Equipment;
using Zeph.Contexts;
using Zeph.Items;
using Zeph.Items.Maps;
using Zeph.Items.Stats;
using Zeph.Matchmaking;
using Zeph.Models.Land;
using Zeph.Profile.Inventory;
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

    [Fact]
    public void Every_ship_has_a_map_at_every_rank_that_her_equipment_can_bring_her_to()
    {
        using var game = BootedGame.InTestDrive();
        game.Get<GameStartParameters>().ForceScene = false;
        var matchmaking = game.Get<MatchmakerDataToolService>();
        var ranks = game.Get<ItemRankModule>();
        var slots = game.Get<ShipSlotsEquipmentModule>();
        var strongest = game.Get<ShipSlotsEquipmentService>().EquipmentItemDefs.Values.GroupBy(item => item.EquipmentSlotType)
            .ToDictionary(kind => kind.Key, kind => kind.Select(item => item.Id).MaxBy(ranks.GetSimpleTemplateRank));

        var lost =
            from ship in ShipRoster.ByRank
            let best = slots.SlotsOf(ship.Id).Select(slot => slot.Lock ? slot.DefaultItem : strongest[slot.SlotType])
            let lowest = (int)ranks.GetSimpleTemplateRank(ship.Id)
            let highest = (int)ranks.GetTemplatesRank([ship.Id, .. best])
            from rank in Enumerable.Range(lowest, highest - lowest + 1)
            where matchmaking.GetLocalPlayerAvailableEnvironment(matchmaking.HasLanding(ship.Id), rank).Count == 0
            select $"content/Config/GameConfigs/BattleMap.json: no map for the {ship.Name} of rank {rank}";
        Findings.AssertNone([.. lost]);
    }
}
