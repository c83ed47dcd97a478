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
        var initializer = new RootAppInitializer(start);
        using var damage = new DamageWatch(initializer);
        if (damage.InterfaceFault is null)
        {
            if (start.Context is not FirstContext.TestDrive)
                HeadStart.BeginPort(app);
            ProjectAppInitializationPoint.InitializeApplication(initializer);
            app.Run();
        }

        if (damage.InterfaceFault is { } fault)
        {
            Failures.CannotShowAnything(fault);
            return 1;
        }

        again = app.WantsRestart;
    }

    return 0;
}
catch (PlainException exception)
{
    Console.Error.WriteLine(exception.Message);
    return 1;
}
