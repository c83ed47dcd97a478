const int Failed = 1, Misused = 2;

var line = new CommandLine(args);
string usage = $"{StartOptions.Usage}\n{AppOptions.Usage}";
if (line.Has("--help"))
{
    Console.WriteLine($"Switches:\n{usage}");
    return 0;
}

StartOptions start;
AppOptions options;
try
{
    line.RefuseAllBut(usage);
    start = StartOptions.From(line);
    options = AppOptions.From(line, DataFolder.DefaultPath);
}
catch (PlainException exception)
{
    Console.Error.WriteLine(exception.Message);
    return exception is ContentException ? Failed : Misused;
}

try
{
    HeadStart.Begin();
    using var window = Window.Open("Zeph", options);
    for (bool again = true; again;)
    {
        using var app = Open(options with { Window = window }, out var refusal);
        using var logFile = new LogFile(app.Data.PathOf(LogFile.Name));
        Log.Info($"The picture is drawn by {window.Gpu.Name}.");
        using var damage = new DamageWatch();
        if (damage.InterfaceFault is null && refusal is not null)
        {
            Failures.FolderIsRefused(refusal);
            app.Run();
        }
        else if (damage.InterfaceFault is null)
        {
            if (start.Context is not (FirstContext.TestDrive or FirstContext.TeamBattle))
                HeadStart.BeginPort(app);
            WindowIcon.Set("anchor");
            damage.Initializer = ProjectAppInitializationPoint.InitializeApplication(start);
            app.Run();
        }

        if (damage.InterfaceFault is { } fault)
        {
            Failures.CannotShowAnything(fault);
            return Failed;
        }

        again = app.WantsRestart;
    }

    return 0;
}
catch (PlainException exception)
{
    Console.Error.WriteLine(exception.Message);
    return Failed;
}

// Where the player's folder cannot be used, a game without one has the window to say so.
static App Open(AppOptions options, out DataFolderException? refusal)
{
    refusal = null;
    try
    {
        return new App(options);
    }
    catch (DataFolderException exception) when (options.ShotFile is null)
    {
        Console.Error.WriteLine(exception.Message);
        refusal = exception;
        return new App(options with { DataPath = null });
    }
}
