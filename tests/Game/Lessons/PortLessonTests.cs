/*
 * Checks the two lessons in port, first the one on equipment, which ends with a battle loaded,
 * then the one on the rookie path. Each test keeps its profile in a numbered folder, and starting
 * a game again on the same folder stands for a player who comes back. Most of the walking is done
 * by WalkPortLesson, which presses the lit control and first calls back into the test, where the
 * checks, the misbehaviour or the power cut take place. At the end the port has to be usable again
 * and the gifts must have been given once.
 */
using Quill.UI.Windows;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.Players;
using TamberLib.State.Commands;
using TamberLib.Tables.Defs;
using Vantor.Controls;
using Vantor.Interface;
using Zeph.Events;
using Zeph.FirstShip;
using Zeph.Hangar;
using Zeph.Hud.Menus;
using Zeph.Pass;
using Zeph.Profile.Challenges;
using Zeph.Profile.Inventory;
using Zeph.Profile.Tutorials;
using Zeph.Shell.Port;
using Zeph.Signals;
using Zeph.Startup;
using Zeph.Tests.Pass;
using Zeph.Tutorials;
using Zeph.Tutorials.Soft;
using Zeph.UI.Windows;

namespace Zeph.Tests.Lessons;

public sealed class PortLessonTests : IDisposable
{
    const string Gift = "weapon_cannon_m_hesker", Tarrick = "pawn_ship_destroyer_tarrick";

    readonly DirectoryInfo _Folders = Directory.CreateTempSubdirectory("zeph-lessons-");

    public void Dispose() => _Folders.Delete(recursive: true);

    /// <summary>
    /// Each row changes the device, the ship and the width together. At a height of 720 the widths
    /// give screens 1.78, 1.33 and 3.56 times as wide as high.
    /// </summary>
    [Theory]
    [InlineData(Hands.Mouse, 0, 1280)]
    [InlineData(Hands.Keys, 1, 960)]
    [InlineData(Hands.Gamepad, 2, 2560)]
    public void Each_device_and_each_ship_gets_through_both_lessons_and_nothing_else_can_be_pressed(Hands hands, int choice, int width)
    {
        string ship = Definitions.Load(ContentFiles.Shipped).StartShipDefs[choice].Id;
        string folder = NewFolder();
        using (var game = InPort(folder, ship))
        {
            game.App.ScreenSize = new Vector2(width, 720);
            var completed = game.Collect<TutorialCompletedSignal>();
            WalkAndCheckEachStep(game, hands);
            // The first walk ends one lesson only, since the equipment lesson leads into a battle.
            Assert.Equal(TutorialModule.EquipItemTutorialId, Assert.Single(completed).TutorialId);
            Assert.StartsWith("map_", game.Scene);
            Assert.True(IsGiftFitted(game));
        }

        // The same folder is opened again, so the profile of the first game is continued and the
        // second lesson is due.
        using (var game = InPort(folder, ship))
        {
            game.App.ScreenSize = new Vector2(width, 720);

            // The battle to which the lesson has led was closed.
            game.RunUntil(() => game.InFront<DialogWindow>().IsUsable);
            game.Click(game.InFront<DialogWindow>().OkButton!);
            WalkAndCheckEachStep(game, hands);
            Assert.IsType<ShipsUIState>(game.Screen);
            Assert.NotNull(game.Get<SoftTutorialService>().ActiveSoftTutorial);
            AssertPortIsFree(game);
        }
    }

    [Fact]
    public void A_contrary_player_gets_no_further_than_the_lesson_and_no_more_than_its_gifts()
    {
        string folder = NewFolder();
        // One start for each lesson: the first walk stops before the battle, and the next start
        // goes on with the second lesson.
        for (int lesson = 0; lesson < 2; lesson++)
        {
            using var game = InPort(folder);
            game.WalkPortLesson(Hands.Keys, lit =>
            {
                // Screen and step are noted before the misbehaviour, because afterwards they have
                // to be compared with what is there then.
                var screen = game.Screen;
                var step = game.PortStep;
                bool underWindow = game.Get<IWindowsService>().AnyWindow;
                if (!underWindow)
                    AssertOnlyHomeOffersToQuit(game);
                Misbehave(game, lit);
                Assert.Same(screen, game.Screen);
                // With a window open, the stray keys may change what is lit, so the control is
                // only compared when there was none.
                Assert.True(underWindow || step!.Highlighted == lit, $"{step!.StepId} has lost its control");
                // False ends the walk before the button to battle is pressed, so no battle has to
                // be fought here.
                return step is not EquipItemTutorialToBattleStep;
            });
        }

        using var after = InPort(folder);
        Assert.Equal((1, 1), (after.Get<ShipService>().ShipsCount, after.Owned(Gift)));
        // The rewards of the lesson's stage must be claimed too, not merely the lesson ended.
        Assert.All(TutorialService.TargetRewardChallenges, id =>
            Assert.True(after.Get<RookiePathService>().GetChallengeClaimed(TutorialService.TargetStage, id)));
        AssertPortIsFree(after);
    }

    [Fact]
    public void Killed_at_any_step_from_the_first_ship_on_the_player_reaches_the_port_and_gets_everything_once()
    {
        // One folder for each moment at which the power was cut. The game itself plays on after
        // each cut, and the folders are resumed only when it is over.
        List<string> cuts = [];
        string folder = NewFolder();
        using (var game = Start(folder, FirstContext.FirstShip))
        {
            game.Wait();
            game.LookAtShip(0);
            Cut(game);
            game.Click(game.Get<ApplySelectedShipPanel>().ToBattleButton, thenWait: 0.1f);
            Cut(game);
            game.Settle();
            game.WinAndReturnToPort();
            // The cut is made before the press, and the returned true lets the walk go on, so
            // every lit control gets a cut of its own.
            game.WalkPortLesson(beforeEachPress: _ => Cut(game));
            game.WinAndReturnToPort();
            game.WalkPortLesson(beforeEachPress: _ => Cut(game));
            Assert.IsType<ShipsUIState>(game.Screen);
        }

        // Two cuts come from the choice of the ship, the other 14 to 18 from the two walks. The
        // range notices if the walks become much shorter and leave steps untested.
        Assert.InRange(cuts.Count, 16, 20);
        cuts.ForEach(Resume);

        bool Cut(BootedGame game)
        {
            cuts.Add(NewFolder());
            game.CutPower(cuts[^1]);
            return true;
        }
    }

    [Fact]
    public void A_newcomer_who_has_left_the_first_battle_starts_in_port_and_is_shown_around()
    {
        string folder = NewFolder();
        using (var game = Start(folder, FirstContext.FirstShip))
        {
            game.ChooseFirstShip();
            // The battle is left without a result, and the dialog has to be confirmed before the
            // scene changes.
            game.Get<BattleMenuService>().Leave();
            game.Click(game.InFront<DialogWindow>().OkButton!);
            game.Settle();
        }

        // No context is given, so the profile in the folder alone decides that the game begins in
        // port.
        using var next = Start(folder);
        Assert.Equal("Menu", next.Scene);
        next.WalkPortLesson();
        Assert.True(IsGiftFitted(next));
    }

    [Fact]
    public void The_end_of_the_lessons_begins_the_rookie_season_and_its_tile_comes_with_the_first_stage()
    {
        using var game = Start(NewFolder(), FirstContext.FirstShip);
        game.ChooseFirstShip();
        // The first round wins the first battle and walks the equipment lesson, which loads
        // another battle. The second round wins that one and walks the rookie path.
        for (int battles = 0; battles < 2; battles++)
        {
            game.WinAndReturnToPort();
            game.WalkPortLesson();
        }

        Assert.Equal((BattlePassModule.RookieBPSeasonId, 10), (game.Pass.CurrentSeasonId, game.Pass.CurrentDailyChallenges.Count));
        // The season already runs, but its tile is missing until the first stage has been walked.
        Assert.Null(game.Get<MenuBattlePassService>().PortWidget);
        game.WalkStages(1);
        Assert.True(game.Get<MenuBattlePassService>().PortWidget!.Object.Active);
    }

    [Fact]
    public void A_step_whose_control_is_missing_is_passed_over_and_the_shade_lifts_in_the_end()
    {
        // With the equipment lesson marked as done, the game starts directly in the second one.
        using var game = InPort(NewFolder(), done: TutorialModule.EquipItemTutorialId);
        // The step cannot light a button that takes no press. It must be given up with a warning
        // that names it, instead of leaving the port shaded.
        game.Get<MenuRookiePathService>().PortWidget!.MainButton.Interactable = false;
        game.RunUntil(() => game.PortStep is null, limitSeconds: 10);
        Assert.Contains(game.Log.Warnings, warning => warning.Contains(nameof(RookiePathTutorialToRookiePathStep)));
        AssertPortIsFree(game);
    }

    /// <summary>
    /// Date and frame time are fixed, so the outcome depends neither on the day of the run nor on
    /// the speed of the machine.
    /// </summary>
    static BootedGame Start(string folder, FirstContext? first = null, Action<Quill.Tasks.Task>? beforeTask = null) =>
        new(new StartOptions(first), beforeTask, new AppOptions { DataPath = folder, Date = Shopping.Noon, FrameSeconds = 1 / 20.0 });

    /// <summary>Starts as after the first battle, unless the folder already has a profile.</summary>
    static BootedGame InPort(string folder, string ship = Tarrick, string done = TutorialModule.FirstBattleTutorialId) =>
        Start(folder, FirstContext.Menu, task =>
        {
            // The changes are made just before this one startup task, so the tasks from here on
            // find the lesson done and the ship owned.
            if (task is not SkipLessonsTask)
                return;
            SharedLogicCommand.TutorialModule.CompleteTutorial(done);
            SharedLogicCommand.StartShipModule.AddStartShip(ship);
        });

    static bool IsGiftFitted(BootedGame game) =>
        game.Get<EquipmentService>().IsItemEquipped(Assert.Single(game.Get<InventoryService>().GetItemIds(Gift)));

    /// <summary>Starts again until no lesson is left. Starting again also skips the battle between the two lessons.</summary>
    static void Resume(string folder)
    {
        // A cut at the choice of the ship needs two starts: one up to the button to battle, one
        // for the rookie path. A third is allowed, a fourth fails.
        for (int starts = 0; ; starts++)
        {
            Assert.True(starts < 3, "A lesson comes back");
            using var game = Start(folder);
            if (game.Scene == "StartShip")
                game.ChooseFirstShip();
            // Also true right after the choice above, which ends in the first battle.
            if (game.Scene != "Menu")
                game.WinAndReturnToPort();

            game.WalkPortLesson(beforeEachPress: _ => game.PortStep is not EquipItemTutorialToBattleStep);
            // Leaving the round disposes the game, so the next start has the folder to itself.
            if (game.PortStep is not null)
                continue;

            AssertPortIsFree(game);
            Assert.Equal((1, 1, 1), (game.Get<ShipService>().ShipsCount, game.Owned(Gift), game.Owned("camo_dawn_split")));
            Assert.True(game.Get<TutorialService>().IsTutorialComplete(TutorialModule.RookiePathTutorialId));
            Assert.True(IsGiftFitted(game) || game.Get<SoftTutorialService>().ActiveSoftTutorial is EquipItemSoftTutorial);
            return;
        }
    }

    /// <summary>At each step only the lit control can be pressed, and the sentence and the pointer belong to it.</summary>
    static void WalkAndCheckEachStep(BootedGame game, Hands hands)
    {
        // One press on the pad before the walk, so that the first step is already checked with the
        // gamepad in use.
        if (hands == Hands.Gamepad)
            game.Tap(PadButton.DpadUp);
        game.WalkPortLesson(hands, lit =>
        {
            // Gives the sentence and the pointer time to come to rest before their places are
            // compared.
            game.Wait(1.6f);
            // A window brings controls of its own, so the rule of one control is only checked
            // without one.
            if (!game.Get<IWindowsService>().AnyWindow)
                Assert.Same(lit, Assert.Single(game.Controls));
            AssertSentenceSuits(game, lit);
            if (hands != Hands.Gamepad)
                AssertPointerSuits(game, lit);
            return true;
        });
        // A step that is passed over logs a warning, so an empty log shows that none was.
        Assert.Empty(game.Log.Warnings);
    }

    /// <summary>Elsewhere a player who wants to go back would quit by accident.</summary>
    static void AssertOnlyHomeOffersToQuit(BootedGame game)
    {
        game.Tap(Key.Escape);
        Assert.Equal(game.Screen is PortUIState, game.Window<DialogWindow>() is not null);
        // Closes the dialog that the first Escape has opened at home, so that the walk can go on.
        game.Tap(Key.Escape);
    }

    static void Misbehave(BootedGame game, Selectable lit)
    {
        var input = game.App.Input;
        Control[] buttons =
        [
            input[Key.Q], input[Key.E], input[Key.Tab], input[Key.RightArrow], input[Key.PageDown], input[PadButton.LeftShoulder],
            input[Key.Escape], input[PadButton.ButtonEast],
        ];
        foreach (var button in buttons)
            game.Tap(button, thenWait: 0);

        // Places as shares of the screen; on 1280 by 720, 0.9 and 0.15 give the point 1152, 108.
        foreach (var share in new Vector2[] { new(0.03f, 0.95f), new(0.97f, 0.95f), new(0.5f, 0.04f), new(0.9f, 0.15f), new(0.5f, 0.95f) })
        {
            var place = share * game.App.ScreenSize;
            // A click on the lit control would be the press the lesson asks for, so such places
            // are left out.
            if (lit.RectTransform.WorldRect.Contains(place))
                continue;
            input.MoveMouse(place);
            game.Tap(MouseButton.Left, thenWait: 0);
        }
    }

    static void AssertSentenceSuits(BootedGame game, Selectable lit)
    {
        var hints = game.Get<AnnouncementService>();
        // While a reward is shown, no sentence is demanded.
        if (game.Window<RewardWindow>() is not null)
            return;
        Assert.NotNull(hints.CurrentHint);
        var area = hints.TextHintWidget.RectTransform.WorldRect;
        Assert.False(area.Overlaps(lit.RectTransform.WorldRect), $"{hints.CurrentHint} covers its control");
        var screen = new Rect(0, 0, game.App.ScreenSize.X, game.App.ScreenSize.Y);
        // If two opposite corners lie on the screen, the whole rectangle does.
        Assert.True(screen.Contains(area.Min) && screen.Contains(area.Max), $"{hints.CurrentHint} is cut off");
        // A control that shows a key needs a sentence that names the same key.
        if (lit.Object.Find<KeyHint>(Scope.Descendants) is { } key)
            Assert.Contains(key.Label, TextHintConfig.Named(hints.CurrentHint!).HintData[1].Hint);
    }

    static void AssertPointerSuits(BootedGame game, Selectable lit)
    {
        var tip = Assert.Single(game.App.Stage.FindAll<GestureHint>(), hand => hand.IsActive).Transform.Position.AsVector2();
        Assert.True(lit.RectTransform.Covers(tip), $"The pointer misses {lit}");
        // The reach is scaled with the canvas, as the pointer is, so the check holds at any screen
        // size.
        var reach = GestureTemplates.PointerReach * lit.RectTransform.Canvas!.RectTransform.LossyScale.Y;
        // The pointer extends right and down from its tip. With the tip at 100, 100 and a reach of
        // 40 by 60, it starts at 100, 40. Shrinking it a little lets it touch a text without
        // counting as covering it.
        var pointer = new Rect(tip.X, tip.Y - reach.Y, reach.X, reach.Y).Grown(-1);
        Assert.DoesNotContain(lit.Object.FindAll<Text>(Scope.Descendants), text => text.WorldBlock.Overlaps(pointer));
    }

    static void AssertPortIsFree(BootedGame game)
    {
        Assert.False(game.IsShaded);
        game.EscapeFromWindows();
        // Escape is pressed only until home is reached, because one more would bring up the
        // question whether to quit.
        for (int presses = 0; presses < 3 && game.Screen is not PortUIState; presses++)
            game.Tap(Key.Escape);
        // Closes what may have opened on the way home, since a window would keep the main panel
        // from taking keys.
        game.EscapeFromWindows();
        Assert.True(game.Get<MainPanel>() is { TakesKeys: true, PlayButton.IsReachable: true });
    }

    /// <summary>
    /// The folders are named by the number already there: 0, 1, 2 and so on. This stays unique
    /// because none is deleted before the test ends.
    /// </summary>
    string NewFolder() => _Folders.CreateSubdirectory($"{_Folders.GetDirectories().Length}").FullName;
}
