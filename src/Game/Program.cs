var line = new CommandLine(args);
if (line.Has("--help"))
{
    Console.WriteLine($"Switches:\n{StartOptions.Usage}\n{AppOptions.Usage}");
    Console.WriteLine("  --gallery [NAME]   open a scene of the gallery, or list them");
    return 0;
}

try
{
    var start = StartOptions.From(line);
    HeadStart.Begin();
    using var window = Window.Open("Zeph", line);
    var options = AppOptions.From(line, window) with { DataPath = line.Value("--data") ?? DataFolder.DefaultPath };
    for (bool again = true; again;)
    {
        using var app = new App(options);
        using var logFile = new LogFile(app.Data.PathOf("game.log"));
        HeadStart.BeginPort(app);
        ProjectAppInitializationPoint.InitializeApplication(new RootAppInitializer(start));
        app.Run();
        again = app.WantsRestart;
    }

    return 0;
}
catch (PlainException exception)
{
    Console.Error.WriteLine(exception.Message);
    return 1;
}
