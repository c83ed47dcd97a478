/*
 * Feeds keys through the app's input and checks the movement wish, the ship's gear and the haptic
 * pulses that result. The constructor launches a ship, gives her the control tags, marks the game
 * as in progress and steps the app once before a test touches a key. Some tests hand
 * LocalPlayerControlTag to another pawn to see where the keys go then. The airplane test uses no
 * keys and steps the world alone.
 */
using Vantor.Controls;
using Vantor.Entities;
using Zeph.Signals;

namespace Zeph.Tests.Physics;

public sealed class LocalInputTests : IDisposable
{
    readonly SeaTrial _Trial = new();
    readonly Entity _Ship;
    int _Pulses;

    public LocalInputTests()
    {
        _Ship = _Trial.Launch();
        World.Add<ControlTag>(_Ship);
        World.Add<LocalPlayerControlTag>(_Ship);
        World.Create(new GameInProgressTag());
        _Trial.Bus.Subscribe<HapticFeedbackSignal>(_ => _Pulses++, this);
        _Trial.App.Step();
    }

    World World => _Trial.World;
    Input Input => _Trial.App.Input;
    /// <summary>
    /// X is the helm, 1 for D and -1 for A; Y is the throttle of the chosen gear.
    /// </summary>
    Vector2 Wish => World.Get<MoveData>(_Ship).Value;

    public void Dispose() => _Trial.Dispose();

    /// <summary>
    /// The gears are -1, 0, 0.5 and 1. WWW stops at 1, so a following S gives 0.5; SS stops at -1,
    /// so a following W gives 0. A tap at the end of the range still gives its pulse.
    /// </summary>
    [Theory, InlineData("W", 0.5f), InlineData("WWW", 1), InlineData("WWWS", 0.5f), InlineData("SS", -1), InlineData("SSW", 0)]
    public void Each_tap_steps_one_gear_and_gives_one_pulse(string taps, float throttle)
    {
        foreach (char tap in taps)
        {
            Input[tap == 'W' ? Key.W : Key.S].Tap();
            _Trial.App.Step(3);
        }

        // Two more seconds without keys show that a released key does not go on shifting.
        _Trial.App.RunFor(2);
        Assert.Equal((throttle, taps.Length), (Wish.Y, _Pulses));
    }

    [Fact]
    public void A_held_key_steps_on_each_second_even_when_it_takes_over_from_the_other()
    {
        // S takes the ship to -1, then W raises her to 0 at once and one gear more after each full
        // second: 0.5, 1, and 1 again at the top. The checks fall at 0.9, 1.8, 2.7 and 3.6
        // seconds, so a timer carried over from S would show in the first one.
        Input[Key.S].Press();
        _Trial.App.RunFor(0.5f);
        Input[Key.S].Release();
        Input[Key.W].Press();
        foreach (float throttle in (float[])[0, 0.5f, 1, 1])
        {
            _Trial.App.RunFor(0.9f);
            Assert.Equal(throttle, Wish.Y);
        }
    }

    [Fact]
    public void The_helm_follows_the_keys_and_left_wins()
    {
        Input[Key.D].Press();
        _Trial.App.Step();
        Assert.Equal(1, Wish.X);
        // D is still held here, so the -1 shows that A wins and the two do not cancel out.
        Input[Key.A].Press();
        Input[Key.Space].Press();
        _Trial.App.Step();
        Assert.Equal(-1, Wish.X);
        Assert.True(World.Singleton<LocalInputData>().Shoot);
    }

    [Theory]
    [InlineData(typeof(AirplaneTag), null, 1)]
    [InlineData(typeof(HelicopterTag), null, 1)]
    [InlineData(typeof(LandingVehicleTag), null, 1)]
    [InlineData(typeof(HelicopterTag), typeof(IndependentMove), 0)]
    [InlineData(typeof(AirplaneTag), typeof(DeadTag), 0)]
    public void Other_pawns_take_the_stick_and_leave_the_ships_gear_alone(Type kind, Type? hindrance, float ahead)
    {
        World.Remove<LocalPlayerControlTag>(_Ship);
        var pawn = World.Create(new MoveData());
        World.Add<LocalPlayerControlTag>(pawn);
        World.Add(pawn, kind);
        // Without a hindrance the pawn's own kind is added once more, which keeps the setup free
        // of a branch.
        World.Add(pawn, hindrance ?? kind);
        Input[Key.W].Press();
        _Trial.App.Step(2);

        Assert.Equal(new Vector2(0, ahead), World.Get<MoveData>(pawn).Value);
        // Control has left the ship, so the same key must not shift her gear.
        Assert.Equal(0, World.EngineOf(_Ship).SelectedGear);
    }

    [Fact]
    public void A_key_that_slowed_an_aircraft_does_not_stop_the_ship_when_the_aircraft_is_lost()
    {
        Input[Key.W].Tap();
        _Trial.App.Step(3);
        World.Remove<LocalPlayerControlTag>(_Ship);
        var airplane = World.Create(new MoveData());
        World.Add<AirplaneTag>(airplane);
        World.Add<LocalPlayerControlTag>(airplane);
        // S is pressed for the airplane and stays down when control returns to the ship. Over
        // three seconds it would have shifted her repeatedly, yet she keeps the 0.5 from the first
        // tap.
        Input[Key.S].Press();
        _Trial.App.RunFor(0.5f);
        World.Destroy(airplane);
        World.Add<LocalPlayerControlTag>(_Ship);
        _Trial.App.RunFor(3);
        Assert.Equal(0.5f, Wish.Y);

        // Only a fresh press counts for the ship, and takes her one gear down from 0.5 to 0.
        Input[Key.S].Release();
        Input[Key.S].Press();
        _Trial.App.Step(3);
        Assert.Equal(0, Wish.Y);
    }

    [Fact]
    public void A_world_that_is_gone_hears_no_keys()
    {
        // The app and its input live on after the world, and taps must neither throw nor send a
        // pulse.
        World.Dispose();
        Input[Key.W].Tap();
        Input[Key.A].Tap();
        _Trial.App.Step(3);
        Assert.Equal(0, _Pulses);
    }

    [Fact]
    public void An_airplane_steers_by_the_camera_or_by_its_own_last_heading()
    {
        // The camera looks straight down, a direction that cannot be mistaken for the airplane's
        // own heading.
        World.Create(new CameraInfo { Forward = -Vectors.Up, Right = Vectors.Forward });
        var airplane = World.Create(new TransformData(Vector3.Zero, Rotations.Euler(-40, 90, 0)));
        World.Add<AirplaneTag>(airplane);
        World.Add<CameraDirection>(airplane);
        World.Step();
        // Pitched to the vertical, the airplane has no heading of its own, so the one from the
        // step before, to the right, must be kept.
        World.Get<TransformData>(airplane).Rotation = Rotations.Euler(-90, 0, 0);
        World.Step();
        Assert.True(Vectors.Approximately(Vectors.Right, World.Get<CameraDirection>(airplane).CameraForward));

        // As the camera's target the airplane takes the camera's forward unchanged, vertical part
        // included.
        World.Add<CameraTargetTag>(airplane);
        World.Step();
        Assert.Equal(-Vectors.Up, World.Get<CameraDirection>(airplane).CameraForward);
    }
}
