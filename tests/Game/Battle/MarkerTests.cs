/*
 * Checks what the player sees of other units: plates, brackets and damage numbers in the view, and
 * marks and rings on the radar. The tests share one layout of four ships, built anew for each test
 * and given three seconds to settle. They move or hurt ships through the world, or fire signals on
 * the bus, wait, and then read the active widgets from the stage. `Shown` and `OnRadar` do that
 * reading. Only the lesson test works on an object it makes itself.
 */
using Quill.Composition;
using Quill.Signals;
using Vantor.Entities;
using Vantor.Interface;
using Zeph.Detection;
using Zeph.Hud.Alerts;
using Zeph.Hud.Hull;
using Zeph.Hud.Teams;
using Zeph.Markers;
using Zeph.Markers.Radar;
using Zeph.Markers.Status;
using Zeph.Rendering.Cameras;
using Zeph.Signals;

namespace Zeph.Tests.Battle;

/// <summary>The markers over units in the view and on the radar.</summary>
public sealed class MarkerTests : IDisposable
{
    /// <summary>
    /// Positions in the list of placed ships below; index 0 is the player's own ship. Reordering
    /// that list breaks these.
    /// </summary>
    const int Enemy = 1, Friend = 2;

    /// <summary>The player heads east at an enemy; a friend lies 180 m astern and another beyond the radar's reach.</summary>
    readonly TestBattle _Battle = TestBattle.Range(
        new PlacedShip("tarrick", 0, -260, Heading: 90),
        new PlacedShip("velnar", 108, -260, Team: 1),
        new PlacedShip("tarrick", -180, -260, Heading: 30),
        new PlacedShip("tarrick", 0, 240));

    public MarkerTests() => _Battle.Wait(3);

    public void Dispose() => _Battle.Dispose();

    [Fact]
    public void Only_ships_that_are_seen_and_before_the_camera_have_a_plate_and_the_target_has_its_names_and_brackets()
    {
        var plate = Assert.Single(Shown<ShipStatusMarkerWidget>(), IsOnScreen);
        // Texts that begin with a digit are left out, because the test is about names and not
        // changing figures.
        Assert.Equal(["Target 1", "Velnar"], TextsOf(plate).Where(text => !char.IsDigit(text[0])));
        Assert.Single(Shown<FocusMarkerWidget>());

        _Battle.Hurt(Enemy);
        _Battle.Wait(1);
        Assert.DoesNotContain(Shown<ShipStatusMarkerWidget>(), IsOnScreen);
        Assert.Empty(Shown<FocusMarkerWidget>());
    }

    [Fact]
    public void The_radar_has_north_up_far_ships_on_its_rim_a_ghost_where_one_was_lost_and_a_cross_where_one_sank()
    {
        // The expected shares imply a reach of 360 m: -180 / 360 = -0.5 and 108 / 360 = 0.3. The
        // ship 500 m north is held at the rim, 1. The player heads east, yet the friend to the
        // west stays at negative x, so the map does not turn with the ship.
        Assert.Equal([("mark_ally", -0.5f, 0), ("mark_ally", 0, 0), ("mark_ally", 0, 1), ("mark_enemy", 0.3f, 0)], OnRadar());
        // A heading of 30 runs clockwise and shows as a rotation of -30 about Z.
        Assert.Contains(Shown<MiniMapMarkerWidget>(), mark => MathF.Abs(Maths.DeltaAngle(mark.Transform.LocalEuler.Z, -30)) < 3);

        // 324 / 360 = 0.9, which is where the ghost must stay. The ship then moves on to 400
        // unseen, and a mark that still followed it would sit at the rim instead.
        _Battle.World.Get<TransformData>(_Battle.Ship(Enemy)).Position.X = 324;
        _Battle.RunUntil(() => _Battle.World.Has<LocalGhostData>(_Battle.Ship(Enemy)), limitSeconds: 5);
        _Battle.World.Get<TransformData>(_Battle.Ship(Enemy)).Position.X = 400;
        _Battle.Hurt(Friend);
        _Battle.Wait(1);
        Assert.Equal([("close", -0.5f, 0), ("mark_ally", 0, 0), ("mark_ally", 0, 1), ("mark_lost", 0.9f, 0)], OnRadar());
        // The stage lists widgets in drawing order, so skipping two shows that the ghost and the
        // cross lie beneath the living ships.
        Assert.Equal(["mark_ally", "mark_ally"], Shown<MiniMapMarkerWidget>().Skip(2).Select(drawnLast => drawnLast.Look.Icon));

        _Battle.Wait(20);
        Assert.Equal([("mark_ally", 0, 0), ("mark_ally", 0, 1)], OnRadar());
    }

    [Fact]
    public void The_radar_shows_the_view_and_the_detection_range_only_for_a_controlled_unit()
    {
        int before = Rings();
        _Battle.Hurt(0);
        _Battle.Wait(1);
        // Exactly two rings go when the player's ship is lost: the view and the detection range.
        Assert.Equal(before - 2, Rings());

        int Rings() => _Battle.Get<RadarWidget>().Object.FindAll<Ring>(Scope.Descendants, inactiveToo: true).Count(ring => ring.Object.Active);
    }

    [Fact]
    public void Hits_add_up_over_their_ship_until_a_pause_ends_the_series()
    {
        (float, double, int?)[] hits =
            [(0.9f, 1, null), (12.7f, 2, 12), (100, 2, 112), (0, 2, null), (1.8f, 1, 1), (1.8f, 1, 3), (1.8f, 1, 5)];
        // A hit below 1 adds nothing, so 0.9 shows no number and 12.7 shows 12. Later hits add up
        // with their fractions and only the sum is cut: 112.7 shows 112, and three hits of 1.8
        // show 1, 3 and 5. The hit of 0 does not prolong the series, which has ended by the end of
        // its two seconds.
        foreach (var (damage, seconds, shown) in hits)
        {
            _Battle.Get<SignalBus>().FireSignal(new LastTakenDamageSignal(_Battle.OwnPlayer, _Battle.ShipId(Enemy), damage));
            _Battle.Wait(seconds);
            Assert.Equal(shown, Shown<DamageMarkerWidget>().SingleOrDefault()?.Damage);
        }
    }

    [Fact]
    public void The_damage_of_a_fire_stays_where_an_enemy_was_last_seen()
    {
        Burn();
        float first = XOfNumber();
        // With the camera turned west, the enemy moves 40 m south, so the number has to follow a
        // ship outside the view.
        Look(-1);
        Place().Z -= 40;
        Burn();
        Place().X = 324;
        // Burning goes on while the ghost is awaited, so that no pause ends the series and removes
        // the number.
        while (!_Battle.World.Has<LocalGhostData>(_Battle.Ship(Enemy)))
            Burn();
        Look(1);
        float last = XOfNumber();
        // Seen facing east, south lies to the right, hence the larger x.
        Assert.True(last > first + 100);

        // The enemy is now only a ghost, so this move must not shift the number by more than 5
        // pixels.
        Place().Z += 80;
        Burn();
        Assert.Equal(last, XOfNumber(), 5f);

        // Returns a reference into the component, so an assignment to `Place().X` moves the ship
        // itself.
        ref Vector3 Place() => ref _Battle.World.Get<TransformData>(_Battle.Ship(Enemy)).Position;

        void Burn()
        {
            _Battle.Get<SignalBus>().FireSignal(new LastTakenDamageSignal(_Battle.OwnPlayer, _Battle.ShipId(Enemy), 5));
            _Battle.Wait(1);
        }

        void Look(float east)
        {
            _Battle.Get<IActiveCameraArm>().ActiveCameraArm!.ApplyCameraData(new Vector3(east, 0, 0), 0);
            _Battle.Wait(0.3);
        }

        float XOfNumber() => Assert.Single(Shown<DamageMarkerWidget>()).RectTransform.WorldRect.Center.X;
    }

    [Fact]
    public void The_targets_plate_stands_at_its_brackets_and_behind_no_panel()
    {
        var plate = Assert.Single(Shown<ShipStatusMarkerWidget>(), IsOnScreen);
        var brackets = (RectTransform)Assert.Single(Shown<FocusMarkerWidget>()).Object.Children[0].Transform;
        IElement[] panels =
        [
            _Battle.Get<BattleStatsPanelView>().Compass.Frame, _Battle.Get<SpottedWidget>().View.Plate,
            _Battle.Get<HealthBarPanelSettings>().ShipWidget,
        ];
        foreach (var panel in panels)
        {
            // The panel moves to where the plate is.
            var rect = panel.RectTransform;
            var home = rect.AnchoredPosition;
            var parent = (RectTransform)rect.Parent!;
            // Both centres are converted to the parent's space, since the plate and the panel hang
            // under different parents and their difference must suit `AnchoredPosition`.
            rect.AnchoredPosition += parent.ToLocal(plate.Body.WorldRect).Center - parent.ToLocal(rect.WorldRect).Center;
            _Battle.Wait(2);
            Assert.True(plate.Body.Object.ActiveInHierarchy);
            Assert.False(plate.Body.WorldRect.Overlaps(rect.WorldRect));
            // Moving out of the way is not enough: the plate has to stay within 40 of the
            // brackets.
            Assert.True(plate.Body.WorldRect.Grown(40).Overlaps(brackets.WorldRect));
            // Each panel goes home before the next one moves, so that only one is in the way at a
            // time.
            rect.AnchoredPosition = home;
            _Battle.Wait(2);
        }
    }

    [Fact]
    public void A_lesson_can_hide_a_ships_markers()
    {
        var lesson = new EnablableMarkerStatusProvider();
        var bus = _Battle.Get<SignalBus>();
        CompositionRoot.Container.Inject(lesson);
        lesson.Load();
        foreach (bool state in (bool[])[false, true])
        {
            bus.FireSignal(new ShipStatusMarkerEnableSignal(7, state));
            // Ship 8 never gets a signal, which shows that markers are enabled by default and that
            // the signal affects only its own ship.
            Assert.Equal((state, true), (lesson.IsMarkerEnabled(7), lesson.IsMarkerEnabled(8)));
        }
    }

    static IEnumerable<string> TextsOf(Widget widget) => widget.Object.FindAll<Text>(Scope.Descendants).Select(text => text.Literal);

    /// <summary>
    /// Looks at the horizontal centre only; a widget above or below the screen still counts as on
    /// it.
    /// </summary>
    bool IsOnScreen(Widget widget)
    {
        float x = widget.RectTransform.WorldRect.Center.X;
        return x > 0 && x < _Battle.App.ScreenSize.X;
    }

    List<T> Shown<T>() where T : Widget => [.. _Battle.App.Stage.FindAll<T>().Where(widget => widget.Object.ActiveInHierarchy)];

    /// <summary>In shares of the distance to the rim, east and north.</summary>
    List<(string Icon, float X, float Y)> OnRadar() =>
    [
        .. from mark in Shown<MiniMapMarkerWidget>()
           let place = mark.Transform.LocalPosition / (((RectTransform)mark.Transform.Parent!).Size.X / 2)
           orderby mark.Look.Icon, MathF.Round(place.X, 1), place.Y
           select (mark.Look.Icon, MathF.Round(place.X, 1), MathF.Round(place.Y, 1)),
    ];
}
