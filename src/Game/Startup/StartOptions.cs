namespace Zeph.Startup;

/// <summary>The contexts in which the game can be told to begin.</summary>
public enum FirstContext { Menu, Battle, TestDrive, Tutorial, FirstShip }

/// <summary>What the command line says about the start.</summary>
/// <param name="Context">Null leaves it to the player's progress.</param>
/// <param name="Ship">The ship of a test drive, by its id or name.</param>
public sealed record StartOptions(
    FirstContext? Context = null, string Ship = PortShip.FirstShown, SailWeather? Weather = null, Departure Departure = default)
{
    public const string Usage = """
          --context NAME     begin in menu, battle, test-drive, tutorial or first-ship
          --test-sail [SHIP] begin in a test drive, with the ship of this name or id
          --weather NAME     its weather: noon, dusk or storm
          --ahead            set out at full ahead
          --look DEGREES     begin with the view so far to starboard of the bow
        """;

    public static StartOptions From(CommandLine line)
    {
        if (line.Has("--test-sail"))
        {
            string ship = line.Value("--test-sail") ?? PortShip.FirstShown;
            if (ShipRoster.Find(ship) is null)
                throw new PlainException($"There is no ship '{ship}'. There are: {string.Join(", ", ShipRoster.ByRank.Select(each => each.Name))}.");
            var departure = new Departure(line.Has("--ahead"), line.Number<float>("--look"));
            return new StartOptions(FirstContext.TestDrive, ship, WeatherOf(line), departure);
        }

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

    static SailWeather? WeatherOf(CommandLine line) => !line.Has("--weather") ? null
        : SailWeather.Find(line.Value("--weather"))
        ?? throw new PlainException($"--weather needs noon, dusk or storm, not '{line.Value("--weather")}'.");
}
