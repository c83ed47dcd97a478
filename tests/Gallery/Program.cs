using Vantor.Entities;
using Zeph.Gallery;

var line = new CommandLine(args);
try
{
    if (line.Value("--check") is { } pictureFolder)
        return GalleryCheck.Run(pictureFolder, line.Number<int>("--quality") ?? 0);
    if (args.Contains("--missing"))
    {
        FrameTable.Game.Missing(EntityTypes.Systems).ForEach(Console.WriteLine);
        return 0;
    }

    if (line.Value("--gallery") is not { } name)
    {
        Console.WriteLine($"./play --gallery NAME opens one of:\n{Catalogue.Listing}\n\nSwitches:\n{AppOptions.Usage}");
        return 0;
    }

    var exhibit = Catalogue.Get(name);
    using var window = Window.Open($"Gallery: {name}", line);
    using var app = new App(AppOptions.From(line, window) with { DataPath = line.Value("--data") ?? DataFolder.DefaultPath + "-gallery" });
    exhibit.Open(app);
    CodeWatch.Changed += () => app.Workers.Post(() => exhibit.Open(app));
    app.Run();
    return 0;
}
catch (PlainException exception)
{
    Console.Error.WriteLine(exception.Message);
    return 1;
}
