/*
 * Runs two ships on an AbilityStage, the player's own near the origin and an enemy 100 away along
 * X, and checks what is drawn and heard of fires, leaks, fading ships and smoke. A test changes
 * the world, by moving a ship, giving it effects or using an ability, lets the app run for a while
 * and then looks at the views on the app's stage. The last test needs no ships: it drives a
 * ShapePositionsController by hand, frame by frame.
 */
using Quill.Rendering.Effects;
using Quill.Signals;
using Vantor.Drawing;
using Vantor.Entities;
using Vantor.Interface;
using VantorDI;
using Zeph.Abilities;
using Zeph.Abilities.Kinds;
using Zeph.Detection;
using Zeph.Models;
using Zeph.Physics;
using Zeph.Presentation.SmokeScreens;
using Zeph.Presentation.StatusEffects;
using Zeph.Presentation.Visibility;
using Zeph.Signals;
using Zeph.Tests.Lifecycle;
using Zeph.Tutorials;

namespace Zeph.Tests.Presentation;

public sealed class AbilityViewTests : IDisposable
{
    /// <summary>
    /// Initialisers run from top to bottom, so the app is already current when the stage is built.
    /// </summary>
    readonly App _App = new();
    readonly AbilityStage _Stage = new();
    readonly Entity _Own, _Enemy;

    public AbilityViewTests()
    {
        OceanAuthoring.Build([]);
        uint own = _Stage.Own("brontavel", new Vector3(0, 0, 1), heading: 0);
        uint enemy = _Stage.Other("tarrick", new Vector3(100, 0, 0), heading: 0, PlayedRoom.EnemyTeam);
        _App.RunFor(1.5f);
        _Own = _Stage.Range.Find(own);
        _Enemy = _Stage.Range.Find(enemy);
    }

    World World => _Stage.World;

    public void Dispose()
    {
        _Stage.Dispose();
        _App.Dispose();
    }

    [Fact]
    public void A_fire_and_a_leak_show_in_their_sectors_but_only_while_their_ship_is_seen()
    {
        _Stage.Afflict(_Enemy, "Fire_1", "Sink_99", "Mark_5");
        _App.RunFor(0.2f);
        var deck = _Stage.Range.ViewOf(_Enemy).Find<DeckSurfaceView>(Scope.Descendants)!;
        int sectors = World.Get<PawnSectorCountData>(_Enemy).Count;
        // The middle of an end sector, measured from the middle of the deck: a deck of 100 in 4
        // sectors has it at 50 * (1 - 1/4) = 37.5. The enemy lies at Z 0 with heading 0, so world
        // Z can be compared with it directly. Fire_1 belongs at one end, Sink_99 at the other.
        float toEndSector = deck.Length / 2 * (1 - 1f / sectors);
        Assert.Equal(toEndSector, Assert.Single(Playing("VFX_Fire")).Transform.Position.Z, tolerance: 0.1);
        Assert.Equal(-toEndSector, Assert.Single(Playing("Pumps")).Transform.Position.Z, tolerance: 0.1);
        Assert.True(IsHeard("fire_loop") && IsHeard("flood_loop"));

        Place(_Enemy, x: 600);
        _App.RunFor(6);
        Assert.Empty(Playing("VFX_Fire").Concat(Playing("Pumps")));
        Assert.False(IsHeard("fire_loop") || IsHeard("flood_loop"));

        Place(_Enemy, x: 100);
        // Replaces the whole set of effects, so the leak has ended by the time the ship is seen
        // again.
        _Stage.Afflict(_Enemy, "Fire_1");
        _App.RunFor(1);
        Assert.Single(Playing("VFX_Fire"));
        Assert.Empty(Playing("Pumps"));
    }

    [Fact]
    public void A_ship_that_is_lost_fades_out_with_its_turrets_and_fades_in_when_a_lesson_gives_it_away()
    {
        // Turrets are entities with views of their own, so their models are gathered beside those
        // of the hull.
        Entity[] parts = [_Enemy, .. _Stage.Range.TurretsOf(_Enemy)];
        var models = parts.SelectMany(part => _Stage.Range.ViewOf(part).FindAll<ModelView>(Scope.Descendants)).ToList();
        Place(_Enemy, x: 450);
        RunUntil(() => !World.CheckLocalVisible(_Enemy));
        // Counted from the frame in which the ship is lost: about half faded after 0.25 s,
        // switched off after 0.55 s.
        _App.RunFor(0.25f);
        Assert.All(models, model => Assert.InRange(model.Opacity, 0.4f, 0.6f));
        _App.RunFor(0.3f);
        Assert.DoesNotContain(models, model => model.Object.ActiveInHierarchy);

        var lesson = new ChangeVisionService();
        ContainerHolder.Container.Inject(lesson);
        // The service is loaded before the signals are fired. The enemy still lies at 450, within
        // the 500 they carry.
        lesson.Load();
        var bus = _Stage.Range.Get<SignalBus>();
        bus.FireSignal(new ChangeVisionSignal(Entity.Null, 500, 500));
        bus.FireSignal(new ChangeVisionSignal(_Enemy, 500, 500));
        RunUntil(() => World.CheckLocalVisible(_Enemy));
        // Checked in the first frame of being seen again, when the fade has hardly begun; a model
        // that popped up at full opacity would fail here.
        Assert.All(models, model => Assert.InRange(model.Opacity, 0, 0.1f));
        _App.RunFor(0.6f);
        Assert.All(models, model => Assert.True(model.Opacity == 1 && model.Object.ActiveInHierarchy));
    }

    [Fact]
    public void A_screen_is_drawn_outlines_what_it_hides_and_is_gone_in_the_end()
    {
        var outline = _Stage.Range.ViewOf(_Enemy).Get<OutlineVisibilityView>()!;
        Assert.False(outline.IsShown);
        // Halfway to the enemy, so that the smoke, which appears where the ship is, lies between
        // the two.
        Place(_Own, x: 50);
        _App.RunFor(0.1f);
        _Stage.Use<SmokeAbility>(_Own);
        _App.RunFor(1);

        var shape = Assert.Single(_App.Stage.FindAll<SmokeShapeView>()).Object.Get<MeshRenderer>()!;
        Assert.True(shape.Enabled);
        Assert.Equal(50, shape.Transform.Position.X, tolerance: 0.5);
        Assert.Equal((true, Palette.Enemy), (outline.IsShown, outline.Color));

        // The enemy is still seen 1 s after the use, then outlined; after 6 s she is lost and the
        // outline goes with her. After 40 s the smoke is gone and she is back.
        _App.RunFor(5);
        Assert.False(World.CheckLocalVisible(_Enemy) || outline.IsShown);
        _App.RunFor(34);
        Assert.Empty(_App.Stage.FindAll<SmokeShapeView>());
        Assert.True(World.CheckLocalVisible(_Enemy));
    }

    [Fact]
    public void A_point_of_smoke_swells_slides_into_its_neighbour_or_shrinks_and_no_long_frame_overshoots()
    {
        var shape = new ShapePositionsController(damping: 5);
        var first = World.Create();
        var second = World.Create();
        var ship = World.Create();
        List<Vector4> points = [];
        Frame(0.1f, first, second, ship);
        Assert.Equal([0, 0, 0], points.Select(point => point.W));
        Frame(0.1f, first, second);
        Assert.Equal([new(0, 0, 0, 0.25f), new(10, 0, 0, 0.25f)], points);

        // One update without the first point moves it by 5 * 0.1 = half of the way from 0 to 10,
        // hence the 5. The long frame would make that share 25, yet the point stops at 10 and only
        // one is left there. With nothing reported, that one shrinks away as well.
        Frame(0.1f, second);
        Frame(5, second);
        Assert.Equal(5, points[0].X);
        Frame(5);
        Assert.Equal(10, Assert.Single(points).X);
        Frame(5);
        Assert.Empty(points);

        // Points are read before the update, so each check sees what the time of the frame before
        // has done. That is why the first frame shows only zeros in W.
        void Frame(float seconds, params Entity[] reported)
        {
            foreach (var entity in reported)
                shape.TryAddPosition(entity, Vector3.UnitX * (entity == first ? 0 : 10), radius: 0, forceUpdate: entity == ship);
            shape.GetPositions(points);
            shape.Update(seconds);
        }
    }

    /// <summary>
    /// Get returns a reference, so this writes into the component itself.
    /// </summary>
    void Place(Entity ship, float x) => World.Get<TransformData>(ship).Position.X = x;

    /// <summary>
    /// Gives up after 600 frames without failing; the assertions after the call have to notice
    /// that.
    /// </summary>
    void RunUntil(Func<bool> condition)
    {
        for (int frame = 0; frame < 600 && !condition(); frame++)
            _App.Step();
    }

    List<VisualEffect> Playing(string name) =>
        [.. _App.Stage.FindAll<VisualEffect>().Where(effect => effect.Playing && effect.Object.Name == name)];

    bool IsHeard(string name) => _App.Sound.Playing.Any(sound => sound.IsPlaying && sound.Info.Name == name);
}
