/*
 * Checks the shipped content that bots depend on: tree files, maps, camouflage by rank, refits and
 * fixed fleets. No battle is started; the tests read through ContentFiles.Shipped and look items
 * up in ItemCatalogue.Shipped. Three of the tests gather their findings as sentences that name the
 * content concerned and hand them to Findings.AssertNone, so that one run reports the gaps
 * together.
 */
using TamberLib.Fleet.Ships;
using Vantor.Behaviour;
using Zeph.Bots;
using Zeph.Contexts;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Models.Land;

namespace Zeph.Tests.Bots;

[Trait("Checks", "content")]
public sealed class BotContentTests
{
    [Fact]
    public void Every_tree_file_can_be_read()
    {
        var paths = ContentFiles.Shipped.List("BehaviourTrees", TreeReader.Ending);

        Assert.Contains(AITreeService.PATH_TO_BOT_AI, paths);
        // The reader asks for a text by its name without the ending, so the callback puts the
        // ending back.
        Assert.All(paths, path => TreeReader.Read(path, file => ContentFiles.Shipped.ReadText(file + TreeReader.Ending)));
    }

    [Fact]
    public void On_every_map_each_ship_has_a_way_through_deep_water_to_the_enemy() => Assert.All(GameStartService.GameMaps, id =>
    {
        var map = ContentFiles.Shipped.Read<MapLayout>($"{MapLayout.Folder}/{id}");
        var mesh = CustomNavmeshBake.Bake(map);
        List<Vector3> path = [];
        for (int ship = 0; ship < 5; ship++)
        {
            var start = map.SpawnPlace(0, ship);
            var goal = map.SpawnPlace(1, ship);
            Assert.True(mesh.CalculatePath(start.Position, goal.Position, path), $"No ship gets from {start.Place} to {goal.Place}.");
            // The corners alone would miss a shoal between them, so each leg is sampled at 50
            // points, from 0 to 49/50 of its length. The end of a leg is the start of the next
            // one.
            var points = path.Zip(path.Skip(1))
                .SelectMany(leg => Enumerable.Range(0, 50).Select(i => Vector3.Lerp(leg.First, leg.Second, i / 50f)));
            Assert.All(points, point => Assert.InRange(map.Terrain.HeightAt(point.XZ()), -map.Depth, -10));
        }
    });

    [Fact]
    public void Some_bots_are_painted_at_every_rank_that_a_ship_can_reach()
    {
        var strongest = ItemCatalogue.Shipped.Items.GroupBy(item => item.Definition.EquipmentSlotType)
            .ToDictionary(kind => kind.Key, kind => kind.Max(item => item.Definition.SourceRank));
        // A ship's own rank plus the strongest item for each of her slots: rank 3 with two slots
        // whose best items have 2 and 1 makes 6. A slot type without items adds nothing.
        int highest = (int)ItemCatalogue.Shipped.All<ShipItem>()
            .Max(ship => ship.Definition.SourceRank + ship.Slots.Sum(slot => strongest.GetValueOrDefault(slot.SlotType)));
        var painted = ContentFiles.Shipped.Read<RankCamoBuildContainer>(RankCamoBuildContainer.Path).RankCamos
            .Where(row => row.CamoItemId.Length > 0).Select(row => row.Rank);
        Findings.AssertNone(
        [
            .. from rank in Enumerable.Range(1, highest).Except(painted)
               select $"content/{RankCamoBuildContainer.Path}.json: bots are never painted at rank {rank}",
        ]);
    }

    [Fact]
    public void Bots_are_fitted_with_nothing_that_is_withdrawn()
    {
        var refits = ContentFiles.Shipped.Read<ShipBuildContainer>(ShipBuildContainer.Path).ShipBuilds;
        // An id that finds no item gives null, which the pattern does not match; only items that
        // are found and disabled are reported.
        Findings.AssertNone(
        [
            .. from id in refits.SelectMany(build => build.EquippedWeaponItemIds).Distinct()
               where ItemCatalogue.Shipped.Find(id) is { Definition.Enabled: false }
               select $"content/{ShipBuildContainer.Path}.json: '{id}' is withdrawn (\"enabled\": false), but bots still have it",
        ]);
    }

    /// <summary>Without flak, the first squadron would stay in the air until its ship is sunk.</summary>
    [Fact]
    public void Bots_have_flak_at_every_rank_at_which_they_fly()
    {
        var stock = ItemCatalogue.Shipped.All<ShipItem>()
            .Select(ship => (Rank: ship.Definition.Tier, Ids: ship.Slots.Select(slot => slot.DefaultItem ?? "")));
        var refits = ContentFiles.Shipped.Read<ShipBuildContainer>(ShipBuildContainer.Path).ShipBuilds
            .Select(build => (build.Rank, Ids: build.EquippedWeaponItemIds.AsEnumerable()));
        // Stock ships and refits of the same rank are put together, so flak on one answers for
        // aircraft on another. Ids without an item stay in as null, which neither local function
        // matches.
        var equipment = stock.Concat(refits).SelectMany(build => build.Ids.Select(id => (build.Rank, Item: ItemCatalogue.Shipped.Find(id))))
            .ToLookup(each => each.Rank, each => each.Item);
        Findings.AssertNone(
        [
            .. from rank in equipment
               where rank.Any(IsAircraft) && !rank.Any(IsFlak)
               select $"content/Items: at rank {rank.Key} bots have aircraft, but no weapon that fires at them by itself",
        ]);

        static bool IsAircraft(Item? item) => item is UnitItem { Stats.FocusTargetType: FocusTargetType.Aviation };

        // HasFlag, because a gun may fire at other kinds of target as well; a unit counts as
        // aircraft only if aviation is its whole target type.
        static bool IsFlak(Item? item) =>
            item is WeaponItem { Stats.IsAutoFire: true } weapon && weapon.Stats.FocusTargetType.HasFlag(FocusTargetType.Aviation);
    }

    [Theory]
    [InlineData("Config/BotShipsConfig")]
    [InlineData("Config/TestDriveBotShipsConfig")]
    [InlineData("Config/TutorialShipsConfig")]
    public void The_fixed_ships_of_bots_exist_and_fill_both_teams(string path)
    {
        var ships = ContentFiles.Shipped.Read<BotShipsConfig>(path);

        // Only rows whose ship is in the roster are counted, so one misspelt name among five gives
        // 4 and fails.
        Assert.All([ships.Team0, ships.Team1], team => Assert.Equal(5, team.Count(row => ShipRoster.Find(row.ShipName) is not null)));
    }
}
