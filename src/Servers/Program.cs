using System.Globalization;
using System.Runtime.InteropServices;
using Quill.Demo;
using Quill.Hosting;

const string Usage = $"""
    {ServerSet.Usage}
      --demo             start no server, but play a scripted match of one human and nine bots in the terminal
      --fast             play the demo without waiting for the clock
    """;

CultureInfo.CurrentCulture = CultureInfo.DefaultThreadCurrentCulture = CultureInfo.InvariantCulture;
var line = new CommandLine(args);
try
{
    if (line.Has("--help"))
    {
        Console.WriteLine($"Switches:\n{Usage}");
        return 0;
    }

    line.RefuseAllBut(Usage);
    if (line.Has("--demo"))
        PlayDemo(fast: line.Has("--fast") || Console.IsOutputRedirected);
    else
        Serve();
    return 0;
}
catch (PlainException exception)
{
    Terminal.Write(exception.Message, isFault: true);
    return 1;
}

void Serve()
{
    using var stop = new ManualResetEventSlim();
    using var stopped = new ManualResetEventSlim();
    using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
    using var ended = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);

    // Sent when the terminal is closed, or the connection to a rented machine. Under nohup it stays ignored.
    using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Stop);
    try
    {
        ServeUntil(stop);
    }
    finally
    {
        stopped.Set();
    }

    void Stop(PosixSignalContext signal)
    {
        signal.Cancel = true;
        stop.Set();

        // After all signals but Ctrl+C, Windows ends the process as soon as this returns.
        if (OperatingSystem.IsWindows())
            stopped.Wait();
    }
}

void ServeUntil(ManualResetEventSlim stop)
{
    using var data = new DataFolder(line.Value("--data") ?? DataFolder.DefaultPath + "-servers");
    Log.IsDated = true;
    using var servers = new ServerSet(line, data);
    string commands = string.Join("\nor  ", servers.Addresses.Select(address => $"./play --server {address}"));
    string elsewhere = servers.IsPrivate
        ? "\nFriends outside your network need the public address instead, which your router or provider shows."
        : "";
    string joining = servers.HasLogin
        ? $"Join them with\n\n    {commands}\n\nA packed game has ./zeph, .\\Zeph.cmd or sh Zeph.command in place of ./play.{elsewhere}\n"
        : $"Players log in at the web server elsewhere, whose {Tickets.KeyFile} belongs into this data folder.";
    Terminal.Write($"The servers are running version {Build.Version}. {joining}\nTheir data folder is {data.Path}\nCtrl+C stops them.");
    stop.Wait();
}

static void PlayDemo(bool fast)
{
    SeededRandom.Shared = new SeededRandom(SeededRandom.NewSeed());
    using var demo = new DemoMatch(Console.Out);
    while (demo.Step())
    {
        if (!fast)
            Thread.Sleep(LocalMatch.StepMs);
    }
}
