/*
 * Drives the battle's camera arm on the stage of the base class: a test places a unit, follows it,
 * feeds in drags, wheel turns, signals or changed components, lets the app run, and then compares
 * the camera's position, angles and picture. Tests that need a ground or another frame rate
 * replace Stage or App before they follow a unit. A ground function gets a Vector2 whose Y is the
 * world's Z, so for a ship that heads along Z a negative Y lies astern. Viewport coordinates run
 * from 0 to 1 with 0.5 in the middle and Y upwards.
 */
using Quill.Protocol;
using Vantor.Bodies;
using Vantor.Controls;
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

public sealed class CameraArmTests : StageTest
{
    [Theory, InlineData(9), InlineData(20), InlineData(33)]
    public void A_ship_of_any_length_is_seen_whole_from_astern_and_from_abeam(float length)
    {
        var ship = Follow(Unit(new Vector3(30, 0, 70), heading: 40, length));
        AssertHeading(40);
        for (int turns = 0; turns < 2; turns++)
        {
            // Bow and stern lie half a length before and behind the position.
            foreach (float end in new[] { -0.5f, 0.5f })
            {
                var seen = Stage.Main.Camera.WorldToViewport(ship.Position + ship.Forward * length * end);
                Assert.InRange(seen.X, 0.05f, 0.95f);
                // The upper bound of 0.5 keeps the ship in the lower half of the picture, which
                // leaves the view ahead of her free.
                Assert.InRange(seen.Y, 0.05f, 0.5f);
            }

            // A drag of 300 turns by 46 degrees, so 590 turns by about 90: the first round looks
            // from astern, the second from abeam.
            Drag(new Vector2(590, 0));
        }

        Assert.Equal(Eye.Position, Stage.World.Singleton<CameraInfo>().Position);
    }

    /// <summary>
    /// The same drag is spread over 1 frame of 125 ms, 7 of 33 ms or 100 of 4 ms, and has to end at
    /// the same angles.
    /// </summary>
    [Theory, InlineData(8, 1), InlineData(30, 7), InlineData(240, 100)]
    public void A_drag_turns_equally_far_at_every_frame_rate(int framesPerSecond, int frames)
    {
        App = new App(new AppOptions { FrameSeconds = 1.0 / framesPerSecond });
        Follow(Unit());
        Drag(new Vector2(300, -100), frames);
        // 300 across give 46 degrees, about 0.153 for each unit; 100 downwards give 7.67, so the
        // vertical turn is half as fast.
        AssertHeading(46);
        Assert.Equal(-7.67f, Stage.Arm.CameraAngleY, 0.1f);
    }

    [Fact]
    public void A_pointer_that_is_lost_turns_nothing_and_blocks_nothing()
    {
        Follow(Unit());
        // Pointer 7 never goes up again. As long as the input holds it, the drag of another
        // pointer turns nothing.
        Stage.Get<OnScreenDragInput>().OnPointerDown(new PointerEvent(7));
        Drag(new Vector2(300, 0));
        AssertHeading(0);

        // Switching the input off and on has to drop the pointer that it holds; otherwise the next
        // drag would be ignored as well.
        Stage.Get<OnScreenDragInput>().Enabled = false;
        Stage.Get<OnScreenDragInput>().Enabled = true;
        Drag(new Vector2(300, 0));
        AssertHeading(46);
    }

    [Fact]
    public void The_wheel_stops_at_its_bounds_and_turns_back_at_once()
    {
        Follow(Unit());
        // Declarators are evaluated in order, so rest is read before the wheel turns.
        float rest = Eye.Position.Length(), furthest = DistanceAfter(-100);
        Assert.True(furthest > rest * 1.8f);
        // Notches beyond the bound must not be saved up: if these were, the single notch back in
        // the next check would only use up the surplus and move nothing.
        Assert.Equal(furthest, DistanceAfter(-5), 0.01f);
        Assert.True(DistanceAfter(1) < furthest - 1);
        Assert.InRange(DistanceAfter(100), rest / 2, rest - 3);

        Stage.Bus.FireSignal(new ZoomChangedSignal(true));
        // The expected distance is evaluated first, before the wheel turns. While the view is
        // zoomed, the wheel must leave the distance alone.
        Assert.Equal(Eye.Position.Length(), DistanceAfter(-100), 0.01f);

        float DistanceAfter(float notches)
        {
            TurnWheel(notches);
            return Eye.Position.Length();
        }
    }

    [Theory]
    [InlineData(CrosshairType.Airbomb)]
    [InlineData(CrosshairType.HeavyRocket)]
    [InlineData(CrosshairType.StraightLanding)]
    [InlineData(CrosshairType.UnguidedTorpedo)]
    public void The_wheel_works_with_every_weapon_and_the_ship_keeps_her_distance_when_another_is_chosen(CrosshairType weapon)
    {
        var ship = Follow(Unit());
        float usual = Eye.Position.Length();
        Stage.Choose(ship, weapon);
        App.RunFor(2);
        float before = Eye.Position.Length();
        TurnWheel(-8);
        Assert.True(Eye.Position.Length() > before * 1.4f);

        Stage.Choose(ship, CrosshairType.TurretBase);
        App.RunFor(2);
        // The view from above need not hand its distance on, so after the heavy rocket the ship
        // only has to be no nearer than usual. The other views have to pass on at least the 1.4
        // times that the wheel gave them.
        float expected = weapon is CrosshairType.HeavyRocket ? 1 : 1.4f;
        Assert.InRange(Eye.Position.Length() / usual, expected - 0.01f, 3);
    }

    [Fact]
    public void The_camera_goes_under_with_a_submarine_and_never_rests_at_the_surface()
    {
        var boat = Follow(Unit());
        Stage.World.Add(boat.Entity, new ShipDiveData { Dive = true, IsUnderWater = true });
        // The bound of -1 is the same for every depth, so even with the boat only 1.5 deep the
        // camera may not stay near the surface.
        foreach (float depth in new[] { 1.5f, 3, 5, 8 })
        {
            boat.Transform.Position = Vectors.Up * -depth;
            App.RunFor(1.5);
            Assert.True(Eye.Position.Y < -1);
            Assert.Equal(1, App.Sound.UnderWater);
        }

        // Adding a component that the entity already has replaces its value. The boat still lies 8
        // deep here, so it is the dive data and not the depth that brings the camera up.
        Stage.World.Add(boat.Entity, new ShipDiveData());
        App.RunFor(1.5);
        Assert.True(Eye.Position.Y > 0.5f);
        Assert.Equal(0, App.Sound.UnderWater);
    }

    [Fact]
    public void The_camera_stays_up_while_a_bank_would_hide_the_dived_boat()
    {
        float bank = -1;
        // The bank lies 6 to 12 astern, between the boat and the camera's place, and reaches up to
        // 1 below the surface while the boat is 2 deep. The function reads the captured variable
        // on each call, so the test can sink the bank later on the same stage.
        Stage = Open(ground: place => place.Y is > -12 and < -6 ? bank : -30);
        var boat = Follow(Unit(Vectors.Up * -2));
        Stage.World.Add(boat.Entity, new ShipDiveData { Dive = true, IsUnderWater = true });
        App.RunFor(1.5);
        Assert.True(Eye.Position.Y > 0.5f);

        bank = -30;
        App.RunFor(1.5);
        Assert.True(Eye.Position.Y < -1);
    }

    [Fact]
    public void The_torpedo_view_goes_down_only_when_the_camera_goes_under()
    {
        float bank = -1;
        // This bank is wider and reaches from 6 to 30 astern.
        Stage = Open(ground: place => place.Y is > -30 and < -6 ? bank : -30);
        var boat = Follow(Unit(Vectors.Up * -2));
        Stage.Choose(boat, CrosshairType.UnguidedTorpedo);
        App.RunFor(3);
        float before = Eye.Position.Y;
        Stage.World.Add(boat.Entity, new ShipDiveData { Dive = true, IsUnderWater = true });
        App.RunFor(3);
        // The boat counts as dived, but the bank still keeps the camera up. The torpedo view must
        // therefore stay as high as it was, and go down only after the bank has sunk.
        Assert.Equal(before, Eye.Position.Y, 0.1f);

        bank = -30;
        App.RunFor(3);
        Assert.True(Eye.Position.Y < -1);
    }

    [Fact]
    public void The_camera_comes_nearer_than_a_cliff_that_would_hide_its_ship_and_goes_back_once_that_is_past()
    {
        float cliff = 40;
        // The cliff begins 12 astern, while the free camera rests more than 20 astern, so it has
        // to come in front of the cliff.
        Stage = Open(ground: place => place.Y < -12 ? cliff : -30);
        Follow(Unit());
        Assert.InRange(Eye.Position.Z, -12, -5);
        // It may not climb instead: the cliff is 40 high, and the eye has to stay below 10.
        Assert.InRange(Eye.Position.Y, 0, 10);

        cliff = -30;
        App.RunFor(3);
        Assert.True(Eye.Position.Z < -20);
    }

    [Fact]
    public void The_camera_jumps_in_front_of_a_carriers_tower_that_would_hide_her_bomber_and_goes_back_slowly()
    {
        var bomber = Follow(Unit(Vectors.Up * 3, length: 3, type: PawnType.Airplane));
        Stage.Choose(bomber, CrosshairType.Airbomb);
        App.RunFor(2);
        float rest = Eye.Position.Z;

        var carrier = Stage.World.Create(new TransformViewData { Rotation = Quaternion.Identity });
        // The tower is 6 high and begins 4 astern of the carrier's middle; negative infinity means
        // that there is no roof at that place.
        Stage.World.Add(carrier, new CameraObstacleData { RoofAt = place => place.Y < -4 ? 6 : float.NegativeInfinity });
        // The bomber belongs to the carrier only by way of an entity between them, so two steps of
        // ownership lead to the tower.
        Stage.World.Add(bomber.Entity, new OwnerData { Entity = Stage.World.Create(new OwnerData { Entity = carrier }) });
        Stage.World.Add<AirplaneTag>(bomber.Entity);
        // Two frames are too few for a glide from beyond 6 to within 4.5, so only a jump passes.
        App.Step(2);
        Assert.True(rest < -6);
        Assert.InRange(Eye.Position.Z, -4.5f, -1);

        // An empty obstacle takes the tower away. After 0.2 s the camera may be no further out
        // than 5.5, which a jump back would exceed; after 3 s more it has to be at rest.
        Stage.World.Add(carrier, new CameraObstacleData());
        App.RunFor(0.2);
        Assert.InRange(Eye.Position.Z, -5.5f, -3);
        App.RunFor(3);
        Assert.Equal(rest, Eye.Position.Z, 0.1f);
    }

    [Fact]
    public void The_camera_climbs_over_land_that_reaches_up_to_its_ship()
    {
        // The land begins only 5 astern, which leaves less room in front of it than the cliff that
        // begins at 12, so here the camera has to rise above the land's 14.
        Stage = Open(ground: place => place.Y < -5 ? 14 : -30);
        Follow(Unit());
        Assert.True(Eye.Position.Y > 15);
    }

    [Fact]
    public void The_camera_climbs_over_a_ship_that_crosses_astern_and_not_over_its_own()
    {
        var own = Follow(Unit());
        float rest = Eye.Position.Y;
        var other = Stage.World.Create();
        // Both hulls have the same size, and rest was read before either was there. If the camera
        // counted its own ship as an obstacle, the last check would not find it back at that
        // height.
        foreach (var hull in new[] { own.Entity, other })
        {
            Stage.World.Add(hull, new CameraObstacleData { Size = new Vector3(4, 9, 60) });
            Stage.World.Add(hull, new TransformViewData { Rotation = Quaternion.Identity });
        }

        for (float x = -45; x < 45; x += 0.05f)
        {
            float before = Eye.Position.Y;
            // The other ship is turned by 90 degrees, so that her length of 60 lies along X, and
            // she is moved to the camera's Z in each frame, which keeps her in its way however it
            // moves.
            Stage.World.Add(other, new TransformViewData { Position = new(x, 0, Eye.Position.Z), Rotation = Rotations.Euler(0, 90, 0) });
            App.Step();
            // The camera may rise or sink by 0.1 in a frame at most, so it has to begin to climb
            // before the hull arrives.
            Assert.Equal(before, Eye.Position.Y, 0.1f);
            // Half of the hull's length is 30. While the ship's middle is within 30 of the camera,
            // the hull is under it, and the eye has to be above the hull's height of 9.
            Assert.True(MathF.Abs(x) > 30 || Eye.Position.Y > 9);
        }

        Assert.Equal(rest, Eye.Position.Y, 0.01f);
    }

    [Fact]
    public void The_view_from_above_stays_up_while_its_boat_is_dived()
    {
        var boat = Follow(Unit(Vectors.Up * -5));
        Stage.World.Add(boat.Entity, new ShipDiveData { Dive = true, IsUnderWater = true });
        Stage.Choose(boat, CrosshairType.HeavyRocket);
        App.RunFor(2);
        // The height is the configured one, though the boat lies 5 deep and counts as dived.
        Assert.Equal(CameraConfig.Shipped.TopDown.Height, Eye.Position.Y, 0.01f);
    }

    [Fact]
    public void The_view_from_above_looks_over_hills_that_lie_on_the_way_to_its_point()
    {
        // Hills of 50 lie from 30 to 70 ahead, between the ship and the target point at 150. They
        // must not change the height of the view.
        Stage = Open(ground: place => place.Y is > 30 and < 70 ? 50 : -30);
        var ship = Follow(Unit());
        Stage.World.Add(ship.Entity, new TargetData { TargetPosition = new Vector3(0, 0, 150) });
        Stage.Choose(ship, CrosshairType.HeavyRocket);
        App.RunFor(2);
        Assert.Equal(CameraConfig.Shipped.TopDown.Height, Eye.Position.Y, 0.01f);
    }

    [Fact]
    public void The_view_from_above_moves_as_far_up_the_map_as_across_it()
    {
        var ship = Follow(Unit());
        Stage.World.Add(ship.Entity, new TargetData { TargetPosition = new Vector3(0, 0, 150) });
        Stage.Choose(ship, CrosshairType.HeavyRocket);
        App.RunFor(2);
        var before = Eye.Position;
        // The drag is equal in both directions, so the way on the map has to be equal in X and Z.
        Drag(new Vector2(60, 60));
        App.RunFor(1);
        var way = Eye.Position - before;
        Assert.True(way.X > 5);
        Assert.Equal(way.X, way.Z, 0.01f);
    }

    [Fact]
    public void A_locked_target_is_kept_in_view_and_one_overhead_or_gone_does_no_harm()
    {
        var ship = Follow(Unit());
        var enemy = Stage.World.Create(At(new Vector3(0, 0, 150)));
        Stage.World.Add(ship.Entity, new TargetData { Target = enemy });
        for (int frame = 0; frame < 120; frame++)
        {
            Stage.World.Add(enemy, At(new Vector3(frame * 0.1f, 0, 150)));
            App.Step();
        }

        // The last of the 120 frames put the enemy at 119 * 0.1 = 11.9. The tolerance lets the
        // view lag by one hundredth of the picture's width.
        Assert.Equal(0.5f, Stage.Main.Camera.WorldToViewport(new Vector3(11.9f, 0, 150)).X, 0.01f);

        float before = Eye.Forward.Y;
        Drag(new Vector2(0, 40));
        App.RunFor(2);
        Assert.True(Eye.Forward.Y > before + 0.005f, "A drag upwards lifts the view, as it does without a lock.");

        // Straight above the arm a target gives no heading, and a destroyed one gives no place.
        // Either could turn the angles into NaN, which the last check would find.
        Stage.World.Add(enemy, At(Stage.Arm.Transform.Position + Vectors.Up * 300));
        App.RunFor(1);
        Stage.World.Destroy(enemy);
        App.RunFor(1);
        Assert.True(Eye.Position.IsFinite() && Eye.Forward.IsFinite());

        static WorldMatrix At(Vector3 place) => new(Matrix4x4.CreateTranslation(place));
    }

    [Fact]
    public void With_a_target_in_the_sight_a_slow_drag_lifts_the_view_as_far_as_a_quick_one_lowers_it()
    {
        var ship = Follow(Unit());
        var enemy = Stage.World.Create(new WorldMatrix(Matrix4x4.CreateTranslation(Vectors.Forward * 150)));
        Stage.World.Add(ship.Entity, new TargetData { Target = enemy });
        App.RunFor(2);
        float before = Stage.Arm.CameraAngleY;
        // The same distance of 40 is dragged over 300 frames here and at Drag's default speed
        // below; both have to count alike, or the angle does not come back to where it was.
        Drag(new Vector2(0, 40), frames: 300);
        // Without a target 100 give 7.67 degrees, so 40 would give about 3.1; with one in the
        // sight they give 2.3.
        Assert.Equal(before + 2.3f, Stage.Arm.CameraAngleY, 0.1f);
        Drag(new Vector2(0, -40));
        Assert.Equal(before, Stage.Arm.CameraAngleY, 0.1f);
    }

    [Theory]
    [InlineData(WeaponStatus.Ready, false, true)]
    [InlineData(WeaponStatus.Blocked, false, false)]
    [InlineData(WeaponStatus.Ready, true, false)]
    public void The_view_follows_a_locked_target_only_while_it_can_be_fired_at_and_the_mouse_lies_still(
        WeaponStatus status, bool isMouseMoved, bool follows)
    {
        var ship = Follow(Unit());
        var enemy = Stage.World.Create();
        // The guns are listed in the ship's buffer and carry the id that she has selected, so
        // their status tells whether the target can be fired at.
        var guns = Stage.World.Create(new SocketGroupId { Id = 1 });
        Stage.World.Add(guns, new WeaponGroupStatusData { Status = status });
        Stage.World.AddBuffer<SocketGroupElementData>(ship.Entity).Add(new() { Entity = guns });
        Stage.World.Add(ship.Entity, new SelectedWeaponGroupData { Id = 1 });
        Stage.World.Add(ship.Entity, new TargetData { Target = enemy });
        // The enemy sails sideways throughout. The first 2 s let the view settle, the button goes
        // down, the mouse moves in one of the cases, and only the time from 2.5 to 3 s is
        // measured.
        Sail(0, 2);
        App.Input[MouseButton.Left].Press();
        Sail(2, 2.1f);
        if (isMouseMoved)
            App.Input.MoveMouse(App.Input.MousePosition + new Vector2(20, 0));
        Sail(2.1f, 2.5f);

        var before = Stage.Arm.CameraForward;
        Sail(2.5f, 3);
        // In half a second the enemy sails 3 sideways at a distance of 150. A view that follows
        // turns by about 0.02 radians, twice the bound that decides.
        Assert.Equal(follows, Vector3.Distance(before, Stage.Arm.CameraForward) > 0.01f);

        void Sail(float from, float to)
        {
            for (float time = from; time < to; time += 1 / 60f)
            {
                Stage.World.Add(enemy, new WorldMatrix(Matrix4x4.CreateTranslation(new Vector3(6 * time, 0, 150))));
                App.Step();
            }
        }
    }

    [Fact]
    public void Flying_over_the_target_leaves_the_horizon_in_the_picture_and_the_player_may_still_look_down()
    {
        var airplane = Follow(Unit(Vectors.Up * 20, type: PawnType.Airplane));
        var enemy = Stage.World.Create();
        Stage.World.Add(airplane.Entity, new TargetData { Target = enemy });
        // At the end the target is 10 ahead of the aircraft and 20 below it, which is about 63
        // degrees down.
        for (float distance = 200; distance > 10; distance -= 0.2f)
        {
            Stage.World.Add(enemy, new WorldMatrix(Matrix4x4.CreateTranslation(Vectors.Forward * distance)));
            App.Step();
        }

        // The lock leads the view down by 20 degrees and no further.
        Assert.Equal(-20, Stage.Arm.CameraAngleY, 0.01f);
        // A point 1000 ahead at the height of the eye serves as the horizon; it has to stay within
        // the upper edge of the picture.
        Assert.InRange(Stage.Main.Camera.WorldToViewport(Eye.Position + Vectors.Forward * 1000).Y, 0.85f, 1);

        // The bound of 20 degrees holds for the lock alone: the player's own drag goes beyond it.
        Drag(new Vector2(0, -250));
        Assert.True(Stage.Arm.CameraAngleY < -25);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-60)] // The part that the player has undone is not undone twice.
    public void The_view_that_followed_an_aircraft_up_comes_back_to_the_ship_once_that_is_gone(float drag)
    {
        var ship = Follow(Unit());
        var enemy = Stage.World.Create();
        Stage.World.Add(ship.Entity, new TargetData { Target = enemy });
        for (float distance = 300; distance > 40; distance -= 0.4f)
        {
            Stage.World.Add(enemy, new WorldMatrix(Matrix4x4.CreateTranslation(new Vector3(0, 25, distance))));
            App.Step();
        }

        float led = Stage.Arm.CameraAngleY;
        Assert.True(led > 10);
        Stage.World.Add(ship.Entity, new TargetData());
        // The view stands still at first and does not return within 0.9 s, which leaves the player
        // time to drag it.
        App.RunFor(0.9);
        Assert.Equal(led, Stage.Arm.CameraAngleY, 0.01f);
        // By the rate of 7.67 degrees for 100, a drag of -60 takes back about 4.6 of the more than
        // 10 degrees. The return may take back only the rest, or the view would end below 0.
        Drag(new Vector2(0, drag));
        App.RunFor(5);
        Assert.Equal(0, Stage.Arm.CameraAngleY, 0.1f);
    }

    [Fact]
    public void The_view_that_followed_an_enemy_close_by_down_to_the_water_rises_to_the_next_one()
    {
        var ship = Follow(Unit());
        Entity near = Stage.World.Create(), far = Stage.World.Create(new WorldMatrix(Matrix4x4.CreateTranslation(Vectors.Forward * 200)));
        Stage.World.Add(ship.Entity, new TargetData { Target = near });
        for (float distance = 200; distance > 10; distance -= 0.2f)
        {
            Stage.World.Add(near, new WorldMatrix(Matrix4x4.CreateTranslation(Vectors.Forward * distance)));
            App.Step();
        }

        // The near enemy has led the view down, so the far one stands above the middle of the
        // picture until it becomes the target.
        Assert.True(HeightOf(far) > 0.6f);
        Stage.World.Add(ship.Entity, new TargetData { Target = far });
        App.RunFor(5);
        Assert.Equal(0.5f, HeightOf(far), 0.05f);

        float HeightOf(Entity enemy) => Stage.Main.Camera.WorldToViewport(Stage.World.PositionOf(enemy)).Y;
    }

    [Fact]
    public void A_pilot_who_looks_up_still_sees_their_own_aircraft()
    {
        var aircraft = Follow(Unit(Vectors.Up * 40, type: PawnType.Airplane));
        // At 7.67 degrees for 100, a drag of 900 asks for about 69 degrees; the aircraft's own
        // MaxElevationAngle ends it.
        Drag(new Vector2(0, 900));
        App.RunFor(2);
        Assert.Equal(aircraft.MaxElevationAngle, Stage.Arm.CameraAngleY, 0.1f);
        Assert.InRange(Stage.Main.Camera.WorldToViewport(aircraft.Position).Y, 0.25f, 0.5f);
    }

    [Fact]
    public void The_binoculars_narrow_the_view_until_the_unit_dies_and_the_camera_drifts_to_rest()
    {
        var ship = Follow(Unit());
        var rested = Heard<InertiaFinishSignal>();
        Stage.Bus.FireSignal(new ZoomChangedSignal(true));
        App.RunFor(2);
        Assert.InRange(Stage.Main.Fov, 7, 25);
        Assert.True(Stage.World.Singleton<CameraInfo>().Zoom);

        float before = Eye.Position.Z;
        // The ship gets her speed before she dies, because the camera's drift goes on from it.
        Stage.World.Add(ship.Entity, new BodyVelocity(Vectors.Forward * 4));
        Stage.World.Add<DeadTag>(ship.Entity);
        Stage.Bus.FireSignal(new DeadSignal(ship.Entity, 0, 0, ship.GameId));
        App.RunFor(1.9);
        // The signal must not come while the camera still drifts, and then exactly once.
        Assert.Empty(rested);
        App.RunFor(4);
        Assert.Single(rested);
        Assert.Equal(2, Eye.Position.Z - before, 0.1f);
        // Death ends the binoculars too: the field of view is the ship's own again.
        Assert.Equal(ship.FOV, Stage.Main.Fov, 0.01f);
    }

    [Fact]
    public void Under_water_the_binoculars_magnify_alike_above_and_below_the_horizon()
    {
        var boat = Follow(Unit(Vectors.Up * -3));
        Stage.World.Add(boat.Entity, new ShipDiveData { Dive = true, IsUnderWater = true });
        Stage.Bus.FireSignal(new ZoomChangedSignal(true));
        App.RunFor(2);
        float level = Stage.Main.Fov;
        foreach (float elevation in new[] { 0, 2, 4, 6 })
        {
            // The elevation is set directly and gets 2 s to settle, so each field of view compared
            // is one at rest.
            Stage.Arm.ApplyCameraData(Vectors.Forward, elevation);
            App.RunFor(2);
            Assert.Equal(level, Stage.Main.Fov, 0.5f);
        }
    }

    [Fact]
    public void Only_a_hit_on_the_controlled_unit_shakes_the_camera_and_never_the_aim()
    {
        var ship = Follow(Unit());
        Stage.Bus.FireSignal(new LocalPlayerControlChangedSignal(ship.GameId, ship.Entity));
        // CameraInfo holds the aim without the shake, while Eye is the camera that shakes. The
        // checks below need both: Eye has to turn away from the aim, and the aim has to stay.
        var aim = Stage.World.Singleton<CameraInfo>().Forward;
        Assert.Equal(0, GainAfterHit(ship.GameId + 1));
        Assert.True(GainAfterHit(ship.GameId) > 0.5f);
        Assert.True(Vectors.Angle(aim, Eye.Forward) > 0.05f);
        Assert.Equal(0, Vectors.Angle(aim, Stage.World.Singleton<CameraInfo>().Forward), 0.01f);
        App.RunFor(2);
        Assert.Equal(0, Stage.Arm.Camera.NoiseGain, 0.001f);
    }

    [Fact]
    public void A_hit_shakes_the_same_share_of_the_picture_however_it_is_zoomed()
    {
        var ship = Follow(Unit());
        Stage.Bus.FireSignal(new LocalPlayerControlChangedSignal(ship.GameId, ship.Entity));
        // The gain divided by the field of view is the share of the picture that the shake covers;
        // this ratio has to stay equal, not the gain.
        float usual = GainAfterHit(ship.GameId) / Stage.Main.Fov;
        TurnWheel(-100);
        // The weapon is changed and changed back, so that the ratio is measured after the wheel's
        // distance has passed through another arm.
        foreach (var weapon in new[] { CrosshairType.Airbomb, CrosshairType.TurretBase })
        {
            Stage.Choose(ship, weapon);
            App.RunFor(2);
        }

        Assert.Equal(usual, GainAfterHit(ship.GameId) / Stage.Main.Fov, 0.001f);
        Stage.Bus.FireSignal(new ZoomChangedSignal(true));
        App.RunFor(2);
        Assert.Equal(usual, GainAfterHit(ship.GameId) / Stage.Main.Fov, 0.001f);
    }

    [Theory, InlineData(0, 1), InlineData(1, -1)]
    public void The_view_from_above_begins_within_range_and_pans_alike_for_both_teams(byte team, float facing)
    {
        var ship = Follow(Unit(heading: 90, team: team));
        Stage.World.Add(ship.Entity, new TargetData { TargetPosition = new Vector3(500, 0, 0) });
        Stage.Choose(ship, CrosshairType.HeavyRocket);
        App.RunFor(1);
        // The target at 500 is beyond the MaxRange of 200 that Choose sets, so the view begins at
        // 190, which is 10 within the range.
        Assert.Equal(0, Vector3.Distance(new Vector3(190, 0, 0), Stage.Arm.GetLookPosition()), 0.01f);

        Drag(new Vector2(100, 0));
        // The same drag moves the point towards positive X for team 0 and negative X for team 1;
        // facing turns the sign, so that one check serves both.
        Assert.True((Stage.Arm.GetLookPosition().X - 190) * facing > 10);

        Stage.Choose(ship, CrosshairType.TurretBase);
        App.RunFor(1.5);
        AssertHeading(90);
    }

    [Theory]
    [InlineData(CrosshairType.Airbomb, CameraMode.Airbomb)]
    [InlineData(CrosshairType.UnguidedTorpedo, CameraMode.UnguidedTorpedo)]
    [InlineData(CrosshairType.StraightLanding, CameraMode.StraightLanding)]
    [InlineData(CrosshairType.Rocket, CameraMode.Default)]
    public void The_weapon_chooses_the_arm_which_keeps_the_view(CrosshairType crosshair, CameraMode mode)
    {
        var ship = Follow(Unit());
        Drag(new Vector2(300, 0));
        Stage.Choose(ship, crosshair);
        App.RunFor(1);
        Assert.Equal(mode, Stage.Arm.Mode);
        // The 46 degrees come from the drag before the choice, so the new arm has to take over the
        // heading of the old one.
        AssertHeading(46);
    }

    [Fact]
    public void The_camera_sinks_below_a_bomber_only_once_it_has_left_the_deck()
    {
        var bomber = Follow(Unit(new Vector3(0, 20, 0), type: PawnType.Airplane));
        float astern = Eye.Position.Y;
        Stage.World.Add(bomber.Entity, new TakeOffData());
        Stage.Choose(bomber, CrosshairType.Airbomb);
        App.RunFor(1.5);
        Assert.Equal(astern, Eye.Position.Y, 0.1f);

        // Disabling the component is the only change between the two checks, so it alone has to
        // tell the camera that the bomber has left the deck.
        Stage.World.Disable<TakeOffData>(bomber.Entity);
        App.RunFor(3);
        Assert.InRange(Eye.Position.Y, 10, astern - 2);
    }

    [Fact]
    public void Following_a_ship_leaves_no_garbage()
    {
        Follow(Unit());
        // One allocation within the 60 frames fails this, so code that runs for the camera in each
        // frame has to do without new objects.
        Assert.Equal(0, Garbage.OfEvery(() => App.Step(60)));
    }

    /// <summary>
    /// The gain rises and fades with time, so values can be compared only if they are read equally
    /// long after the hit, here 0.15 s.
    /// </summary>
    float GainAfterHit(uint target)
    {
        Stage.Get<DamageImpactFeedbackService>().AddHit(target, 0.1f);
        App.RunFor(0.15);
        return Stage.Arm.Camera.NoiseGain;
    }

    void TurnWheel(float notches)
    {
        // The pointer is moved first, because the wheel counts for what lies under it. The 2 s
        // afterwards let the distance settle before it is read.
        App.Input.MoveMouse(new Vector2(900, 500));
        App.Input.TurnWheel(notches);
        App.RunFor(2);
    }
}
