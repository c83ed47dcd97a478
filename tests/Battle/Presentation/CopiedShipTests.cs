/*
 * Compares what is shown of a ship run by this client with what is shown of a copy in the same
 * world. The first test spawns both, steers only the ship and lets Tell pass her movement to the
 * copy at intervals; Shown then reads the same figures from the views, sounds and world of each.
 * The second has a copy alone, turns its turrets by writing their angles and checks that the
 * director on its model follows the guns.
 */
using Quill.EcsView;
using Quill.Signals;
using Vantor.Animation;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Models;
using Zeph.Physics;
using Zeph.Presentation;
using Zeph.Presentation.Aircraft;
using Zeph.Presentation.Animators;
using Zeph.Signals;
using Zeph.Weapons;

namespace Zeph.Tests.Presentation;

/// <summary>A ship as the client that runs her shows her, beside the copy that another client shows.</summary>
public sealed class CopiedShipTests : IDisposable
{
    const float SecondsBetweenNews = 0.2f;

    /// <summary>
    /// Added both to the place of the copy and to each position it is told, so it runs a parallel
    /// course well clear of the ship.
    /// </summary>
    static readonly Vector3 _Apart = new(300, 0, 0);

    readonly App _App = new();
    readonly ViewRange _Range = new(more: ["Zeph.Net.Movement", "Zeph.Weapons.Aiming"]);

    public CopiedShipTests() => OceanAuthoring.Build([]);

    World World => _Range.World;

    public void Dispose()
    {
        _Range.Dispose();
        _App.Dispose();
    }

    [Theory]
    [InlineData("tarrick"), InlineData("aurevanne"), InlineData("undrelle"), InlineData("skimmard"), InlineData("alcyrane")]
    public void Engine_screws_and_rudder_of_a_copy_do_what_those_of_the_ship_do(string name)
    {
        uint ownId = _Range.Spawn(name);
        _App.RunFor(0.2f);
        // Holds for ships spawned from here on: the one above is run by this client, the next is a
        // copy.
        _Range.SpawnsCopies = true;
        uint copyId = _Range.Spawn(name, _Apart);
        _App.RunFor(0.2f);
        var (ship, copy) = (_Range.Find(ownId), _Range.Find(copyId));

        (float, float, float)[] orders = [(1, 0, 4), (1, 0, 15), (1, 1, 10), (0.5f, -1, 15), (-1, 0, 20), (0, 0, 20)];
        // Each order starts from the speed and rudder that the last one left, so going astern
        // begins in a turn at half throttle. The first is checked after only 4 s, while the ship
        // may still be gathering way.
        foreach (var (throttle, helm, seconds) in orders)
        {
            _Range.Steer(ship, throttle, helm);
            for (float time = 0; time < seconds; time += SecondsBetweenNews)
            {
                // Told first, then left alone for 0.2 s: when the two are compared, the copy's
                // last news is that old, and the tolerances allow for it.
                Tell(ship, copy);
                _App.RunFor(SecondsBetweenNews);
            }

            var (own, copied) = (Shown(ship), Shown(copy));
            Assert.All(own.Keys, part => Assert.True(
                MathF.Abs(own[part] - copied[part]) < (part == "rudder" ? 0.3f : 0.15f),
                $"At throttle {throttle} and helm {helm} the {part} of a copy is at {copied[part]:0.00} instead of {own[part]:0.00}."));
        }
    }

    [Theory, InlineData(60), InlineData(-100), InlineData(170)]
    public void The_fire_director_of_a_copy_looks_where_its_guns_point(float bearing)
    {
        const float Heading = 30;
        _Range.SpawnsCopies = true;
        uint id = _Range.Spawn("orsundar", heading: Heading);
        _App.RunFor(0.2f);
        var copy = _Range.Find(id);
        // The director is hung into the model by hand, and before the signal that announces the
        // model's parts.
        var director = new SceneObject(ModelView.Director, _Range.ViewOf(copy).Find<ModelView>(Scope.Descendants)!.Object);
        director.Add(new FollowerItem { RotationSpeed = 30 });
        _Range.Get<SignalBus>().FireSignal(new HighResViewInitializedSignal(copy));

        foreach (var turret in _Range.TurretsOf(copy))
        {
            // Where the mount faces, relative to the bow. A mount at 180 has to turn by -120 to
            // reach a bearing of 60; with a range of 200 it stops at -100 and points at 80. The
            // director must come within 3 degrees of the bearing all the same.
            float mount = World.Get<WorldMatrix>(turret).Forward.Heading() - Heading;
            float end = World.Get<RotationData>(turret).RotationRange / 2;
            World.Get<RotationBufferData>(turret).Y = Maths.Clamp(Maths.DeltaAngle(mount, bearing), -end, end);
        }

        _App.RunFor(20);
        // The difference of angles wraps around, so 170 + 30 = 200 matches a heading of -160.
        Assert.Equal(0, Maths.DeltaAngle(bearing + Heading, director.Transform.Forward.Heading()), 3f);
    }

    Dictionary<string, float> Shown(Entity ship)
    {
        var view = _Range.ViewOf(ship);
        // Two ships can sound at once, so the engine is picked by the view it follows. Single also
        // fails if a ship has no engine sound or two.
        var engine = _App.Sound.Playing.Single(sound => sound.IsPlaying && sound.Info.Name.StartsWith("engine_", StringComparison.Ordinal)
            && sound.Following!.Object.Find<EntityView>(Scope.Ancestors) == view.Get<EntityView>());
        // Pitch and volume are taken as shares of the sound's own range, so that one tolerance
        // fits them. The test looks up "rudder" by name to allow it more.
        return new()
        {
            ["engine's pitch"] = Maths.InverseLerp(engine.Info.PitchLow, engine.Info.PitchHigh, engine.Pitch),
            ["engine's volume"] = engine.Volume / engine.Info.Volume,
            ["screw"] = view.Find<ModelView>(Scope.Descendants)!.Throttle,
            ["rudder"] = view.Find<Animator>(Scope.Descendants)!.GetFloat(ShipAnimationView.HorizontalRudderAngle),
            ["wing's engine"] = World.ThrustOf(ship),
        };
    }

    /// <summary>Passes on what another client receives about the ship.</summary>
    void Tell(Entity ship, Entity copy)
    {
        var body = World.Body(ship);
        // Replaces the whole component, as fresh news stamped with the present time. Only the
        // position is shifted; rotation and velocities are the same on a parallel course.
        World.Get<NetworkMovementInput>(copy) = new NetworkMovementInput
        {
            ShouldUpdate = true,
            Data = new NetworkMovement
            {
                Position = body.Transform.Position + _Apart,
                Rotation = body.Transform.Rotation,
                Velocity = body.Velocity.Linear,
                AngularVelocity = body.WorldAngularVelocity,
                ReceiveTimestamp = Clock.Current.TickCount,
            },
        };
    }
}
