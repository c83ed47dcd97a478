/*
 * Exercises the camera switching of a battle from outside: units are spawned, followed, given a
 * crosshair or declared dead, time is run, and then the arm, its mode and the pose of the main
 * camera are read back. The Follow helper inherited from StageTest runs 1.2 seconds after its
 * request so that the change can settle, whereas Stage.Follow returns at once and lets a test look
 * into the middle of a change. The order of requests, signals and steps is therefore what defines
 * a case, and moving one step can turn it into another. Angles are in degrees.
 */
using Quill.Protocol;
using Quill.Protocol.Snapshots;
using Vantor.Bodies;
using Vantor.Entities;
using Vantor.Interface;
using Zeph.Air;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Items;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Rendering.Cameras;
using Zeph.Signals;
using Zeph.Weapons;

namespace Zeph.Tests.CameraControl;

public sealed class CameraSwitchTests : StageTest
{
    [Fact]
    public void The_opening_sweep_waits_for_the_countdown_and_ends_astern()
    {
        var finished = Heard<FinishRotateCameraSignal>();
        Stage.Enter(GameState.WaitingForPlayers);
        Follow(Unit(heading: 30));
        // The drag must have no effect here. The same 300 pixels turn an ordinary view by 46
        // degrees, yet the heading stays at the start of the sweep, 140 degrees short of astern:
        // 30 - 140 = -110.
        Drag(new Vector2(300, 0));
        AssertHeading(30 - 140);

        Stage.Enter(GameState.Preparation);
        App.RunFor(5);
        // The sweep reports its end once, and by then the camera looks along the unit's own
        // heading of 30. Entering the match afterwards must change the mode without turning the
        // view.
        Assert.Single(finished);
        AssertHeading(30);

        Stage.Enter(GameState.InProgress);
        App.RunFor(1);
        Assert.Equal(CameraMode.Default, Stage.Arm.Mode);
        AssertHeading(30);
    }

    [Fact]
    public void Each_unit_remembers_its_view_and_an_arm_that_is_called_back_stays_on()
    {
        var (first, second) = (Follow(Unit()), Unit(new Vector3(20, 0, 0), heading: 180));
        var arm = Stage.Arm;
        Drag(new Vector2(300, 0));
        // Called on the stage and not through the helper, so only 0.3 seconds pass before the
        // first unit is asked for again. By then a new arm is already current, and the old one has
        // to be taken back into use, not rebuilt.
        Stage.Follow(second);
        App.RunFor(0.3);
        Assert.NotSame(arm, Stage.Arm);

        Follow(first);
        Assert.Same(arm, Stage.Arm);
        Assert.True(arm.Active);
        // 46 is what the drag of 300 pixels added to the first unit's heading of 0. The second
        // unit faces 180, so a view carried over from it would show.
        AssertHeading(46);
    }

    [Fact]
    public void A_ship_is_seen_with_the_camera_of_the_weapon_that_was_chosen_while_the_player_was_away()
    {
        var (ship, escort) = (Follow(Unit()), Unit(new Vector3(20, 0, 0)));
        Stage.Choose(ship, CrosshairType.StraightLanding);
        App.Step(2);
        Assert.Equal(CameraMode.StraightLanding, Stage.Arm.Mode);

        Follow(escort);
        // The choice is made for the ship while the escort is being followed. On return the ship's
        // arm must go by this weapon, whose mode is Default, and not by StraightLanding, the mode
        // it had when the player left.
        Stage.Choose(ship, CrosshairType.TurretBase);
        App.Step(2);
        Follow(ship);
        Assert.Equal(CameraMode.Default, Stage.Arm.Mode);
    }

    [Fact]
    public void An_observer_who_turns_back_on_the_way_to_another_unit_is_brought_there_by_one_arm()
    {
        var (watched, other) = (Unit(), Unit(new Vector3(20, 0, 0)));
        // Lost and unable to play makes the player an observer. The two delayed requests that
        // follow are only two steps apart, so the way back begins while the way out is still under
        // way.
        Stage.Bus.FireSignal(new PlayerGameStateUpdateSignal(0, Lose: true, CanPlay: false));
        Follow(watched);
        Stage.Follow(other, delay: 0.3f);
        App.Step(2);
        Stage.Follow(watched, delay: 0.3f);
        App.Step(2);
        var arm = Stage.Arm;
        Assert.True(watched.IsCameraTarget);
        // One more step is enough to expose a second arm: if the turn back had queued another, it
        // would replace the one just captured.
        App.Step();
        Assert.Same(arm, Stage.Arm);
    }

    [Fact]
    public void Looking_round_during_a_change_of_unit_turns_only_the_view_of_the_new_one()
    {
        var (first, second) = (Follow(Unit()), Unit(new Vector3(20, 0, 0)));
        Stage.Follow(second);
        App.Step(2);
        // The drag starts two steps into the change, when both units are involved. The 46 degrees
        // must go to the second unit alone, so the first is found at its untouched heading of 0.
        Drag(new Vector2(300, 0));
        AssertHeading(46);
        Follow(first);
        AssertHeading(0);
    }

    /// <summary>
    /// The craft faces 120 while the view before it looks along 0, so the expected heading tells
    /// the two rules apart: 0 means the last view was kept, 120 means the camera went astern of the
    /// craft.
    /// </summary>
    [Theory, InlineData(PawnType.Helicopter, 0), InlineData(PawnType.Landing, 120), InlineData(PawnType.Airplane, 120)]
    public void A_helicopter_is_first_seen_with_the_last_view_and_other_craft_from_astern(PawnType type, float heading)
    {
        Follow(Unit());
        var craft = Unit(new Vector3(0, 9, 9), heading: 120, length: 3, type);
        App.Step();
        Follow(craft);
        AssertHeading(heading);
    }

    [Theory, InlineData(0, 0), InlineData(50, 30)]
    public void An_airplane_is_taken_over_with_a_level_view_unless_it_climbs_over_a_cliff(float cliff, float elevation)
    {
        Follow(Unit());
        var rock = Stage.World.Create(new TransformData(new Vector3(0, 0, 60)));
        var land = new CollisionFilter(PhysicsCategoryConfig.Ground);
        // A cliff of 50 lifts the top of the rock above the airplane's height of 40, and a cliff
        // of 0 leaves it far below. The rock lies 60 ahead, in the direction of flight.
        Stage.World.Add(rock, new BodyCollider(ColliderShape.Box(new Vector3(40, 1 + 2 * cliff, 10)), land));
        Stage.World.Bodies.Refresh();

        var airplane = Unit(Vectors.Up * 40, type: PawnType.Airplane);
        // Unit sets only a heading, so the climb is added here. A pitch of -30 points the nose 30
        // degrees up, which is the elevation expected when the rock is in the way; otherwise the
        // view starts level at 0.
        airplane.Transform.Rotation = Rotations.Euler(-30, 0, 0);
        App.Step();
        Follow(airplane);
        Assert.Equal(elevation, Stage.Arm.CameraAngleY, 0.1f);
    }

    [Fact]
    public void An_escort_is_first_seen_from_astern_and_level_by_a_player_who_was_looking_down_on_the_map()
    {
        var ship = Follow(Unit());
        // The heavy rocket brings the view from above, so the last elevation is far from level
        // when the escort is taken over.
        Stage.Choose(ship, CrosshairType.HeavyRocket);
        App.RunFor(1);
        // Without a weapon group the escort cannot be given the camera of the ship's rocket, and
        // its own first view is what gets checked.
        Stage.Weapon.Group = Entity.Null;
        Follow(Unit(new Vector3(20, 0, 0), heading: 120, type: PawnType.Satellite));
        AssertHeading(120);
        Assert.Equal(0, Stage.Arm.CameraAngleY, 0.1f);
    }

    [Fact]
    public void The_sight_is_above_the_map_before_the_camera_has_flown_up()
    {
        Stage.Choose(Follow(Unit()), CrosshairType.HeavyRocket);
        App.Step(3);
        // After three steps the main camera still looks less than 30 degrees down (sine 0.5),
        // while CameraInfo already looks more than 64 degrees down (sine 0.9). Code that aims
        // reads where the camera is going, not where the blend has brought it.
        Assert.True(Eye.Forward.Y > -0.5f);
        Assert.True(Stage.World.Singleton<CameraInfo>().Forward.Y < -0.9f);
    }

    [Fact]
    public void The_guns_aim_at_what_was_in_the_sight_for_torpedoes_although_their_camera_stands_lower()
    {
        var ship = Follow(Unit());
        Stage.Choose(ship, CrosshairType.UnguidedTorpedo);
        App.RunFor(1);
        // The point is taken 120 units along the settled torpedo view. Since the two cameras stand
        // at different heights, keeping the old direction would miss it; the new view has to be
        // turned until the angle to the point is 0.
        var aim = Eye.Position + Eye.Forward * 120;
        Stage.World.Add(ship.Entity, new TargetData { TargetPosition = aim });

        Stage.Choose(ship, CrosshairType.TurretBase);
        App.RunFor(1);
        Assert.Equal(0, Vectors.Angle(Eye.Forward, aim - Eye.Position), 0.1f);
    }

    [Fact]
    public void After_a_look_at_a_landing_zone_the_guns_aim_where_they_did()
    {
        var ship = Follow(Unit());
        Stage.World.Add(ship.Entity, new TargetData { TargetPosition = Vectors.Forward * 150 });
        // Unlike the change from torpedoes to guns, coming back from a landing zone must not turn
        // the view towards the stored target. The elevation is expected at 0, as before the look
        // at the zone.
        Stage.Choose(ship, CrosshairType.StraightLanding);
        Stage.World.Add(Stage.Weapon.Group, new ActiveLandingZoneData { ActiveZoneId = 0 });
        App.RunFor(2);
        Stage.Choose(ship, CrosshairType.TurretBase);
        App.RunFor(1);
        Assert.Equal(0, Stage.Arm.CameraAngleY, 0.1f);
    }

    [Fact]
    public void A_dived_boat_keeps_her_view_with_every_weapon()
    {
        var boat = Follow(Unit(Vectors.Up * -3));
        Stage.World.Add(boat.Entity, new ShipDiveData { Dive = true, IsUnderWater = true });
        Stage.World.Add(boat.Entity, new TargetData { TargetPosition = Vectors.Forward * 150 });
        App.RunFor(2);
        // Torpedoes first and guns second is the order that makes a surfaced ship turn her view to
        // the target. Under water the same order, with a target set, must leave the elevation at
        // 0.
        foreach (var weapon in new[] { CrosshairType.UnguidedTorpedo, CrosshairType.TurretBase })
        {
            Stage.Choose(boat, weapon);
            App.RunFor(1);
            Assert.Equal(0, Stage.Arm.CameraAngleY, 0.1f);
        }
    }

    [Fact]
    public void A_landing_craft_is_seen_from_its_landing_point_once_it_is_ready()
    {
        Follow(Unit());
        var craft = Follow(Unit(type: PawnType.Landing));
        Assert.Equal(CameraMode.LandingProcess, Stage.Arm.Mode);
        // The tag alone moves the mode from LandingProcess to LandingGroup, within one step and
        // without a new request to follow.
        Stage.World.Add<LandingReady>(craft.Entity);
        App.Step();
        Assert.Equal(CameraMode.LandingGroup, Stage.Arm.Mode);
    }

    [Fact]
    public void A_landing_craft_ashore_gets_the_camera_of_its_weapon_once_that_is_set_up()
    {
        Follow(Unit());
        var craft = Follow(Unit(type: PawnType.Landing));
        Stage.World.Add<LandingReady>(craft.Entity);
        // A group whose crosshair is still Default counts as not set up: the craft is ready, yet
        // the mode stays LandingProcess and does not become LandingGroup.
        Stage.Choose(craft, CrosshairType.Default);
        App.Step(2);
        Assert.Equal(CameraMode.LandingProcess, Stage.Arm.Mode);

        // The crosshair is written straight into the component, with no new choice, so the switch
        // has to notice the changed data by itself.
        Stage.World.Get<CrosshairTypeData>(Stage.Weapon.Group).Crosshair = CrosshairType.HeavyRocket;
        App.Step(3);
        Assert.Equal(CameraMode.HeavyRocket, Stage.Arm.Mode);

        Stage.Choose(craft, CrosshairType.Airbomb);
        App.Step(2);
        Assert.Equal(CameraMode.Airbomb, Stage.Arm.Mode);
    }

    [Fact]
    public void A_landing_craft_is_seen_at_once_when_it_is_taken_over_before_its_weapon_is_set_up()
    {
        Follow(Unit());
        var craft = Unit(new Vector3(20, 0, 0), type: PawnType.Landing);
        Stage.World.Add<LandingReady>(craft.Entity);
        Stage.Choose(craft, CrosshairType.Default);
        // Here the weapon exists before the craft is followed, the reverse of the test above.
        // Waiting for its setup would leave the player without a view, so the craft becomes the
        // target at once in LandingGroup mode.
        App.Step(2);
        Follow(craft);
        Assert.True(craft.IsCameraTarget);
        Assert.Equal(CameraMode.LandingGroup, Stage.Arm.Mode);
    }

    [Fact]
    public void A_player_without_a_ship_still_gets_the_camera_of_each_weapon_and_sees_the_last_unit_die()
    {
        var bomber = Follow(Unit(heading: 40, type: PawnType.Airplane));
        // The ship is lost but the player can still play, so weapon modes go on working. Only the
        // second signal, with CanPlay false, lets the death of the bomber lead to the overview,
        // which keeps its heading of 40.
        Stage.Bus.FireSignal(new PlayerGameStateUpdateSignal(0, Lose: true, CanPlay: true));
        Stage.Choose(bomber, CrosshairType.HeavyRocket);
        App.RunFor(1);
        Assert.Equal(CameraMode.HeavyRocket, Stage.Arm.Mode);

        Stage.Bus.FireSignal(new PlayerGameStateUpdateSignal(0, Lose: true, CanPlay: false));
        Stage.Bus.FireSignal(new DeadSignal(bomber.Entity, 0, 0, bomber.GameId));
        App.RunFor(1.5);
        Assert.Equal(CameraMode.Overview, Stage.Arm.Mode);
        AssertHeading(40);
    }

    [Fact]
    public void A_distant_target_is_reached_through_a_fade_and_a_forced_cut_still_works_afterwards()
    {
        var home = Follow(Unit());
        var (starts, finishes) = (Heard<CameraCutStartSignal>(), Heard<CameraCutFinishSignal>());
        var fade = Stage.Get<FadeBlend>().Object.Get<CanvasGroup>()!;
        Stage.Follow(Unit(new Vector3(400, 0, 0)));
        // At 0.48 seconds the screen is fully dark and the camera has not moved yet, though
        // CameraInfo already gives the destination at 400. One second later the jump is done, the
        // fade is gone, and one start and one finish were heard.
        App.RunFor(0.48);
        Assert.Equal((0, 1), (Eye.Position.X, fade.Alpha));
        Assert.Equal(400, Stage.World.Singleton<CameraInfo>().Position.X);
        App.RunFor(1);
        Assert.Equal((400, 0, 1, 1), (Eye.Position.X, fade.Alpha, starts.Count, finishes.Count));

        // Fired before the request because it applies to the next blend. Two steps then suffice to
        // be home with no darkness, over the same distance that needed a fade before.
        Stage.Bus.FireSignal(new NextBlendForceCutSignal());
        Stage.Follow(home);
        App.Step(2);
        Assert.Equal((0, 0), (Eye.Position.X, fade.Alpha));
    }

    [Fact]
    public void A_fade_that_is_broken_off_leaves_no_darkness()
    {
        var home = Follow(Unit());
        Stage.Follow(Unit(new Vector3(400, 0, 0)));
        // 0.3 seconds is inside the fade, before the jump seen at 0.48, so the return has to undo
        // a partly darkened screen as well.
        App.RunFor(0.3);
        Follow(home);
        App.RunFor(1);
        Assert.Equal((0, 0), (Eye.Position.X, Stage.Get<FadeBlend>().Object.Get<CanvasGroup>()!.Alpha));
    }

    [Fact]
    public void With_a_delay_the_camera_sets_off_at_once_and_the_tag_follows()
    {
        var old = Follow(Unit());
        var given = Unit();
        var wanted = Unit();
        // Subscribed only after the first unit has settled, so its own arrival is not in the list
        // and the single signal expected below can only belong to the later requests.
        var finished = Heard<ChangeCameraTargetFinishSignal>();
        Stage.Follow(given, delay: 1);
        App.Step(2);
        Stage.Follow(wanted, delay: 1);
        App.Step(2);
        // During the delay the two notions of target differ: the view asked for last is already
        // the camera's target, while CameraTargetTag stays on the old unit. The request replaced
        // in between leaves no tag and, at the end, no finish signal.
        Assert.True(wanted.IsCameraTarget);
        Assert.Equal([wanted.Entity], Stage.World.Each<DesiredCameraTargetTag>().ToList());
        Assert.Equal([old.Entity], Stage.World.Each<CameraTargetTag>().ToList());

        App.RunFor(1);
        Assert.Equal([wanted.Entity], Stage.World.Each<CameraTargetTag>().ToList());
        Assert.False(Stage.World.Any<DesiredCameraTargetTag>() || Stage.World.Any<PrepareToLoseCameraTargetTag>());
        Assert.Equal(wanted.GameId, Assert.Single(finished).GameIdToControl);
    }

    [Fact]
    public void A_request_for_a_dead_unit_lapses()
    {
        var (ship, dead) = (Follow(Unit()), Unit());
        Stage.World.Add<DeadTag>(dead.Entity);
        Follow(dead);
        // Taking the tag away shows that the request was dropped and not merely held back; a
        // waiting one would now take the camera from the ship.
        Stage.World.Remove<DeadTag>(dead.Entity);
        App.Step(2);
        Assert.True(ship.IsCameraTarget);
    }

    [Fact]
    public void A_weapon_chosen_in_the_last_moment_does_not_take_the_camera_of_a_dead_ship()
    {
        var ship = Follow(Unit());
        Stage.Choose(ship, CrosshairType.UnguidedTorpedo);
        // No step lies between the choice and the death, so both are pending together and the
        // death must win.
        Stage.Bus.FireSignal(new DeadSignal(ship.Entity, 0, 0, ship.GameId));
        App.Step(2);
        Assert.Equal(CameraMode.Default, Stage.Arm.Mode);
    }

    [Fact]
    public void The_match_can_end_after_the_target_has_gone_and_its_view_serves_the_next_unit()
    {
        // Placed away from the origin, so that a camera which loses its target and falls back to
        // zero would be noticed at the end of the match.
        var ship = Follow(Unit(new Vector3(70, 0, 0), heading: 50));
        Stage.Choose(ship, CrosshairType.UnguidedTorpedo);
        App.RunFor(1);
        var before = Eye.Position;
        ship.CleanUpView(Stage.World, ship.Entity);
        Stage.Bus.FireSignal(new GameEndSignal());
        App.RunFor(1);
        Assert.Equal(0, Vector3.Distance(before, Eye.Position), 0.01f);

        ship.InitializeView(Stage.World, ship.Entity);
        App.Step();
        // The view is cleaned up after a death and initialized again on the same object. Whatever
        // the death left behind must not stop it from becoming the target.
        Stage.Bus.FireSignal(new DeadSignal(ship.Entity, 0, 0, ship.GameId));
        ship.CleanUpView(Stage.World, ship.Entity);
        ship.InitializeView(Stage.World, ship.Entity);
        App.Step();
        Assert.True(ship.IsCameraTarget);
    }

    [Fact]
    public void A_rail_gives_the_point_for_a_view_and_for_a_line_of_sight()
    {
        App.Step();
        var rail = new ViewRail(new SceneObject("Ship"), length: 10);
        // The rail of length 10 runs from -5 to 5 along the ship. Looking across gives the middle,
        // looking ahead gives the stern end. A ray crossing at 3 gives 3, one passing at 9 is held
        // to the end at 5, and one parallel to the rail never crosses it and gives the middle.
        Assert.Equal(Vector3.Zero, rail.Project(Vectors.Right));
        Assert.Equal(new Vector3(0, 0, -5), rail.Project(Vectors.Forward));
        Assert.Equal(new Vector3(0, 0, 3), rail.Raycast(new Vector3(-20, 0, 3), Vectors.Right));
        Assert.Equal(new Vector3(0, 0, 5), rail.Raycast(new Vector3(-20, 0, 9), Vectors.Right));
        Assert.Equal(Vector3.Zero, rail.Raycast(new Vector3(1, 0, -50), Vectors.Forward));
    }
}
