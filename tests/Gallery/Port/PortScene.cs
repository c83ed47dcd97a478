/*
 * Starts the game's own application at its menu and then guides it from outside. A routine waits
 * until start-up has settled and picks one way by the command line: --sheet visits each stop and
 * saves its picture, --open visits one stop, and with neither a dropdown lists the stops. When
 * both are given, --sheet wins, because it is asked for first.
 */
using System.Collections;
using Vantor.Interface;
using Zeph.Startup;
using Zeph.Tests.Port;

namespace Zeph.Gallery.Port;

[GalleryScene("port", "the port of a player who owns everything, or a --new one, unless --data holds another; "
    + "--open NAME shows a screen, --sheet DIR saves all")]
sealed class PortScene : GalleryScene
{
    protected override void OnFirstFrame()
    {
        // A fixed date keeps the port the same from day to day, unless the caller names a date.
        if (!App.Options.CommandLine.Has("--date"))
            App.Clock.SetDate(PortStops.Date);
        // With --new no fill step is passed, so the profile gets nothing from FilledProfile.
        var initializer = ProjectAppInitializationPoint.InitializeApplication(
            new StartOptions(FirstContext.Menu), App.Options.CommandLine.Has("--new") ? null : FilledProfile.Fill);
        App.Routines.Start(Guide(App, initializer));
    }

    /// <summary>This routine belongs to the app, because the port replaces the scene.</summary>
    static IEnumerator Guide(App app, RootAppInitializer initializer)
    {
        yield return Wait.Until(() => initializer.IsSettled);
        var stops = PortStops.All;
        if (app.Options.CommandLine.Value("--sheet") is { } folder)
        {
            yield return SaveAll(app, stops, folder);
        }
        else if (app.Options.CommandLine.Value("--open") is not { } wanted)
        {
            Ui.Screen("Stops", Ui.MenuOrder - 1)
                .Dropdown([.. stops.Select(stop => stop.Name)], changed: index => app.Routines.Start(stops[index].Visit()))
                .Sized(360, 40).At(Anchor.Top, 0, 8);
        }
        else if (stops.FirstOrDefault(stop => stop.Name.StartsWith(wanted, StringComparison.OrdinalIgnoreCase)) is { } stop)
        {
            // The start of a name is enough, in either case of letters; when several stops match,
            // the first in the list wins.
            yield return stop.Visit();
        }
        else
        {
            string known = string.Join(", ", stops.Select(each => each.Name));
            Log.Error($"The port has no '{wanted}'. It has what PortStops.cs lists: {known}.");
        }
    }

    static IEnumerator SaveAll(App app, IReadOnlyList<PortStop> stops, string folder)
    {
        const float SecondsToSettle = 2;
        const int FramesToSettle = 30;
        foreach (var stop in stops)
        {
            // Without the world behind them, screens settle within a moment on any machine.
            app.Graphics.Curtains.Add(app);
            yield return stop.Visit();
            yield return Wait.RealSeconds(SecondsToSettle);
            // Frames are counted on top of the seconds, so a slow machine still draws 30 of them:
            // from frame 500 the wait lasts until 530.
            long settled = app.Clock.Frame + FramesToSettle;
            yield return Wait.Until(() => app.Clock.Frame >= settled);

            // The curtain is lifted a frame before the picture is taken, so that the world is
            // drawn in it again.
            app.Graphics.Curtains.Remove(app);
            yield return Wait.NextFrame;
            var picture = app.TakePicture();
            yield return Wait.Until(() => picture.IsDone);
            picture.Result.Save(Path.Combine(folder, stop.Name + ".png"));
        }

        app.Quit();
    }
}
