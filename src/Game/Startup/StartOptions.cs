namespace Zeph.Startup;

/// <summary>The contexts in which the game can be told to begin.</summary>
public enum FirstContext { Menu, Battle, TestDrive, Tutorial, FirstShip }

/// <summary>What the command line says about the start.</summary>
/// <param name="Context">Null leaves it to the player's progress.</param>
/// <param name="Ship">The ship of a test drive.</param>
public sealed record StartOptions(FirstContext? Context = null, string Ship = PortShip.FirstShown)
{
    public const string Usage = """
          --context NAME     begin in menu, battle, test-drive, tutorial or first-ship
          --test-sail [SHIP] begin in a test drive, with the ship of this id from content/Items
        """;

    public static StartOptions From(CommandLine line)
    {
        if (line.Has("--test-sail"))
            return new StartOptions(FirstContext.TestDrive, line.Value("--test-sail") ?? PortShip.FirstShown);
        if (!line.Has("--context"))
            return new StartOptions();
        return new StartOptions(line.Value("--context") switch
        {
            "menu" => FirstContext.Menu,
            "battle" => FirstContext.Battle,
            "test-drive" => FirstContext.TestDrive,
            "tutorial" => FirstContext.Tutorial,
            "first-ship" => FirstContext.FirstShip,
            var other => throw new PlainException($"--context needs menu, battle, test-drive, tutorial or first-ship, not '{other}'."),
        });
    }
}
