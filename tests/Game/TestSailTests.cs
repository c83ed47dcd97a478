using Vantor.Controls;
using Vantor.Drawing;
using Vantor.Drawing.Outdoors;
using Vantor.Entities;
using Zeph.Border;
using Zeph.Hangar;
using Zeph.Items;
using Zeph.Models.Land;
using Zeph.Physics;
using Zeph.Shell;
using Zeph.Startup;

namespace Zeph.Tests;

public sealed class TestSailTests
{
    [Theory]
    [InlineData("kessivar", "noon")]
    [InlineData("empyrant", "storm")]
    [InlineData("alcyrane", "dusk")]
    [InlineData("undrelle", "storm")]
    public void A_ship_leaves_the_harbour_unharmed_and_turns_to_starboard(string ship, string weather)
    {
        using var sailor = new Sailor($"--test-sail {ship} --weather {weather}");
        var berth = sailor.Sail.Map.Harbours[0].Berth;
        Assert.InRange(Vector3.Distance(berth.Position, sailor.Ship.Position), 0, 13);
        Assert.Contains($"{berth.Heading:000}°", sailor.Words);

        sailor.Tap(Key.W, Key.W);
        sailor.WaitUntil(() => berth.Seen(sailor.Ship.Position.XZ()).Y > 70, 45);
        Assert.InRange(sailor.Ship.SpeedShare, 0.75f, 1.2f);

        sailor.Hold(Key.D, 6);
        Assert.InRange(sailor.Ship.Rudder, 0.5f, 1);
        Assert.InRange(sailor.Turn, 2, 90);
        Assert.Equal(1, sailor.Ship.Hull);
    }

    [Fact]
    public void An_unknown_weather_is_refused_in_plain_words()
    {
        var refusal = Assert.Throws<PlainException>(() => StartOptions.From(new CommandLine("--test-sail", "--weather", "fog")));
        Assert.Contains("noon, dusk or storm", refusal.Message);
    }

    [Fact]
    public void The_mouse_alone_works_engine_rudder_and_dive()
    {
        using var sailor = new Sailor("--test-sail undrelle");
        sailor.Click("Full");
        sailor.Click("port", heldSeconds: 6);
        Assert.InRange(sailor.Ship.Speed, 0.5f, 3);
        Assert.InRange(sailor.Turn, -60, -2);

        sailor.Click("dive");
        sailor.Click("Back");
        Assert.True(sailor.Game.World.Get<ShipDiveData>(sailor.Sail.OwnShip).Dive);
        sailor.WaitUntil(() => sailor.Ship.Speed < -0.2f, 20);
    }

    [Fact]
    public void A_submarine_stays_down_until_its_air_is_gone()
    {
        using var sailor = new Sailor("--test-sail undrelle");
        sailor.Tap(Key.C, Key.C);
        sailor.WaitUntil(() => sailor.Ship.Position.Y < -3, 15);
        Assert.Contains("Surface", sailor.Words);
        sailor.WaitUntil(() => sailor.Sounds.Contains("ambience_underwater_loop"), 10);

        sailor.Wait(45);
        Assert.Contains("Oxygen is running out", sailor.Words);
        sailor.WaitUntil(() => sailor.Ship.Position.Y > -0.5f, 30);
        sailor.Wait(5);
        Assert.DoesNotContain("Oxygen is running out", sailor.Words);
        Assert.DoesNotContain("ambience_underwater_loop", sailor.Sounds);
    }

    [Fact]
    public void Full_ahead_from_the_berth_rams_a_ship_within_a_minute()
    {
        using var sailor = new Sailor("--test-sail --ahead");
        var target = sailor.Sail.Targets[0];
        sailor.WaitUntil(() => target.Readings!.Value.Hull < 1, 60);
        sailor.Wait(0.2);
        Assert.Contains("Rammed", sailor.Words);
        Assert.InRange(sailor.Ship.Hull, target.Readings!.Value.Hull, 0.999f);
    }

    [Fact]
    public void A_ship_in_the_sight_is_sunk_lists_towards_the_player_and_comes_back()
    {
        using var sailor = new Sailor("--test-sail");
        sailor.Wait(3);
        var target = sailor.Sail.Targets[1];
        var start = target.Readings!.Value;
        sailor.Tap(Key.F, Key.F, Key.F, Key.F);
        sailor.Wait(0.5);
        Assert.Contains("Ship sunk", sailor.Words);
        Assert.All(sailor.Sail.Targets.Remove(target), other => Assert.Equal(1, other.Readings!.Value.Hull));

        sailor.WaitUntil(() => MathF.Abs(target.Readings!.Value.Heel) > 6, 40);
        Assert.True(Vector3.Dot(target.Readings!.Value.Rotation.Up().WithY(0), sailor.Ship.Position - start.Position) > 0);
        sailor.WaitUntil(() => target.Readings is null, 95);
        sailor.WaitUntil(() => target.Readings is { Hull: 1 }, 20);
        Assert.InRange(Vector3.Distance(start.Position, target.Readings!.Value.Position), 0, 3);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(185)]
    public void A_player_whose_ship_is_lost_is_told_and_takes_a_new_one(double wreckSeconds)
    {
        using var sailor = new Sailor("--test-sail --ahead");
        sailor.Wait(10);
        sailor.Tap(Key.R, Key.G, Key.G, Key.G);
        Assert.InRange(sailor.Ship.Hull, 0.1f, 0.3f);
        Assert.DoesNotContain("Your ship is lost", sailor.Words);
        sailor.Tap(Key.G);
        sailor.Wait(5);
        Assert.Contains("Your ship is lost", sailor.Words);

        sailor.Wait(wreckSeconds);
        sailor.Click("Take a new one");
        sailor.Wait(1);
        Assert.Equal((1, 0), (sailor.Ship.Hull, sailor.Sail.Gear));
        Assert.Equal(sailor.Sail.Targets.Length + 1, sailor.Game.World.Count<ShipTag>());
        Assert.DoesNotContain("Your ship is lost", sailor.Words);
        sailor.Tap(Key.W);
        sailor.WaitUntil(() => sailor.Ship.Speed > 0.5f, 10);
    }

    [Fact]
    public void A_ship_lost_at_full_speed_sinks_in_the_middle_of_the_picture()
    {
        using var sailor = new Sailor("--test-sail skimmard --ahead --look 90");
        sailor.Wait(10);
        sailor.Tap(Key.G, Key.G, Key.G, Key.G);
        sailor.Wait(15);
        Assert.True(sailor.Sail.IsLost);
        Assert.InRange(Camera.Main!.WorldToViewport(sailor.Ship.Position).X, 0.4f, 0.6f);
    }

    [Fact]
    public void An_island_stops_the_ship_and_it_backs_off()
    {
        using var sailor = new Sailor("--test-sail");
        var island = sailor.Sail.Map.Islands[4];
        sailor.MoveTo((island.Place - new Vector2(island.Radius + 45, 0)).AtHeight(0), heading: 90);
        sailor.Tap(Key.W, Key.W);
        sailor.WaitUntil(() => sailor.Words.Contains("Shallow water"), 40);
        sailor.Wait(20);
        Assert.InRange(sailor.Ship.Position.Y, -1, 1);
        Assert.True(sailor.Sail.Map.Terrain.HeightAt(sailor.Ship.Position.XZ()) < 0);

        sailor.Tap(Key.S, Key.S, Key.S);
        sailor.WaitUntil(() => sailor.Ship.Speed < -0.8f, 30);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(90)]
    [InlineData(225)]
    public void A_dived_submarine_is_stopped_at_the_slope_that_is_seen(float heading)
    {
        using var sailor = new Sailor("--test-sail khelmarrow");
        var island = sailor.Sail.Map.Islands[4];
        sailor.MoveTo(new MapPlace(island.Place, heading).Moved(new Vector2(0, -island.Radius - 50)).Position, heading);
        sailor.Tap(Key.C, Key.W, Key.W);
        float buried = float.MinValue;
        for (int second = 0; second < 40; second++)
        {
            sailor.Wait(1);
            var bow = sailor.Ship.Position + sailor.Ship.Rotation.Forward() * (sailor.Sail.Item.Model.Length / 2 - 1);
            buried = MathF.Max(buried, sailor.Sail.Map.Terrain.HeightAt(bow.XZ()) - bow.Y);
        }

        Assert.InRange(buried, -12, 0.5f);
    }

    [Fact]
    public void The_cruising_ship_keeps_clear_of_land_and_the_others_for_a_whole_round()
    {
        using var sailor = new Sailor("--test-sail --weather storm");
        var cruiser = sailor.Sail.Targets[^1];
        sailor.Wait(15);
        for (int second = 0; second < 300; second++)
        {
            sailor.Wait(1);
            Assert.InRange(cruiser.Readings!.Value.SpeedShare, 0.25f, 1);
        }

        Assert.All(sailor.Sail.Targets, target => Assert.Equal(1, target.Readings!.Value.Hull));
    }

    [Fact]
    public void The_border_shows_itself_and_turns_the_ship_back()
    {
        using var sailor = new Sailor("--test-sail");
        var border = sailor.Game.App.Stage.Find<MapBorder>()!;
        Assert.False(border.IsShown);
        sailor.MoveTo(new Vector3(0, 0, 440), heading: 10);
        sailor.Tap(Key.W, Key.W);
        sailor.WaitUntil(() => sailor.Words.Contains("Edge of the map"), 20);
        Assert.True(border.IsShown);

        sailor.WaitUntil(() => sailor.Ship.Heading > 90 || sailor.Ship.Position.Z > 500, 60);
        Assert.InRange(sailor.Ship.Position.Z, 450, 500);
    }

    [Fact]
    public void Every_ship_can_be_taken_from_the_menu_and_the_last_leaves_nothing_behind()
    {
        using var sailor = new Sailor("--test-sail");
        var first = sailor.Sail.Item;
        int things = sailor.Game.World.Count<TransformData>();
        foreach (var ship in ShipRoster.ByRank.Append(first))
        {
            sailor.Tap(Key.Escape);
            sailor.Click(ship.Name);
            sailor.Tap(Key.W);
            Assert.Equal((ship.Stats.Health, 1), (sailor.Ship.Health.MaxHealth, sailor.Sail.Gear));
            Assert.Equal(ship.Diving is not null, sailor.Words.Contains("Dive"));
        }

        Assert.Equal(things, sailor.Game.World.Count<TransformData>());
    }

    [Fact]
    public void Ship_and_weather_stay_chosen_through_the_port_and_each_place_has_its_sound()
    {
        using var sailor = new Sailor("--test-sail");
        sailor.Tap(Key.Escape);
        sailor.Click("Storm");
        sailor.Click("Velnar");
        sailor.Wait(3);
        Assert.Empty(new[] { "GameMusicAudioClip", "GameOceanAmbienceAudioClip", "ambience_storm_loop" }.Except(sailor.Sounds));

        sailor.Tap(Key.Escape);
        sailor.Click("Back to port");
        sailor.Game.Settle();
        sailor.Wait(3);
        Assert.Equal(["MenuMusic", "ocean_ambient_1"], sailor.Sounds.Order(StringComparer.Ordinal));
        Assert.Equal("Velnar", sailor.Game.App.Stage.Find<PortShip>()!.Item.Name);

        sailor.Game.App.Stage.Find<PortScreen>()!.TestDriveButton.Click();
        sailor.Game.Settle();
        Assert.Equal(("Velnar", Mood.Load("storm")), (sailor.Sail.Item.Name, Seascape.Current!.Mood));
        sailor.Tap(Key.W);
        sailor.WaitUntil(() => sailor.Ship.Speed > 0.5f, 10);
    }
}
