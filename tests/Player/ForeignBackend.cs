using System.Globalization;
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.State.Modules;
using TamberLib.Tables.Defs;

namespace TamberLib.Simulated;

/// <summary>Replays a player's commands on a fresh profile in another process, as a backend in another country would.</summary>
static class ForeignBackend
{
    const string NoCultureLibrary = "DOTNET_SYSTEM_GLOBALIZATION_INVARIANT";

    /// <summary>
    /// No culture library at all; Turkish, with its two kinds of i and its decimal comma; and Arabic, with its own digits and calendar.
    /// </summary>
    public static readonly string[] Cultures = ["", "tr-TR", "ar-SA"];

    /// <param name="sessions">The profile is loaded again for each.</param>
    /// <returns>The control hash in each of the <see cref="Cultures"/>.</returns>
    public static int[] HashesAfter(Guid playerId, List<List<Command>> sessions)
    {
        using var folder = DataFolder.Temporary();
        string file = folder.PathOf("commands.bin");
        File.WriteAllBytes(file, Serializer.Serialize((playerId, sessions)));
        return [.. Cultures.AsParallel().AsOrdered().Select(culture => HashIn(culture, file))];
    }

    /// <summary>Runs in the other process and prints the control hash. Fails without the library that knows the culture.</summary>
    public static int Replay(string file, string culture)
    {
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo(culture, predefinedOnly: true);
        CultureInfo.CurrentUICulture = CultureInfo.CurrentCulture;
        var (playerId, sessions) = Serializer.Deserialize<(Guid, List<List<Command>>)>(File.ReadAllBytes(file));
        var defs = Definitions.Load(ContentFiles.Shipped);
        var logic = new SharedLogicCore(DefaultStateFactory.MakeDefaultState(playerId), defs);
        foreach (var session in sessions)
        {
            logic = new SharedLogicCore(Serializer.Deserialize<UserProfile>(logic.SerializedState), defs);
            logic.ApplyCommands(session);
        }

        Console.WriteLine(logic.GetStateControlHash().ToString(CultureInfo.InvariantCulture));
        return 0;
    }

    static int HashIn(string culture, string file)
    {
        var start = PlayerProcess.Ordinary(PlayerProcess.Replay, file, culture);
        start.Environment[NoCultureLibrary] = culture == "" ? "1" : "0";
        return int.Parse(start.Run()[^1], CultureInfo.InvariantCulture);
    }
}
