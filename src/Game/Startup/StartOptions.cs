namespace Zeph.Startup;

/// <summary>The contexts in which the game can start.</summary>
public enum FirstContext
{
    Menu,

    /// <summary>A new player's first battle.</summary>
    Battle,
    TeamBattle,
    TestDrive,
    Tutorial,

    /// <summary>The older, longer lesson, with a landing by helicopter.</summary>
    ClassicTutorial,
    FirstShip,
}

/// <summary>The options of the command line for the start.</summary>
/// <param name="Context">Null if it depends on the player's progress.</param>
/// <param name="Ship">The ship of a battle or test drive, by its id or name; null for the default.</param>
public sealed record StartOptions(FirstContext? Context = null, string? Ship = null, EnvironmentSettingsData? Weather = null)
{
    public const string Usage = """
          --battle [SHIP]    begin in a battle against bots, with your own ship or the one of this name or id
          --map ID           its map, such as map_2_coastal or coastal
          --autopilot        let a bot command your ship in it
          --test-sail [SHIP] begin in a test drive
          --weather NAME     the weather of either, such as noon, dusk, rain or night
                             (a battle with other players keeps its own)
          --context NAME     begin in menu, battle, test-drive, tutorial, classic-tutorial or first-ship
                             (a new player skips the lessons before it for good, as with --battle and --test-sail)
          --server HOST      join the servers that ./serve has started there; HOST:PORT if it names a port
        """;

    static readonly string[] _Beginnings = ["--battle", "--test-sail", "--context"];

    /// <summary>Null to let the matchmaker choose.</summary>
    public Scenes? Map { get; init; }
    public bool Autopilot { get; init; }

    /// <summary>Null to play offline.</summary>
    public ServerAddress? Server { get; init; }

    /// <summary>For tests and benches: sets the difficulty of a battle.</summary>
    public DebugParameters Debug { get; init; }

    public SkippedLessons SkippedLessons => Context switch
    {
        null or FirstContext.Tutorial or FirstContext.ClassicTutorial => SkippedLessons.None,
        FirstContext.FirstShip => SkippedLessons.AtSea,
        _ => SkippedLessons.All,
    };

    public static StartOptions From(CommandLine line) => FirstContextOf(line) with { Server = ServerOf(line) };

    /// <summary>If not given, the server that this game was packed with.</summary>
    static ServerAddress? ServerOf(CommandLine line) => line.Has("--server")
        ? ServerAddress.Parse(line.Value("--server"))
        : ContentFiles.Shipped.Read<PlatformConfigurationContainer>("Config/PlatformConfigurationContainer").Address;

    static StartOptions FirstContextOf(CommandLine line)
    {
        if (_Beginnings.Count(line.Has) > 1)
            throw new PlainException($"Only one of {string.Join(", ", _Beginnings)} can say where the game begins.");
        if (line.Has("--battle"))
        {
            var battle = new StartOptions(FirstContext.TeamBattle, ShipOf(line, "--battle"), WeatherOf(line));
            return battle with { Map = MapOf(line), Autopilot = line.Has("--autopilot") };
        }
        if (line.Has("--map") || line.Has("--autopilot"))
            throw new PlainException("--map and --autopilot need --battle.");
        if (line.Has("--test-sail"))
            return new StartOptions(FirstContext.TestDrive, ShipOf(line, "--test-sail"), WeatherOf(line));
        if (line.Has("--weather"))
            throw new PlainException("--weather needs --battle or --test-sail.");
        if (!line.Has("--context"))
            return new StartOptions();
        return new StartOptions(line.Value("--context") switch
        {
            "menu" => FirstContext.Menu,
            "battle" => FirstContext.Battle,
            "test-drive" => FirstContext.TestDrive,
            "tutorial" => FirstContext.Tutorial,
            "classic-tutorial" => FirstContext.ClassicTutorial,
            "first-ship" => FirstContext.FirstShip,
            var other => throw new PlainException(
                $"--context needs menu, battle, test-drive, tutorial, classic-tutorial or first-ship, not '{other}'."),
        });
    }

    static string? ShipOf(CommandLine line, string name) => line.Value(name) is { } ship ? ShipRoster.Require(ship).Id : null;

    /// <summary>The map named by <c>--map</c>, if the switch is given.</summary>
    public static Scenes? MapOf(CommandLine line) =>
        line.Has("--map") ? Enum.Parse<Scenes>(FindMap(line.Value("--map") ?? "", GameStartService.GameMaps)) : null;

    /// <summary>The map with this id, or whose id ends with it.</summary>
    public static string FindMap(string wanted, IReadOnlyList<string> maps) =>
        maps.FirstOrDefault(id => id == wanted || id.EndsWith($"_{wanted}", StringComparison.OrdinalIgnoreCase))
        ?? throw new PlainException($"There is no map '{wanted}'. Choose from: {string.Join(", ", maps)}.");

    static EnvironmentSettingsData? WeatherOf(CommandLine line) => !line.Has("--weather") ? null
        : EnvironmentSettingsData.Find(line.Value("--weather")) ?? throw new PlainException(
            $"There is no weather '{line.Value("--weather")}'. Choose from: {string.Join(", ", EnvironmentSettingsData.AllMoods)}.");
}
