/*
 * Reads the command line and does one of three things: runs the picture check, prints the list of
 * scenes, or opens the named scene in a window until the app ends. A PlainException becomes a
 * message and exit code 1.
 */
using Zeph.Gallery;

var line = new CommandLine(args);
try
{
    if (line.Value("--check") is { } pictureFolder)
        return GalleryCheck.Run(pictureFolder, line.Number<int>("--quality") ?? 0);

    if (line.Value("--gallery") is not { } name)
    {
        Console.WriteLine($"./play --gallery NAME opens one of:\n{Catalogue.Listing}\n\nSwitches:\n{AppOptions.Usage}");
        Console.WriteLine("  --watch            apply saved code at once, as shaders always are");
        return 0;
    }

    var exhibit = Catalogue.Get(name);
    // The suffix keeps the gallery's default data apart from the game's.
    var options = AppOptions.From(line, DataFolder.DefaultPath + "-gallery");
    using var window = Window.Open($"Gallery: {name}", options);
    using var app = new App(options with { Window = window });
    exhibit.Open(app);
    // Reopening is posted to the app's workers and not run inside the event.
    CodeWatch.Changed += () => app.Workers.Post(() => exhibit.Open(app));
    app.Run();
    return 0;
}
catch (PlainException exception)
{
    Console.Error.WriteLine(exception.Message);
    return 1;
}
