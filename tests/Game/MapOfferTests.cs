using TamberLib.Fleet.Equipment;
using Zeph.Bundles;
using Zeph.Contexts;
using Zeph.Items;
using Zeph.Items.Maps;
using Zeph.Items.Stats;
using Zeph.Matchmaking;
using Zeph.Models.Land;
using Zeph.Profile.Inventory;

namespace Zeph.Tests;

[Trait("Checks", "content")]
public sealed class MapOfferTests
{
    /// <summary>No battle is fought in the port, and what has no file is named by whoever reads it.</summary>
    [Fact]
    public void Every_battle_map_is_entered_wherever_the_game_looks_for_it()
    {
        const string Offers = "content/Config/BattleMapConfigsProvider.json";
        using var game = new BootedGame();
        var offers = game.Get<BattleMapConfigsProvider>().BattleMapConfig;
        var ranks = game.Get<StatsService>().BattleMapConfigs;
        var bundles = game.Get<AssetBundleDependenciesProvider>().AssetBundleWithDependencies;
        var files = ContentFiles.Shipped.List(MapLayout.Folder).Select(path => path[(path.LastIndexOf('/') + 1)..]).ToList();
        var maps = GameStartService.GameMaps.Intersect(files).ToList();

        Findings.AssertNone(
        [
            .. Missing("src/Foundation/Contexts/Scenes.cs", files.Except(["port"]), Enum.GetNames<Scenes>()),
            .. Missing(Offers, maps, offers.Select(offer => offer.BattleMapName)),
            .. Missing("content/Config/GameConfigs/BattleMap.json", maps, ranks.Keys),
            .. Missing("content/Config/AssetBundleDependenciesProvider.json", maps, bundles.Keys),
            .. offers
                .Where(offer => files.Contains(offer.BattleMapName))
                .Where(offer => offer.LandingAvailable != MapLayout.Load(offer.BattleMapName).LandingZones.Count > 0)
                .Select(offer => $"{Offers}: the landingAvailable of '{offer.BattleMapName}' does not suit its landing zones"),
        ]);

        static IEnumerable<string> Missing(string place, IEnumerable<string> wanted, IEnumerable<string> listed) =>
            wanted.Except(listed).Select(map => $"{place}: the map '{map}' is missing");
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
