/*
 * Follows a new player through one long run: the lesson at sea, the choice of a ship, a battle
 * played by the Pupil, and the two lessons in port with a battle between them. The data is kept in
 * one temporary folder, and a second start from that folder must show the same possessions. With a
 * display, the run is drawn in a window, each scene is checked for a blank picture, and the built
 * program is also started on the folder. Without one, these picture checks and that start are
 * skipped.
 */
using System.Diagnostics;
using TamberLib.Fleet.Ships;
using TamberLib.Tables;
using Zeph.Online.Backend;
using Zeph.Signals;
using Zeph.Tutorials.FirstLesson;

namespace Zeph.Tests.Lessons;

/// <summary>The path of every new player. If there is a screen, it is played in a window and ends in the real program.</summary>
public sealed class FirstVoyageTests : IDisposable
{
    /// <summary>
    /// Used for the test's window and again for the size given to the real program.
    /// </summary>
    static readonly WindowPlace _Place = new(480, 270);

    readonly DirectoryInfo _Folder = Directory.CreateTempSubdirectory("voyage-");
    readonly Window? _Window = Environment.GetEnvironmentVariable("DISPLAY") is null or "" ? null : new("Zeph", _Place.Width, _Place.Height);

    public void Dispose()
    {
        _Window?.Dispose();
        _Folder.Delete(recursive: true);
    }

    [Fact]
    public void From_an_empty_folder_through_lessons_and_battles_to_a_reward_that_outlives_a_restart()
    {
        string earned;
        using (var game = Pupil.Start(folder: _Folder.FullName, window: _Window))
        {
            var completed = game.Collect<TutorialCompletedSignal>();
            LearnToFight(game);
            game.Settle();
            LookAround(game, "StartShip");
            game.ChooseFirstShip();

            // Taken before the battle, so that the comparison in port shows that the battle has
            // changed something.
            string before = PossessionsIn(game);
            LookAround(game, "map_0_start_battle");
            new Pupil(game).FightToEnd();
            game.LeaveThroughResult();
            LookAround(game, "Menu");
            Assert.NotEqual(before, PossessionsIn(game));

            game.WalkPortLesson();
            game.WinAndReturnToPort();
            game.WalkPortLesson();
            // Pairs of lesson number and skipped flag: four lessons ended in this order and none
            // was skipped.
            Assert.Equal([(1, false), (2, false), (3, false), (4, false)], completed.Select(each => (each.TutorialNumber, each.Skiped)));
            earned = PossessionsIn(game);
        }

        if (_Window is not null)
            StartProgram();
        // The first game has been disposed by now, so what this one shows can only come from the
        // folder.
        using var again = Pupil.Start(folder: _Folder.FullName);
        Assert.Equal("Menu", again.Scene);
        Assert.Equal(earned, PossessionsIn(again));
    }

    static void LearnToFight(BootedGame game)
    {
        var pupil = new Pupil(game);
        LookAround(game, game.Scene);
        // Null without a window, and then the comparison below holds trivially. With one, it
        // demands that no GPU program is compiled between the first look and the last step.
        int? programs = game.App.Window?.Gpu.ProgramsCompiled;
        pupil.Play(untilStep: nameof(FirstTutorialPWFinishTutorialStep));
        LookAround(game, game.Scene);
        Assert.Equal(programs, game.App.Window?.Gpu.ProgramsCompiled);
        pupil.Play();
        Assert.Equal(SeaLessonTests.Steps.Select(step => step.Data), pupil.Began.Keys);
        Assert.InRange(pupil.Began[nameof(FirstTutorialPWMoveForwardStep)], 0, 12);
        Assert.InRange(game.App.Clock.GameTime, 0, 240);

        // A newcomer, who aims by hand, takes longer to sink the last enemy.
        double duel = pupil.Began[nameof(FirstTutorialPWFinishTutorialStep)] - pupil.Began[nameof(FirstTutorialPWKillEnemyStep)];
        Assert.True(duel is >= 18 and <= 32, $"The first lesson's last duel takes {duel:0.0} s, which should be 18 to 32");
    }

    static void LookAround(BootedGame game, string scene)
    {
        Assert.Equal(scene, game.Scene);
        // The picture is taken only if there is a window, because the left side of the condition
        // is evaluated first.
        Assert.False(game.App.Window is not null && game.App.StepToPicture().IsBlank, $"{scene} shows nothing");
    }

    static string PossessionsIn(BootedGame game) => string.Join(", ",
        $"battles: {game.Get<AccountInfoService>().BattlesCount}",
        $"experience: {game.Get<AccountInfoService>().Experience}",
        $"silver: {game.Owned(CurrencyConstants.SoftCurrencyItemId)}",
        $"ships: {string.Join(' ', game.Get<ShipModule>().ShipItems)}");

    /// <summary>Starts the program as the player would the next day: it has to reach the port without an error.</summary>
    void StartProgram()
    {
        string picture = Path.Combine(_Folder.FullName, "port.png");
        string[] switches = ["--data", _Folder.FullName, "--size", $"{_Place.Width}x{_Place.Height}", "--quality", "0", "--after", "5", "--shot", picture];
        // The name of the test's own output folder is reused in the program's path, so both come
        // from the same kind of build.
        string build = new DirectoryInfo(AppContext.BaseDirectory).Name;
        string program = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../Game", build, "Zeph.Game"));
        using var process = Process.Start(new ProcessStartInfo(program, switches) { RedirectStandardOutput = true })!;
        // Reading to the end comes before waiting for the exit; the other way round, a full output
        // pipe could block both processes.
        string said = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        Assert.Contains("Ready ", said);
        Assert.DoesNotMatch("(?m)^(error|warning):", said);
        Assert.True(File.Exists(picture));
    }
}
