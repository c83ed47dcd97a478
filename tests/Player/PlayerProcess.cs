using System.Diagnostics;

namespace TamberLib.Simulated;

/// <summary>How tests and benches start this program.</summary>
public static class PlayerProcess
{
    public const string PlayUntilKilled = "play", TimeCommands = "time", Replay = "replay";

    const string Program = "Player";

    /// <summary>The program that was built with its caller.</summary>
    public static ProcessStartInfo Ordinary(params string[] words) =>
        In($"../../Player/{new DirectoryInfo(AppContext.BaseDirectory).Name}", words);

    /// <summary>The program that <c>./bench</c> compiles ahead, as <c>./play</c> does with the game.</summary>
    public static ProcessStartInfo CompiledAhead(params string[] words) => In("../../../player", words);

    /// <summary>Runs a program to its end and returns the lines that it printed.</summary>
    public static string[] Run(this ProcessStartInfo start)
    {
        using var process = Process.Start(start)!;
        string printed = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0
            ? printed.Split('\n', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            : throw new InvalidOperationException($"{start.FileName} has ended with {process.ExitCode}: {printed}");
    }

    static ProcessStartInfo In(string folder, string[] words) =>
        new(Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, folder, Program)), words) { RedirectStandardOutput = true };
}
