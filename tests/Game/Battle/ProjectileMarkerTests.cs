/*
 * Checks when missiles, torpedoes and mines get a marker or an alarm, and where on the screen the
 * marker stands. Each test launches or lays a real projectile, then mostly overwrites its position
 * relative to the main camera, steps the app and reads the visible widgets. Positions are set
 * again before each reading, because both the projectile and the camera can move between frames.
 * The tests that expect no warning first wait until the projectile is visible to the player, so
 * that a missing marker means something.
 */
using Quill.Protocol.Configs;
using Quill.Signals;
using Vantor.Bodies;
using Vantor.Controls;
using Vantor.Drawing;
using Vantor.Entities;
using Vantor.Interface;
using Zeph.Core;
using Zeph.Core.Lookup;
using Zeph.Detection;
using Zeph.Hud.Alerts;
using Zeph.Hud.Hull;
using Zeph.Hud.Menus;
using Zeph.Hud.Teams;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Markers.Projectiles;
using Zeph.Markers.Radar;
using Zeph.Projectiles;
using Zeph.Signals;
using Zeph.Tests.Gunnery;
using Zeph.Tests.Projectiles;

namespace Zeph.Tests.Battle;

public sealed class ProjectileMarkerTests
{
    [Fact]
    public void An_enemy_missile_is_marked_on_the_screen_only_while_it_flies_at_the_player()
    {
        var gun = ItemCatalogue.Shipped.All<WeaponItem>().First(weapon => weapon.Definition.ItemPreviewType == ItemSubtype.Turret);
        using var ground = new ProvingGround(gun, ProvingGround.Visibility, framesASecond: 30);
        var rocket = ground.LaunchRocket();
        ground.Battle.RunUntil(() => Markers().Count > 0, limitSeconds: 3);
        var marker = Assert.Single(Markers());
        Assert.Equal(Palette.Enemy, marker.Symbol.Color);

        ground.World.Get<TransformData>(rocket).Position.Y = 120;
        ground.Battle.Wait(0.2);
        // Even with the rocket raised to 120, the mark has to stay inside the screen, short of its
        // edge.
        Assert.InRange(marker.RectTransform.WorldRect.Center.Y / ground.Battle.App.ScreenSize.Y, 0.6f, 0.97f);

        AssertMarkKeepsToTheEdgeAndOffThePanels(ground.Battle, rocket, marker);

        // The rocket flies on, but without a target it is no longer a threat, and one step must be
        // enough to hide its mark.
        ground.World.Get<ProjectileTrajectorySourceTargetData>(rocket).Target = Entity.Null;
        ground.Battle.App.Step();
        Assert.Empty(Markers());

        List<ProjectileStatusMarkerWidget> Markers() =>
            [.. ground.Battle.App.Stage.FindAll<ProjectileStatusMarkerWidget>().Where(widget => widget.Visible)];
    }

    [Fact]
    public void A_mine_is_marked_only_while_the_water_above_it_lies_before_the_camera()
    {
        const float Depth = 5;
        using var battle = TestBattle.TeamBattle(new PlacedShip("sorvennar", 0, -260), new PlacedShip("velnar", 0, 260, Team: 1));
        battle.World.LayMine(battle.OwnPlayer, battle.OwnShip);
        // The mine does not exist as soon as it is ordered, so the test waits before looking it
        // up.
        battle.RunUntil(() => battle.World.Any<NavalMineProjectileTag>(), limitSeconds: 3);
        var mine = battle.World.First<NavalMineProjectileTag>();
        var eye = Camera.Main!.Transform;

        battle.RunUntil(() => IsMarked(metresAhead: 40), limitSeconds: 3);
        // The camera looks down, so the distance is negative, behind the eye. From 30 up at 45
        // degrees it is -(30 + 2.5) = -32.5. There the mine, 5 deep, is still in front of the
        // camera's plane while the surface above it is behind, and the mark must go.
        battle.RunUntil(() => !IsMarked(MetresToPass()), limitSeconds: 3);

        // At this distance ahead of a camera that looks down, only places deeper than half the mine's depth are in front of it.
        float MetresToPass() => eye.Forward.Y / eye.Forward.WithY(0).Length() * (eye.Position.Y + Depth / 2);

        // Places the mine and steps one frame before it answers, so each check by `RunUntil` also
        // advances the game.
        bool IsMarked(float metresAhead)
        {
            var place = eye.Position + metresAhead * eye.Forward.WithY(0).Normalized();
            battle.World.Get<TransformData>(mine).Position = place.WithY(-Depth);
            battle.App.Step();
            return battle.App.Stage.FindAll<NavalMineStatusMarkerWidget>().Any(marker => marker.Visible);
        }
    }

    [Fact]
    public void Mines_that_lie_in_one_place_have_one_mark()
    {
        using var battle = TestBattle.TeamBattle(new PlacedShip("sorvennar", 0, -260), new PlacedShip("velnar", 0, 260, Team: 1));
        for (int laid = 1; laid <= 3; laid++)
        {
            battle.World.LayMine(battle.OwnPlayer, battle.OwnShip);
            // Waiting for each mine to appear before ordering the next ensures that all three
            // exist when the list is taken.
            battle.RunUntil(() => battle.World.Count<NavalMineProjectileTag>() == laid, limitSeconds: 3);
        }

        var mines = battle.World.GetEntities<NavalMineProjectileTag>();
        // Mines 1 m apart share a mark and mines 8 m apart do not, so the three layouts give one,
        // two and three marks.
        Assert.Equal(1, MarksAt(0, 0.5f, 1));
        Assert.Equal(2, MarksAt(0, 0.5f, 8));
        Assert.Equal(3, MarksAt(0, 8, 16));

        // Needs one offset for each mine. The wait comes before the placing, so the marks are read
        // a single step after the mines are lined up 60 m ahead.
        int MarksAt(params float[] metresAside)
        {
            battle.Wait(0.2);
            var eye = Camera.Main!.Transform;
            var ahead = eye.Position + 60 * eye.Forward.WithY(0).Normalized();
            for (int i = 0; i < mines.Count; i++)
                battle.World.Get<TransformData>(mines[i]).Position = (ahead + metresAside[i] * eye.Right).WithY(-1);
            battle.App.Step();
            return battle.App.Stage.FindAll<NavalMineStatusMarkerWidget>().Count(marker => marker.Visible);
        }
    }

    [Theory]
    [InlineData("morvantis", "weapon_missile")]
    [InlineData("morvantis", "weapon_torpedo")]
    [InlineData("drakmoor", "weapon_missile_l")]
    public void What_comes_from_behind_is_marked_at_one_side_of_the_screen(string ship, string kind)
    {
        using var battle = TestBattle.Range(new PlacedShip("velnar", 0, -160), new PlacedShip(ship, 0, -260, Team: 1));
        var gunner = new Gunner(battle.World, battle.Get<SignalBus>(), battle.Get<WeaponConfigs>());
        uint id = gunner.Fire(gunner.WeaponsOf(battle.Ship(1), kind)[0], battle.World.PositionOf(battle.OwnShip), battle.OwnShip);
        battle.RunUntil(() => Marker() is not null, limitSeconds: 10);

        var eye = Camera.Main!.Transform;
        var threat = battle.World.Find<GameEntityId>(id);
        // The right side comes first. At -4 the threat is already 4 m to the other side, yet its
        // mark must stay; the next round starts 40 m out on the left, far enough to bring it over.
        foreach (int side in (int[])[1, -1])
        {
            // Once it is nearly astern, its marker no longer changes sides.
            foreach (float metres in (float[])[40, 4, -4])
            {
                ref var pose = ref battle.World.Get<TransformData>(threat);
                pose.Position = (eye.Position - 40 * eye.Forward + side * metres * eye.Right).WithY(pose.Position.Y);
                battle.Wait(0.1);
                float place = Marker()!.Symbol.RectTransform.WorldRect.Center.X / battle.App.ScreenSize.X;
                // Multiplying by the side folds both cases into one range: 0.9 to 1 of the width
                // on the right, 0 to 0.1 on the left.
                Assert.InRange(side * (place - 0.5f), 0.4f, 0.5f);
            }
        }

        // Searching by the shared base type finds the marker of a missile as well as that of a
        // torpedo.
        BaseProjectileMarkerWidget<ProjectileStatusMarkerData>? Marker() =>
            battle.App.Stage.FindAll<BaseProjectileMarkerWidget<ProjectileStatusMarkerData>>().Find(marker => marker.Visible);
    }

    /// <summary>
    /// In the third case she sails at 5 and would cover the 50 m to the aim point in ten seconds.
    /// In the fourth the aim is where she is now, so she leaves the blast behind. The last case
    /// puts the firing ship on team 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 0, true)]
    [InlineData(45, 0, 0, false)]
    [InlineData(0, 50, 5, true)] // It is aimed at where she will be by then.
    [InlineData(0, 0, 5, false)]
    [InlineData(0, 0, 0, false, 0)]
    public void A_heavy_missile_is_a_threat_only_to_an_enemy_who_will_be_in_its_blast(
        float metresAside, float metresAhead, float speed, bool isThreat, byte team = 1)
    {
        using var battle = TestBattle.Range(
            new PlacedShip("velnar", 0, -160), new PlacedShip("drakmoor", 0, -460, Team: team), new PlacedShip("velnar", 200, -160, Team: 1));
        // The speed is set again every frame, so that the ship's own physics cannot slow or turn
        // her before the impact.
        battle.App.LateFrame += () => battle.World.Get<BodyVelocity>(battle.OwnShip).Linear = new Vector3(0, 0, speed);
        var gunner = new Gunner(battle.World, battle.Get<SignalBus>(), battle.Get<WeaponConfigs>());
        var place = battle.World.PositionOf(battle.OwnShip) + new Vector3(metresAside, 0, metresAhead);
        // Only a place is given and no target entity, so the threat has to be worked out from
        // where the missile will land.
        uint id = gunner.Fire(gunner.WeaponsOf(battle.Ship(1), "weapon_missile_l")[0], place);
        battle.RunUntil(() => battle.World.CheckProjectileLocalVisible(battle.World.Find<GameEntityId>(id)), limitSeconds: 5);
        battle.Wait(0.2);

        Assert.Equal(isThreat, battle.App.Stage.FindAll<ProjectileStatusMarkerWidget>().Exists(marker => marker.Visible));
        Assert.Equal(isThreat ? 1 : 0, battle.Get<AlertsPanelSettings>().HeavyMissile.Count);
        // A heavy missile is counted in its own panel and never among the ordinary missile
        // dangers, even when it is a threat.
        Assert.Equal(0, battle.World.Get<ProjectileDangerAlertData>(battle.OwnShip).MissileDangers);
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(40, 0)]
    public void A_torpedo_that_runs_straight_alarms_only_a_ship_in_its_way(float metresAside, int alarms)
    {
        using var battle = TestBattle.Range(new PlacedShip("velnar", 0, -160), new PlacedShip("morvantis", 0, -260, Team: 1));
        var calls = battle.Collect<DetectTorpedoProjectileSignal>();
        var gunner = new Gunner(battle.World, battle.Get<SignalBus>(), battle.Get<WeaponConfigs>());
        // The torpedo is aimed either straight at the ship or at a point 40 m beside her, which it
        // passes without an alarm.
        var place = battle.World.PositionOf(battle.OwnShip) + new Vector3(metresAside, 0, 0);
        uint id = gunner.Fire(gunner.WeaponsOf(battle.Ship(1), "weapon_utorpedo")[0], place);
        battle.RunUntil(() => battle.World.CheckProjectileLocalVisible(battle.World.Find<GameEntityId>(id)), limitSeconds: 10);
        battle.Wait(1);

        Assert.Equal(alarms, battle.App.Stage.FindAll<TorpedoStatusMarkerWidget>().Count(marker => marker.Visible));
        // The signal is counted as well as the marker, so an alarm repeated for one torpedo would
        // fail.
        Assert.Equal(alarms, calls.Count);
    }

    [Fact]
    public void While_a_heavy_missile_is_aimed_from_above_the_radars_cone_points_at_its_mark()
    {
        using var battle = TestBattle.Range(new PlacedShip("drakmoor", 0, -260, Heading: 90), new PlacedShip("velnar", 0, 260, Team: 1));
        battle.Tap(Key.Digit2, thenWait: 1);
        // A sweep below 360 tells the cone from the radar's full circles.
        var cone = Assert.Single(battle.Get<RadarWidget>().Object.FindAll<Ring>(Scope.Descendants), ring => ring.Sweep < 360);
        // The start plus half the sweep is the cone's middle, which must point along the ship's
        // heading of 90, give or take 2 degrees.
        Assert.Equal(90, cone.From + cone.Sweep / 2, 2f);
    }

    /// <summary>
    /// Leads the rocket once around the edge of the view and follows its mark frame by frame: it
    /// may not jump, nor stay over a panel. Then it zooms in and checks a rocket outside the
    /// narrowed view.
    /// </summary>
    static void AssertMarkKeepsToTheEdgeAndOffThePanels(TestBattle battle, Entity rocket, ProjectileStatusMarkerWidget marker)
    {
        var camera = Camera.Main!;
        var eye = camera.Transform;
        IElement[] panels =
        [
            battle.Get<SupportPanelSettings>().OpenMenuButton, battle.Get<RadarWidget>(), battle.Get<BattleStatsPanelView>().Compass.Frame,
            battle.Get<HealthBarPanelSettings>().ShipWidget,
        ];
        const int FramesASide = 150, MaxFramesInGlide = 4;
        const float MaxStep = 180;
        // The lap alone takes 600 frames, so the rocket is given a life long enough not to expire
        // on the way.
        battle.World.Get<LifeTimeData>(rocket).LifeTime = 60;
        Vector2? last = null;
        float furthest = 0;
        int covered = 0;

        // Clockwise around the view's edge, from the middle of the upper one.
        for (int frame = FramesASide / 2; frame < 4.5f * FramesASide; frame++)
        {
            // Runs from -1 to just under 1 along each side; frame 75 gives 0, the middle.
            float along = 2f * (frame % FramesASide) / FramesASide - 1;
            var (x, y) = (frame / FramesASide % 4) switch { 0 => (along, 1), 1 => (1, -along), 2 => (-along, -1), _ => (-1f, along) };

            // Near enough to be above the sea even at the lower edge.
            var place = 15 * new Vector3(x * camera.HalfView * camera.Aspect, y * camera.HalfView, 1);
            battle.World.Get<TransformData>(rocket).Position = eye.TransformPoint(place);
            battle.App.Step();
            var shown = marker.Symbol.RectTransform.WorldRect;
            // Counts frames in a row, not in total. The mark may touch a panel for up to four
            // frames while it glides across or away.
            covered = panels.Any(panel => panel.RectTransform.WorldRect.Overlaps(shown)) ? covered + 1 : 0;
            Assert.InRange(covered, 0, MaxFramesInGlide);
            // On the first frame there is no earlier position, so the distance is taken as 0.
            Assert.InRange(Vector2.Distance(last ?? shown.Center, shown.Center), 0, MaxStep);
            last = shown.Center;
            furthest = MathF.Max(furthest, shown.Center.X / battle.App.ScreenSize.X);
        }

        // Staying clear of the panels must not keep the mark from reaching the right edge at some
        // point of the lap.
        Assert.InRange(furthest, 0.95f, 0.99f);

        // Through the telescope even what lies almost straight ahead can be out of view.
        battle.Get<SignalBus>().FireSignal(new ZoomChangedSignal(ZoomEnabled: true));
        // The point is 19 to the left at 80 ahead, about 13 degrees off the axis. It is set anew
        // for 30 frames, so the mark has time to glide to the left quarter of the screen.
        for (int frame = 0; frame < 30; frame++)
        {
            battle.World.Get<TransformData>(rocket).Position = eye.TransformPoint(new Vector3(-19, 0, 80));
            battle.App.Step();
        }

        Assert.InRange(marker.Symbol.RectTransform.WorldRect.Center.X / battle.App.ScreenSize.X, 0, 0.25f);
    }
}
