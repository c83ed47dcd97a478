/*
 * Takes each shipped ship item through spawning, death and removal in one running game, setting
 * components by hand and letting a tenth of a second of frames react after each change. Any logged
 * error fails the run.
 */
using Zeph.Core;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Lifecycle.Spawning;
using Zeph.Signals;

namespace Zeph.Tests.Battle;

public sealed class PawnLifeTests
{
    [Fact]
    public void Every_ship_is_spawned_killed_and_removed_by_the_whole_frame_table()
    {
        const byte Owner = 1;
        using var game = BootedGame.InTestDrive();
        var spawns = game.Collect<SpawnSignal>();
        var deaths = game.Collect<DeadSignal>();
        var world = game.World;

        foreach (var item in ItemCatalogue.Shipped.All<ShipItem>())
        {
            world.Create(DefaultLoadout.Of(item, Owner));
            game.Wait(0.1f);
            // Every ship gets the same game id, so the item id is what tells this spawn from
            // earlier ones.
            var ship = spawns.Single(spawn => spawn.ItemId == item.Id && spawn.GameId == DefaultLoadout.ShipId(Owner)).Entity;
            // The parts are noted while the ship lives, to check later that removal took them
            // along.
            var parts = world.PartsOf(ship);
            Assert.Contains(parts, world.Has<Weapons.FiredProjectileData>);

            world.Get<HealthData>(ship).HealthApproved = 0;
            game.Wait(0.1f);
            Assert.Equal(ship, deaths[^1].Entity);

            world.Get<LifeTimeData>(ship).LifeTime = 0;
            game.Wait(0.1f);
            Assert.DoesNotContain(parts, world.Exists);
        }

        Assert.Empty(game.Log.Errors);
    }
}
