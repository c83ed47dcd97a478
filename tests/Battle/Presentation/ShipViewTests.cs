/*
 * Sails, dives, hits, rams and destroys ships, and checks that their models, effects and sounds
 * follow the state of their entities. Launch spawns a ship and lets a few frames run, the range
 * steers, aims, shoots or hits, and the App moves time on. Playing and Heard then list what runs
 * at that moment, while Starting collects what begins over a span of time. Two tests on HullWounds
 * need no ship and work on the wounds directly. Many checks depend on how long the App ran before
 * them, so a changed duration in an effect or a sound can move them.
 */
using Quill.EcsView;
using Quill.Rendering.Effects;
using Quill.Signals;
using Vantor.Bodies;
using Vantor.Drawing;
using Vantor.Drawing.Effects;
using Vantor.Drawing.Outdoors;
using Vantor.Entities;
using Vantor.Sound;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Items;
using Zeph.Items.Records;
using Zeph.Lifecycle;
using Zeph.Models;
using Zeph.Models.Shapes;
using Zeph.Physics;
using Zeph.Presentation;
using Zeph.Presentation.Ships;
using Zeph.Projectiles;
using Zeph.Signals;

namespace Zeph.Tests.Presentation;

public sealed class ShipViewTests : IDisposable
{
    readonly App _App = new();
    readonly ViewRange _Range = new();

    /// <summary>
    /// The ocean has to be there before the first ship is launched, so it is built ahead of each
    /// test body.
    /// </summary>
    public ShipViewTests() => OceanAuthoring.Build([]);

    World World => _Range.World;

    public void Dispose()
    {
        _Range.Dispose();
        _App.Dispose();
    }

    [Fact]
    public void Every_template_that_names_a_view_has_one()
    {
        var views = _Range.Get<ECSViewService>();
        foreach (var template in Templates.In(PrefabPaths.Root))
        {
            // An id of 0 means that the template names no view, and it is passed over.
            int id = ViewIdOf(World.Prototypes.Get(template.Path));
            if (id == 0)
                continue;
            Assert.True(views.TryGetEntityViewConfig(id, out var config), template.Path);
            // The config alone is not enough: its prefab must also give an EntityView. That is
            // destroyed at once, so the views do not pile up over the loop.
            config.Prefab.Instantiate<EntityView>().Object.DestroyNow();
        }

        int ViewIdOf(Entity prototype)
        {
            // A ManualView takes precedence over a View when a prototype holds both.
            if (World.TryGet(prototype, out ManualView held))
                return held.ViewId;
            return World.TryGet(prototype, out View view) ? view.ViewId : 0;
        }
    }

    [Fact]
    public void Every_ship_shows_itself_with_its_weapons()
    {
        foreach (var item in ItemCatalogue.Shipped.All<ShipItem>())
        {
            var ship = Launch(item.Id);
            Assert.NotNull(_Range.ViewOf(ship).Find<ShipModel>(Scope.Descendants));
            Assert.All(_Range.TurretsOf(ship), turret => Assert.NotNull(_Range.ViewOf(turret).Find<WeaponModel>(Scope.Descendants)));
            World.Destroy(ship);
        }
    }

    [Fact]
    public void Every_unit_shows_its_model()
    {
        // Units without a body have no model to show and are left out.
        foreach (var item in ItemCatalogue.Shipped.All<UnitItem>().Where(unit => unit.Body is not null))
        {
            var unit = World.Instantiate(World.Prototypes.Get(PrefabPaths.Ships + item.MainItemId), Vector3.Zero, Quaternion.Identity);
            World.Add<LocalVisibleTag>(unit);
            _App.RunFor(0.1f);
            Assert.NotNull(_Range.ViewOf(unit).Find<ModelView>(Scope.Descendants));
            Assert.Single(Heard("engine_"));
            World.Destroy(unit);
            // The engine sound may run on for a moment after its unit is gone, but for no longer
            // than 0.6 seconds. The silence also lets the next unit's sound be counted alone.
            _App.RunFor(0.6f);
            Assert.Empty(Heard("engine_"));
        }
    }

    [Fact]
    public void A_guns_model_points_where_its_entity_does_and_flashes_there()
    {
        // Heading, helm, yaw and elevation all differ from zero, so a turn that is missing between
        // the entity and its model shows up as a distance or an angle.
        var ship = Launch("tarrick", heading: 40);
        var gun = _Range.TurretsOf(ship)[0];
        _Range.Steer(ship, 1, helm: 1);
        _Range.Aim(gun, yaw: 70, elevation: 25);
        _App.RunFor(5);

        var muzzle = World.Get<WorldMatrix>(World.Buffer<Weapons.ShootPivotElement>(gun)[0].Entity);
        var shown = _Range.ViewOf(gun).Find<WeaponModel>(Scope.Descendants)!.Muzzles[0];
        Assert.InRange(Vector3.Distance(muzzle.Position, shown.Position), 0, 0.01f);
        Assert.InRange(Vectors.Angle(muzzle.Rotation.Forward(), shown.Forward), 0, 0.5f);

        _Range.Shoot(gun);
        _App.Step();
        // The ship has moved on during the step, so the muzzle is read again before the flash is
        // compared with it.
        muzzle = World.Get<WorldMatrix>(World.Buffer<Weapons.ShootPivotElement>(gun)[0].Entity);
        Assert.InRange(Vector3.Distance(Assert.Single(Playing("MuzzleFire")).Transform.Position, muzzle.Position), 0, 0.01f);
        Assert.Single(Heard("gun_main_near"));
        Assert.Single(Heard("gun_main_far"));
        Assert.True(_Range.Get<WeaponHitEffectInfoService>().TryGetHitEffectData(World.Get<GameEntityId>(gun).Id, out var hits));
        Assert.NotNull(hits.WaterHitEffect);
    }

    /// <summary>
    /// Steel is heard at 150, but at 300 just the far burst is left. A shell that glanced off makes
    /// no sound at 300, and neither does one that falls into the ocean.
    /// </summary>
    [Theory]
    [InlineData(PhysicsCategoryConfig.Ship, 150, "hit_steel")]
    [InlineData(PhysicsCategoryConfig.Ship, 300, "explosion_far")]
    [InlineData(PhysicsCategoryConfig.Ship, 300, null, true)]
    [InlineData(PhysicsCategoryConfig.Ground, 150, "explosion_near")]
    [InlineData(PhysicsCategoryConfig.Ground, 300, "explosion_far")]
    [InlineData(PhysicsCategoryConfig.Ocean, 300, null)]
    public void Of_distant_hits_only_the_burst_is_heard(uint category, float distance, string? sound, bool hasGlanced = false)
    {
        // The listener stands at the origin, so the hit's x is its distance.
        _App.Sound.Listener = new SceneObject("Ears").Transform;
        World.Create(new CameraInfo());
        var gun = _Range.TurretsOf(Launch("tarrick"))[0];
        _App.Step();
        var hit = World.Create(new HitData { HitPhysicsCategory = category, HitPosition = new Vector3(distance, 0, 0) });
        // The projectile's id is the gun's id plus one; through it the hit finds its cue.
        World.Add(hit, new HitGameIdsData { ProjectileId = World.Get<GameEntityId>(gun).Id + 1 });
        if (hasGlanced)
            World.Add(hit, new RicochetTag());
        // The ship's own sounds already play, so they are noted first and taken out of the result.
        var before = Heard("");
        _App.Step();
        // The last two characters of a sound's name are cut off, so it does not matter which
        // variant was picked.
        Assert.Equal(sound is null ? [] : [sound], Heard("").Except(before).Select(heard => heard.Info.Name[..^2]));
    }

    [Fact]
    public void The_engine_follows_the_throttle_and_astern_turns_slower()
    {
        var ship = Launch("tarrick");
        var engine = Assert.Single(Heard("engine_"));
        var model = _Range.ViewOf(ship).Find<ModelView>(Scope.Descendants)!;
        // The sound object changes as the ship speeds up, so its idle pitch and volume are copied
        // out first.
        var (idlePitch, idleVolume) = (engine.Pitch, engine.Volume);
        _Range.Steer(ship, 1);
        _App.RunFor(8);
        Assert.True(engine.Pitch > 1.5f * idlePitch && engine.Volume > 1.5f * idleVolume);

        _Range.Steer(ship, -1);
        _App.RunFor(12);
        // Astern the model turns at 0.45 of the engine's throttle. The sign is kept, which the
        // next check needs.
        Assert.Equal(0.45f * World.Get<ShipTrailViewData>(ship).EngineThrottle, model.Throttle, 0.01f);
        Assert.True(model.Throttle < 0);
    }

    /// <summary>
    /// The three numbers bound the drops a second: from 0 to the first at rest, and between the
    /// other two astern. The alcyrane's zeros mean no spray at all in either case.
    /// </summary>
    [Theory]
    [InlineData("skimmard", "SkirtSpray", 5, 20, 200)]
    [InlineData("alcyrane", "WingSpray", 0, 0, 0)]
    public void Spray_grows_with_the_speed_but_a_wing_ship_astern_lies_too_low_for_it(
        string name, string effect, float mostAtRest, float leastAstern, float mostAstern)
    {
        var ship = Launch(name);
        _App.RunFor(1);
        var curtain = Assert.Single(Playing(effect)).Object.Find<ParticleSystem>(Scope.Descendants)!;
        Assert.InRange(curtain.Rate, 0, mostAtRest);

        _Range.Steer(ship, -1);
        _App.RunFor(12);
        Assert.InRange(curtain.Rate, leastAstern, mostAstern);

        _Range.Steer(ship, 1);
        _App.RunFor(5);
        // Five seconds ahead, after going astern, is still slow. After 15 more the rate must have
        // more than doubled and lie between 150 and 400 for both ships.
        float slow = curtain.Rate;
        _App.RunFor(15);
        Assert.True(slow < curtain.Rate / 2, $"{slow} drops a second, then {curtain.Rate}");
        Assert.InRange(curtain.Rate, 150, 400);
    }

    [Fact]
    public void An_engine_that_was_silenced_is_heard_again()
    {
        var ship = Launch("tarrick");
        // Nothing restarts the sound from here: the ship has to begin it again by herself within
        // the second.
        _App.Sound.StopAll();
        _App.RunFor(1);
        var engine = Assert.Single(Heard("engine_"));
        // The sound must follow something on this ship's view, so one that plays elsewhere does
        // not count.
        Assert.True(engine.Following!.Object.Find<EntityView>(Scope.Ancestors) == _Range.ViewOf(ship).Get<EntityView>());
    }

    [Fact]
    public void No_effect_outlives_its_world()
    {
        var effects = _Range.Get<VisualEffectService>();
        // ToList takes one effect of each template before the first is played, and the stage then
        // holds them all at once.
        var played = Templates.In(VisualEffectService.Folder).Select(template => effects.GetEffect(template.Name)).ToList();
        played.ForEach(effect => effect.Play());
        _App.Step();
        Assert.Contains(_App.Stage.FindAll<ParticleSystem>(), system => system.IsEmitting);

        _Range.Get<SignalBus>().FireSignal(new WorldDisposeSignal());
        // No frame has run since the signal, so the particles must be gone at once and may not
        // fade out.
        Assert.DoesNotContain(_App.Stage.FindAll<ParticleSystem>(), system => system.HasLife);
        _App.RunFor(20);
        Assert.Empty(Playing().Select(effect => effect.Object.Name));
    }

    [Fact]
    public void A_ship_that_is_not_seen_gives_nothing_away()
    {
        var ship = Launch("tarrick");
        // Names that occur more than once are kept in this list, so the later comparison also
        // finds an effect that came back too often or too seldom.
        var shown = Playing().Select(effect => effect.Object.Name).Order().ToList();
        Assert.Equal(["EngineSmoke", "ScrewWash", "ShipTrail"], shown.Distinct());

        World.Remove<LocalVisibleTag>(ship);
        _App.RunFor(3);
        Assert.Empty(Playing());
        Assert.Empty(Heard("engine_"));
        Assert.DoesNotContain(_App.Stage.FindAll<ModelView>(), model => model.Object.ActiveInHierarchy);
        Assert.False(_Range.ViewOf(ship).Find<Wake>(Scope.Descendants)!.Enabled);
        // RunUntil gives false when the time runs out, so this watches for three seconds that no
        // renderer below the view is switched on.
        bool isDrawn = _App.RunUntil(() => _Range.ViewOf(ship).FindAll<MeshRenderer>(Scope.Descendants).Exists(part => part.Enabled), 3);
        Assert.False(isDrawn, "Something on the ship is still drawn: what belongs to her looks goes below her model.");

        World.Add<LocalVisibleTag>(ship);
        _App.RunFor(0.1f);
        Assert.Equal(shown, Playing().Select(effect => effect.Object.Name).Order());
        Assert.Single(Heard("engine_"));

        // A ship that is destroyed while hidden must not betray her place by her fires.
        World.Remove<LocalVisibleTag>(ship);
        _Range.Hit(ship, share: 1, Vector3.Zero);
        Assert.DoesNotContain("VFX_Fire", Starting(10));
    }

    [Fact]
    public void A_submarine_shows_each_dive_and_rise_once()
    {
        var submarine = Launch("undrelle");
        var wake = _Range.ViewOf(submarine).Find<Wake>(Scope.Descendants)!;
        // The second round shows that diving and rising leave the view ready to do both again.
        for (int round = 0; round < 2; round++)
        {
            World.Get<ShipDiveData>(submarine).Dive = true;
            // The whole list is compared, so an effect that starts twice fails too. Capitals sort
            // before small letters, which puts the sounds last.
            Assert.Equal(["HullBubbles", "SubmarineDive", "SubmarineVent", "submarine_dive"], Starting(15));
            Assert.Empty(Playing("ShipTrail"));
            Assert.InRange(wake.Strength, 0, 0.05f);

            World.Get<ShipDiveData>(submarine).Dive = false;
            Assert.Equal(["ShipTrail", "SubmarineRise", "submarine_surface"], Starting(15));
            Assert.InRange(wake.Strength, 0.95f, 1);
        }
    }

    [Fact]
    public void A_killed_ship_explodes_burns_and_drowns_until_its_air_is_out()
    {
        var ship = Launch("tarrick");
        var gun = _Range.ViewOf(_Range.TurretsOf(ship)[0]).Find<ModelView>(Scope.Descendants)!;
        _Range.Hit(ship, share: 1, new Vector3(1, 0.5f, 5));
        var started = Starting(10);
        Assert.Single(started, "ShipDestroy");
        // Four fires burn, but they share one loop, so the noise does not grow with their number.
        Assert.Equal(4, started.Count(name => name == "VFX_Fire"));
        Assert.Single(Heard("fire_loop"));
        Assert.Empty(Heard("engine_"));
        Assert.InRange(gun.Scorch, 0.5f, 1);
        Assert.False(_Range.ViewOf(ship).Find<ModelView>(Scope.Descendants)!.IsPowered);

        // Other effects may start in this time as well, so only these two are asked for. By its
        // end the fires and the bubbles have stopped, while the entity still exists.
        Assert.Superset(new HashSet<string> { "Steam", "Bubbles" }, Starting(90).ToHashSet());
        Assert.Empty(Playing("VFX_Fire"));
        Assert.Empty(Heard("fire_loop"));
        Assert.Empty(Playing("Bubbles"));

        World.Destroy(ship);
        _App.RunFor(5);
        Assert.Empty(Playing());
    }

    [Fact]
    public void A_ship_shows_where_she_was_hit_until_she_is_repaired()
    {
        var ship = LaunchAndHitPortSide();
        float burnt = SootAt(6);
        // The hits fell at z 4 and -4, so the soot at 4 is at least as dark as at 6, and at 11
        // little is left of it.
        Assert.InRange(burnt, 0.5f, SootAt(4));
        Assert.InRange(SootAt(11), 0, 0.3f);
        float blackestGun = SootOnGuns();
        Assert.InRange(blackestGun, 0.1f, 0.75f);
        Assert.Single(Playing("HullFire"));
        Assert.Single(Playing("HullSmoke"));

        Repair(ship);
        // Repair lightens the soot by at least a tenth but does not wipe it off: 0.1 or more
        // stays.
        Assert.InRange(SootAt(6), 0.1f, 0.9f * burnt);
        Assert.InRange(SootOnGuns(), 0, 0.9f * blackestGun);
        Assert.Empty(Playing("HullFire").Concat(Playing("HullSmoke")));

        World.Destroy(ship);
        // The local functions read the variable ship, so from here on they look at the new one.
        // She must not take over soot from a view that was used before.
        ship = Launch("halvgard");
        Assert.Equal(0, SootAt(4));
        Assert.Equal(0, SootOnGuns());

        // The point is given in the ship's own space, on the port side where x is negative, and is
        // turned into a world point because SootAt asks for one.
        float SootAt(float z) => _Range.ViewOf(ship).Require<WoundsView>()
            .SootAt(_Range.ViewOf(ship).Transform.TransformPoint(new Vector3(-1.4f, 0.5f, z)));

        // The blackest gun counts, since the hits do not reach all of them alike.
        float SootOnGuns() => _Range.TurretsOf(ship).Max(gun => _Range.ViewOf(gun).Find<ModelView>(Scope.Descendants)!.Scorch);
    }

    [Fact]
    public void A_ship_lists_with_her_guns_to_the_side_that_was_hit_until_she_is_repaired()
    {
        var ship = LaunchAndHitPortSide();
        var view = _Range.ViewOf(ship).Transform;
        var model = _Range.ViewOf(ship).Find<ShipModel>(Scope.Descendants)!.Transform;
        Assert.InRange(Vectors.Angle(model.Up, view.Up), 1, 6);
        // Her right is starboard, so a negative product means that she leans to port, where both
        // hits fell.
        Assert.True(Vector3.Dot(model.Up, view.Right) < 0);
        foreach (var gun in _Range.TurretsOf(ship))
        {
            // The gun's entity stays upright with the ship while its view leans with the model.
            // Its place in the view's space must therefore equal the shown gun's place in the
            // model's space.
            var place = view.InverseTransformPoint(World.Get<WorldMatrix>(gun).Position);
            Assert.InRange(Vector3.Distance(place, model.InverseTransformPoint(_Range.ViewOf(gun).Transform.Position)), 0, 0.02f);
        }

        Repair(ship);
        Assert.InRange(Vectors.Angle(model.Up, view.Up), 0, 0.1f);
    }

    [Fact]
    public void A_hole_stays_where_it_is_when_a_heavier_shell_strikes_beside_it()
    {
        var wounds = new HullWounds(new ShipLayout(ShipRoster.Require("halvgard").Model));
        // Harm is what one hit adds. The loss given to Follow is the total so far: 0.05 after the
        // first hit and 0.05 + 0.2 = 0.25 after the second.
        wounds.Add(new Vector3(1.2f, 0.6f, 3), harm: 0.05f);
        wounds.Follow(lost: 0.05f, seconds: 1);
        var first = wounds.Burnt[0];
        wounds.Add(new Vector3(1.2f, 0.6f, 4), harm: 0.2f);
        wounds.Follow(lost: 0.25f, seconds: 1);

        // The two hits are one unit apart and become one wound. It keeps the place of the first,
        // though the second did four times the harm, and just its W grows.
        Assert.Equal(1, wounds.Burnt.Length);
        Assert.Equal(first.AsVector3(), wounds.Burnt[0].AsVector3());
        Assert.Equal(1, wounds.Torn[0].Z, 0.1f);
        Assert.True(wounds.Burnt[0].W > first.W);
    }

    [Fact]
    public void A_side_that_is_struck_last_shows_it_however_often_the_other_was_hit()
    {
        var shape = ShipRoster.Require("halvgard").Model;
        var wounds = new HullWounds(new ShipLayout(shape));
        // Twice as many hits as the model can show fall on the port side, a sixteenth of her
        // length apart from near the stern onward. The single hit to starboard after them must
        // still find room.
        for (int hit = 0; hit < 2 * ModelView.MaxWounds; hit++)
            wounds.Add(new Vector3(-shape.Beam / 2, 0.6f, (hit / 16f - 0.45f) * shape.Length), harm: 0.02f);
        wounds.Add(new Vector3(shape.Beam / 2, 0.6f, 0), harm: 0.02f);
        wounds.Follow(lost: 0.34f, seconds: 1);

        // A wound with X above zero lies to starboard, and W above zero means that it can be seen.
        Assert.Contains(wounds.Burnt.ToArray(), wound => wound is { X: > 0, W: > 0 });
    }

    [Fact]
    public void Ramming_bursts_between_the_hulls_and_grounding_sounds_every_five_seconds_while_she_moves()
    {
        var rammer = Launch("velnar");
        // She lies across the rammer's course, so her middle is at z 35 and her near side a little
        // before it. The burst has to fall between 31 and 35.
        Launch("halvgard", new Vector3(0, 0, 35), heading: 90);
        _Range.Steer(rammer, 1);
        Assert.True(_App.RunUntil(() => Playing("RamBurst").Count > 0));
        Assert.InRange(Playing("RamBurst")[0].Transform.Position.Z, 31, 35);

        // She pushes the other hull ahead.
        HashSet<PlayingSound> crashes = [];
        // The handler collects the sounds of each frame. The set holds a sound once however long
        // it plays, so its count is the number of crashes while the hulls stay in touch.
        _App.LateFrame += () => crashes.UnionWith(Heard("hit_steel"));
        _App.RunFor(10);
        Assert.Single(crashes);

        _Range.Steer(rammer, -1);
        _App.RunFor(5);
        // Signals come at 0, 2 and 6 seconds and are heard, silent and heard. The third is only 4
        // seconds after the silent one, so the five seconds count from the last that was heard.
        foreach (var (wait, sounds) in ((float, int)[])[(2, 1), (4, 0), (0, 1)])
            Ground(sounds, wait);

        // After 40 seconds without throttle she lies still. The five seconds are long over, so the
        // silence comes from her lack of speed.
        _Range.Steer(rammer, 0);
        _App.RunFor(40);
        Ground(sounds: 0);

        void Ground(int sounds, float thenWait = 0)
        {
            _Range.Get<SignalBus>().FireSignal(new CollisionShipRammingSignal(rammer));
            Assert.Equal(sounds, Heard("hit_steel").Count);
            _App.RunFor(thenWait);
        }
    }

    /// <summary>
    /// No mass stands for fixed land, 400 for ice and 0.4 for a buoy. The last two share a
    /// category, so their mass makes the difference.
    /// </summary>
    [Theory]
    [InlineData(PhysicsCategoryConfig.Ground, null, true)]
    [InlineData(PhysicsCategoryConfig.Floating, 400f, true)]
    [InlineData(PhysicsCategoryConfig.Floating, 0.4f, false)]
    public void A_ship_that_strikes_land_or_ice_bow_on_is_heard_but_no_buoy(uint category, float? tons, bool isHeard)
    {
        var obstacle = World.Create(new BodyCollider(ColliderShape.Box(new Vector3(8, 20, 8)), new CollisionFilter(category)));
        if (tons is { } mass)
        {
            // Without gravity the body stays at the height where it is placed, in the ship's way.
            World.Add(obstacle, new BodyData { Mass = mass, Inertia = new Vector3(10 * mass), GravityFactor = 0 });
            World.Add<BodyVelocity>(obstacle);
        }

        World.Place(obstacle, new TransformData(new Vector3(0, 0, 40)));
        _Range.Steer(Launch("velnar"), 1);
        // For the buoy the full 20 seconds run out and RunUntil gives false, so its silence is
        // tested for all that time.
        Assert.Equal(isHeard, _App.RunUntil(() => Heard("hit_steel").Count > 0, 20));
        Assert.Equal(isHeard, Playing("RamBurst").Count > 0);
    }

    [Fact]
    public void Sailing_diving_and_burning_allocate_nothing_once_warm()
    {
        var ship = Launch("tarrick");
        var submarine = Launch("undrelle", new(50, 0, 0));
        var wreck = Launch("aurevanne", new(-50, 0, 0));
        _Range.Steer(ship, 1);
        _Range.Steer(submarine, 1);
        World.Get<ShipDiveData>(submarine).Dive = true;
        // The first long run and the 16 seconds after the hits let effects, sounds and lists reach
        // their size before anything is measured.
        _App.RunFor(30);
        _Range.Hit(wreck, share: 1, Vector3.Zero);
        _Range.Hit(ship, share: 0.8f, new Vector3(1, 1, 3));
        _App.RunFor(16);

        Assert.Equal(0, Garbage.OfEvery(() => _App.Step(120)));
        // These show that the fires were still burning after the measured steps, as a count of
        // zero would mean little if they had gone out.
        Assert.NotEmpty(Playing("VFX_Fire"));
        Assert.NotEmpty(Playing("HullFire"));
    }

    /// <summary>
    /// The short run between spawning and finding gives the ship time to get her view. Callers can
    /// use ViewOf straight away.
    /// </summary>
    Entity Launch(string name, Vector3 place = default, float heading = 0)
    {
        uint id = _Range.Spawn(name, place, heading);
        _App.RunFor(0.2f);
        return _Range.Find(id);
    }

    /// <summary>
    /// Both hits have a negative x, the port side. Together they take 0.65, short of the share of 1
    /// that destroys a ship, and eight seconds let fire, soot and list develop.
    /// </summary>
    Entity LaunchAndHitPortSide()
    {
        var ship = Launch("halvgard");
        _Range.Hit(ship, share: 0.35f, new Vector3(-2, 0.5f, 4));
        _Range.Hit(ship, share: 0.3f, new Vector3(-2, 0.5f, -4));
        _App.RunFor(8);
        return ship;
    }

    /// <summary>
    /// The health is written straight to its maximum, and the ten seconds let the views follow it.
    /// </summary>
    void Repair(Entity ship)
    {
        World.Get<HealthData>(ship).RawHealth = World.Get<HealthData>(ship).MaxHealth;
        _App.RunFor(10);
    }

    /// <summary>
    /// An empty name matches each effect that plays, any other has to match in full.
    /// </summary>
    List<VisualEffect> Playing(string name = "") =>
        [.. _App.Stage.FindAll<VisualEffect>().Where(effect => effect.Playing && (name == "" || effect.Object.Name == name))];

    /// <summary>
    /// The name is a beginning: "engine_" finds the sounds of all engines, and an empty one finds
    /// each sound that plays.
    /// </summary>
    List<PlayingSound> Heard(string name) =>
        [.. _App.Sound.Playing.Where(sound => sound.IsPlaying && sound.Info.Name.StartsWith(name, StringComparison.Ordinal))];

    /// <summary>The names of the effects and sounds that start within the given seconds, in alphabetical order.</summary>
    List<string> Starting(float seconds)
    {
        List<string> started = [];
        // Time is cut into slices of a quarter second, so 15 seconds make 60. Each slice compares
        // what plays at its end with what played at its start, so an effect that runs through
        // several slices is counted once.
        for (float time = 0; time < seconds; time += 0.25f)
        {
            var (effects, sounds) = (Playing(), Heard(""));
            _App.RunFor(0.25f);
            started.AddRange(Playing().Except(effects).Select(effect => effect.Object.Name));
            started.AddRange(Heard("").Except(sounds).Select(sound => sound.Info.Name));
        }

        return [.. started.Order(StringComparer.Ordinal)];
    }
}
