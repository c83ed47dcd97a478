/*
 * Plays the opening sea lesson in a booted game, whole or up to a named step, and checks what the
 * player sees, what the controls do and what follows. A test starts a game with Pupil.Start, lets
 * a Pupil play to a step, disturbs the game through input, world data or signals, then reads the
 * outcome from services and entities. Collectors are set up before the play whose signals they
 * count. Three tests go on through GoOnToPort to prove that the player still gets a ship, and the
 * restart test keeps its saves under one temporary directory.
 */
using Quill.Localization;
using Quill.Online.Rooms;
using Quill.Protocol.Configs;
using Quill.Protocol.Messages;
using Quill.Signals;
using TamberLib;
using TamberLib.Fleet.Ships;
using Vantor.Bodies;
using Vantor.Controls;
using Vantor.Entities;
using Vantor.Interface;
using Zeph.Air;
using Zeph.CameraControl;
using Zeph.Core;
using Zeph.Devices;
using Zeph.Hud;
using Zeph.Hud.Alerts;
using Zeph.Lifecycle;
using Zeph.Physics;
using Zeph.Profile.Tutorials;
using Zeph.Signals;
using Zeph.Startup;
using Zeph.Tutorials;
using Zeph.Tutorials.FirstLesson;
using Zeph.UI;
using Zeph.Weapons;

namespace Zeph.Tests.Lessons;

public sealed class SeaLessonTests : IDisposable
{
    /// <summary>The steps of the first lesson, in their order.</summary>
    static readonly string[] _Steps =
    [
        nameof(FirstTutorialPWPrepareStep), nameof(FirstTutorialPWWelcomeStep), nameof(FirstTutorialPWMoveForwardStep),
        nameof(FirstTutorialPWTurnStep), nameof(FirstTutorialPWMoveToCheckpointStep), nameof(FirstTutorialPWFindAnEnemyStep),
        nameof(FirstTutorialPWFocusOnEnemyStep), nameof(FirstTutorialPWFireSingleStep), nameof(FirstTutorialPWRocketFireStep),
        nameof(FirstTutorialPWHealStep), nameof(FirstTutorialPWKillEnemyStep), nameof(FirstTutorialPWFinishTutorialStep),
    ];

    /// <summary>
    /// xUnit builds a new instance for each test case, so cases never share this directory, even
    /// when they run one after another.
    /// </summary>
    readonly DirectoryInfo _Folders = Directory.CreateTempSubdirectory("lesson-");

    /// <summary>
    /// MemberData needs a public member, so the private array is wrapped here; a step added to
    /// _Steps becomes a case of the skip test by itself.
    /// </summary>
    public static TheoryData<string> Steps => [.. _Steps];

    /// <summary>
    /// Runs after the test method has returned and its games are disposed. The delete must be
    /// recursive because Folder fills the directory with subdirectories.
    /// </summary>
    public void Dispose() => _Folders.Delete(recursive: true);

    /// <summary>
    /// Skipping is asked for twice, by the menu and then by a signal, yet exactly one completion
    /// may be reported.
    /// </summary>
    [Theory]
    [MemberData(nameof(Steps))]
    public void Each_step_can_be_skipped_through_the_menu_and_leaves_no_lock_behind(string step)
    {
        using var game = Pupil.Start();
        var completed = game.Collect<TutorialCompletedSignal>();
        new Pupil(game).Play(untilStep: step);
        game.Tap(Key.Escape);
        game.Click("Skip the lesson");
        game.Get<SignalBus>().FireSignal(new SkipTutorialSignal());
        game.Settle();

        Assert.Equal("StartShip", game.Scene);
        Assert.True(Assert.Single(completed).Skiped);
        // An action left withheld or locked here would stay dead in the battle that follows, so
        // the whole input map is searched and not just the controls of this step.
        Assert.DoesNotContain(game.Get<InputService>().InputControls.Map.Actions, action => action.Withheld || action.Locked);
        GoOnToPort(game);
    }

    /// <summary>
    /// One game is played through and its power cut at twelve steps and once after the end, with a
    /// separate folder for each cut. Games started from the twelve step folders must begin at the
    /// first step again, while the one from "end" must go on to the choice of a ship.
    /// </summary>
    [Fact]
    public void Played_with_a_gamepad_and_killed_at_any_step_the_lesson_starts_again_but_not_after_its_end()
    {
        using (var game = Pupil.Start(folder: Folder("played")))
        {
            var pupil = new Pupil(game, withGamepad: true);
            foreach (string step in _Steps)
            {
                pupil.Play(untilStep: step);
                game.CutPower(Folder(step));
            }

            pupil.Play();
            // One more frame runs between the end of the lesson and the cut, so the "end" folder
            // stands for a player who leaves right after finishing.
            game.App.Step();
            game.CutPower(Folder("end"));
        }

        foreach (string step in _Steps)
        {
            // Folder gives the same path for the same name, so this game starts from what the cut
            // at that step left behind.
            using var again = Pupil.Start(folder: Folder(step));
            Assert.Equal(_Steps[0], new Pupil(again).Step?.StepId);
            // The ship sailed in the lesson must not turn up as one the player owns after a
            // restart.
            Assert.Empty(again.Get<ShipModule>().ShipItems);
        }

        using var last = Pupil.Start(folder: Folder("end"));
        GoOnToPort(last);
    }

    [Fact]
    public void The_welcome_stands_alone_on_the_sea()
    {
        using var game = Pupil.Start();
        new Pupil(game).Play(untilStep: nameof(FirstTutorialPWWelcomeStep));
        game.Wait(1);

        // A panel counts only if it is shown and at least one graphic below it has some opacity,
        // so a panel that is shown but fully transparent passes. The main game panel and the
        // markers are exempt. The message tells the maintainer of a new panel where to list it.
        Findings.AssertNone([.. game.Get<PanelSettings>().Panels
            .Where(panel => panel is { IsShown: true } and not (MainGamePanel or MarkerPanel)
                && panel.Object.FindAll<Graphic>(Scope.Descendants).Exists(graphic => graphic.RectTransform.Opacity > 0))
            .Select(panel => $"{panel.GetType().Name} stays on the screen when a lesson begins: "
                + $"name what it shows among the parts of {nameof(BattleUIEnableService)}.")]);
    }

    /// <summary>
    /// The count must be zero on entering the step and reach one within 5 seconds, so the test
    /// fails both on a warning that comes early and on one that never comes.
    /// </summary>
    [Fact]
    public void The_player_is_not_spotted_before_there_is_an_enemy_to_be_found()
    {
        using var game = Pupil.Start();
        var spotted = game.Get<SpottedWidget>().View;
        new Pupil(game).Play(untilStep: nameof(FirstTutorialPWFindAnEnemyStep));
        Assert.Equal(0, spotted.Count);
        game.RunUntil(() => spotted.Count == 1, limitSeconds: 5);
    }

    /// <summary>
    /// Walks through the steps after the first, and at each one tries the languages in two window
    /// sizes. Faults are gathered in a set and reported together at the end, so one run shows the
    /// whole damage.
    /// </summary>
    [Fact]
    public void The_hints_cover_no_word_in_any_language_not_even_the_name_of_a_weapon_that_is_chosen()
    {
        using var game = Pupil.Start();
        var pupil = new Pupil(game);
        HashSet<string> faults = [];
        foreach (string step in _Steps[1..])
        {
            pupil.Play(untilStep: step);
            game.Wait(2);
            foreach (var (index, language) in Enum.GetValues<Language>().Index())
            {
                // Nothing in the loop sets the locale or the window back, so from the second step
                // on the pupil plays in the last language and the smaller window.
                LocalizationService.Current.CurrentLocale = LocalizationService.GetLanguageName(language);
                foreach (var window in new Vector2[] { new(1280, 720), new(1024, 768) })
                {
                    game.App.ScreenSize = window;
                    // The key changes with the language, so the weapon choice keeps moving and its
                    // name comes up: index 0 taps 2, index 1 taps 1, index 2 taps 2 again. Both
                    // windows of one language use the same key.
                    game.Tap(index % 2 == 0 ? Key.Digit2 : Key.Digit1);
                    game.Wait(0.5);

                    // Markers that follow a ship may pass behind the rest.
                    faults.UnionWith(game.App.Interface.LayoutFaults().Where(fault => !fault.Contains(nameof(MarkerPanel)))
                        .Select(fault => $"{step} at {window.X:0} in {language}: {fault}"));
                }
            }
        }

        Findings.AssertNone(faults);
    }

    /// <summary>
    /// Pushes the ship sideways for 600 frames. She must have moved at least 10, which proves that
    /// the push works, but no more than 19, which proves that something holds her. The walls must
    /// be gone once the turn step begins.
    /// </summary>
    [Fact]
    public void A_ship_without_a_rudder_cannot_be_pushed_off_her_way_to_the_first_mark()
    {
        using var game = Pupil.Start();
        var pupil = new Pupil(game);
        pupil.Play(untilStep: nameof(FirstTutorialPWMoveForwardStep));
        var ship = game.World.First<LocalPlayerControlTag>();
        var start = game.World.Get<TransformData>(ship).Position;
        var aside = game.World.Get<TransformData>(ship).Rotation.Right();
        for (int frame = 0; frame < 600; frame++)
        {
            // The velocity is written anew before each frame, since the simulation may change it.
            // The direction was read once before the loop, so it stays the same even if the ship
            // turns.
            game.World.Get<BodyVelocity>(ship).Linear = aside * 5;
            game.App.Step();
        }

        Assert.InRange(Vector3.Distance(game.World.Get<TransformData>(ship).Position, start), 10, 19);
        pupil.Play(untilStep: nameof(FirstTutorialPWTurnStep));
        Assert.False(game.World.Any<CollisionWallTag>());
    }

    /// <summary>
    /// The two cases are the same error to either side of the mark, so a check that forgets the
    /// sign of the angle or favours one side fails.
    /// </summary>
    [Theory]
    [InlineData(-8)]
    [InlineData(8)]
    public void A_bow_that_points_into_the_ring_has_turned_far_enough_and_leads_there(float degreesOff)
    {
        using var game = Pupil.Start();
        var pupil = new Pupil(game);
        pupil.Play(untilStep: nameof(FirstTutorialPWTurnStep));
        game.Wait(3);
        var toMark = game.App.Stage.FindAll<Waypoint>()[1].Position - pupil.Pose.Position;
        // The heading is set outright instead of steered: with the mark at 30 degrees the bow
        // points to 22 or 38. Playing on afterwards proves that the ship can reach the ring from
        // such a heading.
        game.World.Get<TransformData>(pupil.Unit).Rotation = Rotations.Euler(0, toMark.Heading() + degreesOff, 0);
        game.Wait(0.5);
        Assert.Equal(nameof(FirstTutorialPWMoveToCheckpointStep), pupil.Step?.StepId);
        pupil.Play(untilStep: nameof(FirstTutorialPWFindAnEnemyStep));
    }

    [Fact]
    public void The_pointer_that_shows_where_to_look_makes_way_for_the_menu_and_returns()
    {
        using var game = Pupil.Start();
        new Pupil(game).Play(untilStep: nameof(FirstTutorialPWFindAnEnemyStep));
        game.Wait(2);
        Assert.True(IsPointerShown());
        game.Tap(Key.Escape);
        game.Wait(1);
        Assert.False(IsPointerShown());
        game.Tap(Key.Escape);
        game.Wait(1);
        Assert.True(IsPointerShown());

        // A hand that exists but is inactive, itself or through a parent, counts as hidden.
        bool IsPointerShown() => game.App.Stage.FindAll<MovingHandHint>().Exists(hand => hand.Object.ActiveInHierarchy);
    }

    [Fact]
    public void The_pointer_leads_a_player_who_looks_down_at_the_deck_up_to_the_enemy()
    {
        using var game = Pupil.Start();
        var pupil = new Pupil(game);
        pupil.Play(untilStep: nameof(FirstTutorialPWFindAnEnemyStep));
        game.Wait(2);
        var way = game.World.Get<TransformData>(pupil.ShipOf(1)).Position - game.Get<CameraInfoService>().Position;
        // Keeps the horizontal bearing to the enemy and only lowers the view: for a level way of
        // 100 the Y becomes -50, about 27 degrees down. The hand therefore has to lead upwards,
        // not sideways.
        TutorialTools.LookAtDirection(game.Get<CameraSwitchService>(), way.WithY(-0.5f * way.Length()));
        var hand = game.App.Stage.FindAll<MovingHandHint>().Single().Hand.RectTransform;
        game.RunUntil(() => hand.AnchoredPosition.Y > 100, limitSeconds: 5);
    }

    [Fact]
    public void A_buoy_gives_way_to_the_hull()
    {
        using var game = Pupil.Start();
        new Pupil(game).Play(untilStep: nameof(FirstTutorialPWMoveForwardStep));
        var ship = game.World.First<LocalPlayerControlTag>();
        var buoy = game.App.Stage.FindAll<Waypoint>()[0].Object.Children.First(child => child.Name == "Buoy").Transform;
        // The buoy is put into the ship's own space, 3 ahead and 0.5 off the centre line, so that
        // it has a nearer side to go to.
        buoy.Position = game.World.Get<TransformData>(ship).TransformPoint(new Vector3(0.5f, 0, 3));
        game.App.Step();
        float aside = game.World.Get<TransformData>(ship).InverseTransformPoint(buoy.Position).X;
        // One frame must bring the buoy out to at least half the hull's width on the side where it
        // was; the limit of 10 catches one that is flung away.
        Assert.InRange(aside, game.World.Get<CameraObstacleData>(ship).Size.X / 2, 10);
    }

    [Fact]
    public void Keys_mouse_and_gamepad_do_nothing_that_the_step_has_not_opened()
    {
        using var game = Pupil.Start();
        var pupil = new Pupil(game);
        var input = game.App.Input;
        var shots = game.Collect<ShootSignal>();
        var zooms = game.Collect<ZoomChangedSignal>();
        var abilities = game.Collect<LocalAbilityClicked>();
        // The collectors above already listen during this play, so the zero counts below also
        // cover the steps before this one.
        pupil.Play(untilStep: nameof(FirstTutorialPWMoveForwardStep));
        int guns = ChosenWeapons();
        TryAllButFullAhead(game);
        Assert.Equal((0, 0, 0), (shots.Count, zooms.Count, abilities.Count));
        Assert.Equal((0, guns), (pupil.Gear, ChosenWeapons()));
        // Both directions are flattened first, so pitch from the waves does not count; only a turn
        // of more than one degree fails.
        Assert.InRange(Vectors.Angle(pupil.Pose.Rotation.Forward().WithY(0), Vectors.Forward), 0, 1);
        Assert.InRange(Vectors.Angle(game.Get<CameraInfoService>().Forward.WithY(0), Vectors.Forward), 0, 1);

        // During the step of the missiles the guns cannot be chosen, not even with the shoulder buttons.
        pupil.Play(untilStep: nameof(FirstTutorialPWRocketFireStep));
        game.Wait(1);
        game.Tap(Key.Digit2);
        int missiles = ChosenWeapons();
        Assert.NotEqual(guns, missiles);
        Control[] choosers = [input[Key.Digit1], input[Key.Digit3], input[PadButton.LeftShoulder], input[PadButton.RightShoulder]];
        foreach (var control in choosers)
        {
            game.Tap(control);
            Assert.Equal(missiles, ChosenWeapons());
        }

        int ChosenWeapons() => game.World.Get<SelectedWeaponGroupData>(pupil.Unit).Id;
    }

    /// <summary>
    /// The player opens and closes the menu, looks aside and then holds astern and fire for a long
    /// time. Health must end between 50 and 70 percent: the enemy does hit, but stops short of
    /// sinking the ship.
    /// </summary>
    [Fact]
    public void A_contrary_player_is_spared_by_the_enemy_and_gets_a_ship_even_after_losing_this_one()
    {
        using var game = Pupil.Start();
        var pupil = new Pupil(game);
        var input = game.App.Input;
        pupil.Play(untilStep: nameof(FirstTutorialPWKillEnemyStep));
        game.Wait(2);
        game.Tap(Key.Escape);
        game.Tap(Key.Escape);
        input.RightStick.Report(Vector2.UnitX);
        game.Wait(1);
        input.RightStick.Report(Vector2.Zero);
        input[Key.S].Press();
        input[Key.Space].Press();
        game.Wait(120);
        var health = game.World.Get<HealthData>(pupil.Unit);
        Assert.InRange(health.HealthApproved / health.MaxHealth, 0.5f, 0.7f);

        // No weapon of the lesson can sink the ship, so the room is told to.
        var sinking = new TutorialKillShipMessage { TargetGameId = game.Get<PlayerConfigs>().Players[0].Ships[0] };
        game.Get<IMessageSender>().SendMessage(sinking, reliable: true);
        game.Wait(2);
        Assert.Contains("Your ship is lost", game.Words);
        // S and Space have been held since before the long wait and must be let go, or they would
        // still be pressed in the scenes that follow.
        input.ReleaseAll();
        game.Wait(6);
        GoOnToPort(game);
    }

    [Fact]
    public void The_classic_lesson_brings_back_a_player_who_sails_the_wrong_way_and_ends_with_troops_on_the_beach()
    {
        using var game = Pupil.Start(FirstContext.ClassicTutorial);
        var pupil = new Pupil(game);
        pupil.Play(untilStep: "MoveToPointStep");
        game.Hold(Key.A, 20);
        var announcements = game.Get<AnnouncementService>();
        game.RunUntil(() => announcements.CurrentHint == "BackOnCourse", limitSeconds: 120);
        game.Wait();
        // Being brought back means standing within 5 of a fixed point on the course, not just
        // having seen the hint.
        Assert.InRange(Vector3.Distance(pupil.Pose.Position, new Vector3(0, 0, -130)), 0, 5);

        pupil.Play(untilStep: "MoveToLandingPointStep");
        game.RunUntil(() => pupil.Hint == "MoveToLandingPointStep", limitSeconds: 10);
        var camera = game.Get<CameraInfoService>();
        Assert.InRange(Vectors.Angle(camera.Forward.WithY(0), (pupil.Beach() - camera.Position).WithY(0)), 0, 10);

        // A player who turns away from the beach is told how to find it again.
        pupil.Play(untilStep: "LandingStep");
        game.App.Input.RightStick.Report(Vector2.UnitX);
        // A negative dot product means that the beach is more than 90 degrees off the view, so it
        // is behind the camera.
        game.RunUntil(() => Vector3.Dot(camera.Forward, pupil.Beach() - camera.Position) < 0, limitSeconds: 10);
        game.App.Input.RightStick.Report(Vector2.Zero);
        // The step is still the landing, but the hint falls back to that of the step before, which
        // tells the way to the beach.
        game.RunUntil(() => pupil.Hint == "MoveToLandingPointStep", limitSeconds: 10);

        pupil.Play(untilStep: "FinishFirstTutorialStep");
        Assert.True(game.World.Any<LandingReady>());
        Assert.All([1, 2, 3], bot => Assert.True(pupil.ShipOf(bot).IsNull));
        pupil.Play();
        game.Settle();
        Assert.Equal("StartShip", game.Scene);
    }

    /// <summary>Moves the mouse, tilts both sticks, and holds every control of the ship but the one for full ahead.</summary>
    static void TryAllButFullAhead(BootedGame game)
    {
        var input = game.App.Input;
        Control[] controls =
        [
            input[Key.S], input[Key.A], input[Key.D], input[Key.Space], input[Key.Digit2], input[Key.Q], input[Key.E], input[Key.Z],
            input[MouseButton.Left], input[MouseButton.Right], input[PadButton.RightTrigger], input[PadButton.RightShoulder],
            input[PadButton.DpadLeft],
        ];
        input.LeftStick.Report(-Vector2.UnitY);
        input.RightStick.Report(Vector2.UnitX);
        // The index also drives the mouse, from 0 for the first control to 1200 for the
        // thirteenth, so the mouse moves between holds. Both sticks stay tilted throughout, and
        // this method does not centre them again.
        foreach (var (index, control) in controls.Index())
        {
            input.MoveMouse(new Vector2(100 * index, 0));
            game.Hold(control, 0.4);
        }
    }

    /// <summary>Through the choice of a ship and her first battle.</summary>
    static void GoOnToPort(BootedGame game)
    {
        // The lesson must already be over, finished, skipped or lost. The fleet is checked before
        // the choice and after the battle, so the one ship found at the end is the chosen one.
        game.Settle();
        Assert.Equal("StartShip", game.Scene);
        Assert.Empty(game.Get<ShipModule>().ShipItems);
        game.ChooseFirstShip();
        Assert.Equal("map_0_start_battle", game.Scene);
        game.WinAndReturnToPort();
        Assert.Equal("Menu", game.Scene);
        Assert.Single(game.Get<ShipModule>().ShipItems);
    }

    /// <summary>
    /// Creates the folder or, if it exists, just returns its path, which lets the restart test
    /// write and later read by name alone.
    /// </summary>
    string Folder(string name) => _Folders.CreateSubdirectory(name).FullName;
}
