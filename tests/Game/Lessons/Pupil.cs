/*
 * Plays the game frame by frame as a player would, by setting keys, mouse, triggers and sticks. In
 * each frame, Play reads the hint and Obey turns it into a set of wanted controls and stick
 * positions; Apply then reports them, and the game advances one step. FightToEnd uses the same
 * cycle but chooses its target from the world instead of the hint. Wishes last for one frame, so
 * whatever is to stay pressed has to be wanted again in the next, and Apply must run before each
 * step.
 */
using Quill.Composition;
using Quill.Protocol.Snapshots;
using Vantor.Controls;
using Vantor.Entities;
using Zeph.Air;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Hud.Weapons;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Profile.Tutorials;
using Zeph.Startup;
using Zeph.Tutorials;
using Zeph.Tutorials.Classic;
using Zeph.Weapons;

namespace Zeph.Tests.Lessons;

/// <summary>Plays a lesson at sea through the input devices alone, and only does what the hint on the screen says.</summary>
sealed class Pupil(BootedGame game, bool withGamepad = false)
{
    const string First = "FirstTutorialPW";
    /// <summary>
    /// With the frame time of 1/20 s set in Start, a tap comes every 0.4 s: pressed for one frame,
    /// then released for seven.
    /// </summary>
    const int FramesBetweenTaps = 8;

    /// <summary>
    /// What was pressed in the last frame, and what should be pressed in this one.
    /// </summary>
    readonly HashSet<Control> _Held = [], _Wanted = [];
    Vector2 _Mouse, _LeftStick, _RightStick;

    /// <summary>Null once the lesson is over.</summary>
    public TutorialStepBase? Step => CompositionRoot.Container.Resolve<FirstTutorialService>()?.CurrentStep;
    public string? Hint => game.Get<TextHintService>().CurrentHint;
    public Entity Unit => World.First<LocalPlayerControlTag>();
    public TransformData Pose => World.Get<TransformData>(Unit);
    public float Gear => World.EngineOf(Unit).SelectedGear;

    /// <summary>The second of game time at which each step began.</summary>
    public OrderedDictionary<string, double> Began { get; } = [];

    World World => game.World;
    Input Input => game.App.Input;
    bool IsTapFrame => game.App.Clock.Frame % FramesBetweenTaps == 0;
    Control Trigger => withGamepad ? Input[PadButton.RightTrigger] : Input[MouseButton.Left];

    /// <summary>A game as it starts without any switch, or with <c>--context</c>.</summary>
    public static BootedGame Start(FirstContext? context = null, string? folder = null, Window? window = null) => new(
        new StartOptions(context), options: new AppOptions { FrameSeconds = 1.0 / 20, Seed = 1, DataPath = folder, Window = window });

    /// <summary>Plays to the lesson's end, or until the step with this name has begun.</summary>
    public void Play(string? untilStep = null)
    {
        while (Step?.StepId is { } step && step != untilStep)
        {
            // TryAdd keeps the time of the first frame of a step, and it has to come before the
            // limit below reads that entry.
            Began.TryAdd(step, game.App.Clock.GameTime);
            Assert.True(game.App.Clock.GameTime - Began[step] < 150, $"{step} does not end; its hint is {Hint}");
            Obey();
            Apply();
            game.App.Step();
        }

        // Nothing is wanted any more, so this releases whatever the last frame held.
        Apply();
        // Without a name, both sides are null once the lesson is over. With a name, a lesson that
        // ends early fails here.
        Assert.Equal(untilStep, Step?.StepId);
    }

    /// <summary>Hunts the nearest enemy until one team has won, or the time is up.</summary>
    public void FightToEnd()
    {
        var match = game.Get<GameStateService>();
        while (match.CurrentGameState != GameState.Finished)
        {
            // Before the battle starts, or without an enemy or a living ship, nothing is wanted
            // and the frames just pass with the controls released.
            if (match.CurrentGameState == GameState.InProgress && NearestEnemy() is { IsNull: false } enemy)
            {
                var place = World.Get<TransformData>(enemy).Position;
                LookAt(place + Vectors.Up * 0.5f);
                SteerTo(place);
                ShootInTurns();
            }

            Apply();
            game.App.Step();
        }

        Apply();
    }

    public Entity ShipOf(int player) => World.MainPawnOf((byte)player);

    public Vector3 Beach() => World.PositionOf(World.First<LandingPointData>());

    void Obey()
    {
        // A hint that is not listed presses nothing, so a new one shows up as a step that exceeds
        // the time limit in Play.
        switch (Hint)
        {
            case First + "MoveForwardHintStep" or "MoveForwardStep":
                RingFullAhead();
                break;
            case First + "TurnHintStep" or "TurnStep":
                Push(Key.D, Vector2.UnitX);
                break;
            case "MoveToPointStep":
                // The cast demands that this hint belongs to a step with a mark to steer to.
                SteerTo(((SteerToMarkStep)Step!).Target.Position);
                break;
            case First + "FindAnEnemyHintStep" or First + "FocusOnEnemyHintStep" or "CameraControlStep" or "FocusStep":
                LookAtEnemy();
                break;
            case "ZoomStep":
                Tap(withGamepad ? Input[PadButton.LeftTrigger] : Input[MouseButton.Right]);
                break;
            case First + "RocketChoiceHintStep" or "ChangeWeaponStep":
                Choose(1);
                break;
            case First + "HealHintStep":
                Tap(withGamepad ? Input[PadButton.DpadUp] : Input[Key.E]);
                break;
            case First + "FireSingleHintStep" or First + "RocketFireHintStep" or "ShootStep":
                LookAtEnemy();
                _Wanted.Add(Trigger);
                break;
            case First + "KillEnemyHintStep" or "KillStep":
                Fight();
                break;
            case "LaunchLandingStep":
                // Choose is true only once the weapon is already selected, so the trigger is not
                // tapped in the frame that still switches.
                if (Choose(3))
                    Tap(Trigger);
                break;
            case "MoveToLandingPointStep":
                LookAt(Beach());
                Push(Key.W, Vector2.UnitY);
                break;
            case "LandingStep":
                LookAt(Beach());
                Tap(Trigger);
                break;
        }
    }

    void Fight()
    {
        LookAtEnemy();
        ShootInTurns();
    }

    void ShootInTurns()
    {
        // The trigger is held all the time. Weapons are swapped only if more than 3 s of reloading
        // are left: 1 minus the chosen index turns 0 into 1 and 1 into 0.
        _Wanted.Add(Trigger);

        // The one weapon fires while the other reloads.
        if (game.Get<LocalWeaponUIService>().ChosenFace is { Status: WeaponStatus.Reloading, SecondsLeft: > 3 })
            Choose(1 - Chosen());
    }

    /// <summary>
    /// Counts only groups fired by hand or carrying vehicles, so that the index matches the weapon
    /// buttons. It is -1 if none of them is selected.
    /// </summary>
    int Chosen() => World.Buffer<SocketGroupElementData>(Unit).Select(element => element.Entity)
        .Where(group => World.IsFiredByHand(group) || World.Has<VehicleSocketGroup>(group))
        .ToList().FindIndex(World.IsEnabled<SelectedSocketGroupTag>);

    bool Choose(int button)
    {
        if (Chosen() == button)
            return true;
        // A key leads straight to its weapon, index 0 to Digit1. The shoulder button has no index,
        // so it is tapped again until the right weapon is reached.
        Tap(withGamepad ? Input[PadButton.RightShoulder] : Input[Key.Digit1 + button]);
        return false;
    }

    void RingFullAhead()
    {
        // One push per tap frame raises the gear step by step, and at gear 2 the pushing stops.
        if (IsTapFrame && Gear < 2)
            Push(Key.W, Vector2.UnitY);
    }

    void SteerTo(Vector3 mark)
    {
        RingFullAhead();
        float off = Vectors.SignedAngle(Pose.Rotation.Forward().WithY(0), (mark - Pose.Position).WithY(0), Vectors.Up);
        // Within 5 degrees the ship counts as on course, which avoids constant swinging. A
        // positive angle means the mark lies to the right, hence D.
        if (MathF.Abs(off) > 5 && Gear == 2)
            Push(off > 0 ? Key.D : Key.A, Vector2.UnitX * MathF.Sign(off));
    }

    void LookAtEnemy()
    {
        // Player 1 is the target as long as that ship exists, otherwise player 3. Without either,
        // the view stays where it is.
        if (World.TryGet(ShipOf(1).IsNull ? ShipOf(3) : ShipOf(1), out TransformData enemy))
            LookAt(enemy.Position + Vectors.Up * 0.5f);
    }

    /// <summary>Null while there is none, or no ship to fight with.</summary>
    Entity NearestEnemy() => !World.IsLiving(Unit) ? Entity.Null : Enumerable.Range(0, PlayerTurns.Count).Select(ShipOf)
        .Where(ship => World.IsLiving(ship) && World.TeamOf(ship) != World.TeamOf(Unit))
        .OrderBy(ship => Vector3.Distance(World.Get<TransformData>(ship).Position, Pose.Position))
        .FirstOrDefault();

    void LookAt(Vector3 target)
    {
        var camera = game.Get<CameraInfoService>();
        var way = (target - camera.Position).Normalized();
        float right = Vectors.SignedAngle(camera.Forward.WithY(0), way.WithY(0), Vectors.Up);
        // The height of a vector of length one is the sine of its elevation, so the difference of
        // the two arcsines is the missing pitch, here in degrees.
        var off = new Vector2(right, (MathF.Asin(way.Y) - MathF.Asin(camera.Forward.Y)) * Maths.ToDegrees);
        if (withGamepad)
        {
            // The tilt grows with the root of the distance: 2 degrees give 0.5, and from 8 degrees
            // on it is full. Below 0.05 degrees the stick rests.
            _RightStick = off.Length() < 0.05f ? default : off / off.Length() * MathF.Sqrt(Math.Min(1, off.Length() / 8));
            return;
        }

        // The mouse position adds up over the frames, by 4 units per degree but at most 30: 3
        // degrees move it by 12, 10 degrees by 30.
        _Mouse += (4 * off).ClampLength(30);
        Input.MoveMouse(_Mouse);
    }

    void Push(Key key, Vector2 tilt)
    {
        if (withGamepad)
            _LeftStick = tilt;
        else
            _Wanted.Add(Input[key]);
    }

    void Tap(Control control)
    {
        if (IsTapFrame)
            _Wanted.Add(control);
    }

    /// <summary>Releases everything that was not wanted in this frame.</summary>
    void Apply()
    {
        // The union also covers controls held before but no longer wanted, which get 0 and are
        // thus released.
        foreach (var control in _Held.Union(_Wanted))
            control.Report(_Wanted.Contains(control) ? 1 : 0);
        _Held.Clear();
        _Held.UnionWith(_Wanted);
        _Wanted.Clear();
        Input.LeftStick.Report(_LeftStick);
        Input.RightStick.Report(_RightStick);
        // The sticks return to the centre unless the next frame tilts them again.
        _LeftStick = _RightStick = default;
    }
}
