using Quill.Referee.Landing;
using Quill.Signals;
using Vantor.Entities;
using Zeph.Air;
using Zeph.Bots;
using Zeph.Core;
using Zeph.Hud.Alerts;
using Zeph.Hud.Weapons;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Physics;
using Zeph.Signals;
using Zeph.Tests.Air;
using Zeph.Weapons;

namespace Zeph.Tests.Landings;

public sealed class LandingTests
{
    [Theory]
    [InlineData(false, 0)]
    [InlineData(false, 1.5)]
    [InlineData(true, 0)]
    public void A_ship_that_sinks_in_the_middle_of_a_launch_leaves_nothing_hanging(bool byAir, double seconds)
    {
        using var beach = new Beachhead();
        if (byAir)
            beach.LiftOff();
        else
            beach.SendCraft();
        beach.Battle.Run(seconds);

        beach.Battle.Hurt(0);
        beach.Battle.Run(5);

        Assert.DoesNotContain(beach.Helicopters, beach.World.IsEnabled<BlockSpawnData>);
        Assert.DoesNotContain(beach.Vehicles, beach.World.IsEnabled<LandingProcessData>);
        Assert.Equal(beach.Vehicles.Count > 0, beach.HeldPoints.Count > 0);
    }

    [Fact]
    public void A_craft_that_is_sunk_on_its_way_stops_and_its_point_comes_free()
    {
        using var beach = new Beachhead("pawn_landing_mendwell_1");
        beach.SendCraft();
        beach.Battle.RunUntil(() => beach.Vehicles.Exists(beach.World.IsEnabled<LandingPointTrackData>), limitSeconds: 6);
        var craft = Assert.Single(beach.Vehicles);

        beach.Destroy(craft);
        var place = beach.Battle.PoseOf(craft).Position;
        beach.Battle.Run(3);

        Assert.Equal(place, beach.Battle.PoseOf(craft).Position);
        Assert.Empty(beach.HeldPoints);
    }

    [Fact]
    public void A_helicopter_that_is_shot_down_takes_its_vehicle_with_it_and_the_other_lands()
    {
        using var beach = new Beachhead();
        beach.LiftOff();
        beach.FlyIn();

        beach.Destroy(beach.Helicopters[0]);
        beach.WaitUntilDeployed();

        Assert.Single(beach.Vehicles);
    }

    [Fact]
    public void Helicopters_whose_point_the_room_refuses_land_elsewhere()
    {
        using var beach = new Beachhead();
        beach.LiftOff();
        beach.Approach();
        var hoist = beach.World.Buffer<SocketGroupElementData>(beach.Controlled)[0].Entity;
        var wanted = beach.World.Get<LandingPointData>(beach.World.Get<TargetData>(hoist).Target);

        // Another squadron is a moment quicker, and no snapshot has told of it yet.
        beach.Fire(meanwhile: () => Assert.True(beach.Battle.Room.Require<LandingService>()
            .TakePoint((byte)wanted.LandingZoneId, (byte)wanted.LandingPointId, beach.DockSquadron, directLandingSpawn: false)));
        Assert.All(beach.Helicopters, helicopter => Assert.True(beach.World.Has<OnLandingTask>(helicopter)));
        beach.WaitUntilDeployed();

        Assert.All(beach.Vehicles, vehicle => Assert.NotEqual(wanted.LandingPointId, beach.World.Get<LandingData>(vehicle).LandingPointId));
    }

    [Fact]
    public void Transports_that_the_player_leaves_land_by_themselves_and_leave_the_player_where_they_are()
    {
        using var beach = new Beachhead(offshore: 70);
        beach.SendCraft();
        beach.LiftOff();
        var craft = beach.Vehicles[0];

        uint id = beach.World.Get<GameEntityId>(craft).Id;
        beach.Battle.Get<SignalBus>().FireSignal(new ChangeControlIntentionSignal(id, Delay: 0, MaxLifetime: 1));
        beach.Battle.RunUntil(() => beach.World.Count<LandingGroupTag>() == 2, limitSeconds: 30);

        Assert.Equal(craft, beach.Controlled);
    }

    [Fact]
    public void The_screen_tells_each_step_of_a_landing()
    {
        using var beach = new Beachhead(offshore: 70);
        var panel = beach.Battle.Get<AlertsPanelSettings>();
        string? Hint() => panel.Landing.Words;
        Assert.Null(Hint());

        beach.LiftOff();
        beach.Battle.Run(0.5);
        Assert.Equal("Fly to a landing zone", Hint());
        beach.Approach();
        Assert.StartsWith("Fire to land at A", Hint());
        beach.Fire();
        Assert.Null(Hint());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Nobody_is_invited_to_land_troops_that_are_still_ashore(bool byAir)
    {
        using var beach = new Beachhead();
        beach.Battle.Get<AIService>().BlockAttack = true;
        if (byAir)
        {
            beach.LiftOff();
            beach.FlyIn();
        }
        else
        {
            beach.SendCraft();
        }
        beach.WaitUntilDeployed();
        var launcher = beach.World.First(
            byAir ? Query.All<LandingMotherShipPawnLauncherGroup>() : Query.All<StraightLandingTag, WeaponGroupData>());
        WeaponFace Face() => WeaponFace.Of(beach.World, beach.Ship, launcher, icon: "");

        beach.Battle.RunUntil(() => Face().Status is not WeaponStatus.Reloading, limitSeconds: 90);
        beach.Battle.Run(0.1);
        Assert.Equal(("Game/WeaponStatus/Launched", false), (Face().StatusKey, Face().CanFire));
        Assert.Equal(byAir ? null : "Your troops are still ashore", beach.Battle.Get<AlertsPanelSettings>().Landing.Words);

        beach.Vehicles.ForEach(beach.Destroy);
        beach.Battle.RunUntil(() => Face().TriggerKey == "Game/Hud/Launch", limitSeconds: 10);
    }

    [Fact]
    public void Troops_are_flown_in_as_often_as_the_port_says_and_the_screen_counts_these_launches()
    {
        const string Troops = "pawn_landing_bolgard_1";
        using var beach = new Beachhead(Troops);
        var launcher = beach.World.First<LandingMotherShipPawnLauncherGroup>();
        WeaponFace Face() => WeaponFace.Of(beach.World, beach.Ship, launcher, icon: "");
        for (int left = ItemCatalogue.Shipped.Get<UnitItem>(Troops).Stats.AmmunitionCount - 1; left >= 0; left--)
        {
            beach.LiftOff();
            beach.FlyIn();
            beach.WaitUntilDeployed();
            beach.Battle.RunUntil(() => beach.Controlled == beach.Ship, limitSeconds: 5);
            Assert.Equal(left, Face().Ammunition);

            beach.Vehicles.ForEach(beach.Destroy);
            beach.Battle.RunUntil(
                () => beach.Helicopters.Count == 0 && Face().Status is WeaponStatus.Ready or WeaponStatus.NoAmmo, limitSeconds: 120);
        }
        Assert.Equal(WeaponStatus.NoAmmo, Face().Status);
    }

    [Theory]
    [InlineData("farrowmar", 2)]
    [InlineData("skimmard", 1)]
    public void A_bot_sails_to_a_beach_and_lands_all_that_it_carries(string ship, int landings)
    {
        using var battle = TestBattle.TeamBattle(new PlacedShip("tarrick", 300, -260), new PlacedShip(ship, -30, 110, 200, Team: 1));
        battle.Get<AIService>().BlockAttack = true;
        var deployedGroups = Query.All<LandingReady, SquadronLeaderTag>();

        battle.RunUntil(() => battle.World.Count(deployedGroups) >= landings, limitSeconds: 150);
    }

    [Fact]
    public void Helicopters_hunt_a_submarine_under_water()
    {
        using var sortie = new Sortie("pawn_helicopter_oskelle_1", enemy: "undrelle", distance: 90);
        float health = sortie.Battle.HealthOf(1);
        sortie.World.Get<ShipDiveData>(sortie.Enemy).Dive = true;
        sortie.Battle.RunUntil(() => sortie.World.Get<ShipDiveData>(sortie.Enemy).IsUnderWater, limitSeconds: 10);

        sortie.Launch();
        sortie.ReturnToShip();

        sortie.Battle.RunUntil(() => sortie.Battle.HealthOf(1) < health, limitSeconds: 40);
        Assert.True(sortie.World.Get<ShipDiveData>(sortie.Enemy).IsUnderWater);
    }
}
