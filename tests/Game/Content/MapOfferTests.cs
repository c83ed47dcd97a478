using TamberLib.Fleet.Equipment;
using Zeph.Bundles;
using Zeph.Contexts;
using Zeph.Items;
using Zeph.Items.Maps;
using Zeph.Items.Stats;
using Zeph.Matchmaking;
using Zeph.Models.Land;
using Zeph.Profile.Inventory;
using Zeph.Rendering.Weather;

namespace Zeph.Tests.Content;

[Trait("Checks", "content")]
public sealed class MapOfferTests
{
    const string Offers = "content/Config/BattleMapConfigsProvider.json", Ranks = "content/Config/GameConfigs/BattleMap.json";

    /// <summary>Leaves out the port, where no battle is fought. A map without a file is reported by the code that reads it.</summary>
    [Fact]
    public void Every_battle_map_is_entered_wherever_the_game_looks_for_it()
    {
        using var game = new BootedGame();
        var offers = game.Get<BattleMapConfigsProvider>().BattleMapConfig;
        var ranks = game.Get<StatsService>().BattleMapConfigs;
        var bundles = game.Get<AssetBundleDependenciesProvider>().AssetBundleWithDependencies;
        var maps = GameStartService.GameMaps.Intersect(MapLayout.Ids).ToList();

        Findings.AssertNone(
        [
            .. Missing("src/Foundation/Contexts/Scenes.cs", MapLayout.Ids.Except(["port"]), Enum.GetNames<Scenes>()),
            .. Missing(Offers, maps, offers.Select(offer => offer.BattleMapName)),
            .. Missing(Ranks, maps, ranks.Keys),
            .. Missing("content/Config/AssetBundleDependenciesProvider.json", maps, bundles.Keys),
            .. offers
                .Where(offer => MapLayout.Ids.Contains(offer.BattleMapName))
                .Where(offer => offer.LandingAvailable != MapLayout.Load(offer.BattleMapName).LandingZones.Count > 0)
                .Select(offer => $"{Offers}: the landingAvailable of '{offer.BattleMapName}' does not suit its landing zones"),
        ]);

        static IEnumerable<string> Missing(string place, IEnumerable<string> wanted, IEnumerable<string> listed) =>
            wanted.Except(listed).Select(map => $"{place}: the map '{map}' is missing");
    }

    /// <summary>A weather that only <c>--weather</c> names would never reach a player.</summary>
    [Fact]
    public void Every_weather_belongs_to_a_map_a_holiday_or_a_place()
    {
        using var game = new BootedGame();
        var config = game.Get<EnvironmentConfig>();
        var shown = game.Get<BattleMapConfigsProvider>().BattleMapConfig.SelectMany(offer => offer.AvailableEnvironments)
            .Concat(Resources.LoadAll<HolidayEventResources>("HolidayEvents").Select(holiday => holiday.Weather).OfType<string>())
            .Select(name => new EnvironmentSettingsData(name))
            .Concat([config.FirstBattleEnvironment, config.MenuEnvironment, config.StartShipEnvironment])
            .Select(weather => weather.Path);
        Findings.AssertNone([.. EnvironmentSettingsData.AllMoods.Select(name => new EnvironmentSettingsData(name).Path).Except(shown)
            .Select(unseen => $"content/{unseen}.json: no map and no holiday has this weather; maps offer theirs in {Offers}")]);
    }

    [Fact]
    public void Every_ship_has_a_map_at_every_rank_that_her_equipment_can_bring_her_to_and_every_map_has_ships()
    {
        using var game = BootedGame.InTestDrive();
        game.Get<GameStartParameters>().ForceScene = false;
        var matchmaking = game.Get<MatchmakerDataToolService>();
        var ranks = game.Get<ItemRankModule>();
        var slots = game.Get<ShipSlotsEquipmentModule>();
        var strongest = game.Get<ShipSlotsEquipmentService>().EquipmentItemDefs.Values.GroupBy(item => item.EquipmentSlotType)
            .ToDictionary(kind => kind.Key, kind => kind.Select(item => item.Id).MaxBy(ranks.GetSimpleTemplateRank));

        var choices = (
            from ship in ShipRoster.ByRank
            let best = slots.SlotsOf(ship.Id).Select(slot => slot.Lock ? slot.DefaultItem : strongest[slot.SlotType])
            let lowest = (int)ranks.GetSimpleTemplateRank(ship.Id)
            let highest = (int)ranks.GetTemplatesRank([ship.Id, .. best])
            from rank in Enumerable.Range(lowest, highest - lowest + 1)
            let maps = matchmaking.GetLocalPlayerAvailableEnvironment(matchmaking.HasLanding(ship.Id), rank).Select(map => map.Name).ToList()
            select (ship.Name, Rank: rank, Maps: maps)).ToList();
        Findings.AssertNone(
        [
            .. choices.Where(choice => choice.Maps.Count == 0)
                .Select(choice => $"{Ranks}: no map for the {choice.Name} of rank {choice.Rank}"),
            .. game.Get<StatsService>().BattleMapConfigs.Keys.Except(choices.SelectMany(choice => choice.Maps))
                .Select(map => $"{Ranks}: no ship comes to '{map}': they have ranks from {choices.Min(choice => choice.Rank)} "
                    + $"to {choices.Max(choice => choice.Rank)}"),
        ]);
    }
}
