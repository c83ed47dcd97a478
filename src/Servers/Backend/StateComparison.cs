using MessagePack;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.State.Modules;

namespace Quill.Backend;

/// <summary>Finds where a game and the backend have parted, for those who have to mend it.</summary>
static class StateComparison
{
    /// <param name="gamesProfile">The game sends it with its commands.</param>
    public static HashMismatchInfo Compare(ISharedLogic logic, List<Command> commands, byte[]? gamesProfile)
    {
        var (own, games) = (ModulesIn(logic.SerializedState), ModulesIn(gamesProfile));
        var differing = own.Keys.Union(games.Keys).Where(name => !StateIn(own, name).SequenceEqual(StateIn(games, name)))
            .Order(StringComparer.Ordinal).ToList();
        return new(logic.CommandsInJson(commands), Client: Describe(games), Server: Describe(own));

        string Describe(Dictionary<string, byte[]> modules) =>
            string.Join(", ", differing.Select(name => $"{name} {InJson(StateIn(modules, name))}"));
    }

    static Dictionary<string, byte[]> ModulesIn(byte[]? profile)
    {
        try
        {
            return Serializer.Deserialize<UserProfile?>(profile ?? [])?.ModulesDict ?? [];
        }
        catch (MessagePackSerializationException)
        {
            return [];
        }
    }

    static byte[] StateIn(Dictionary<string, byte[]> modules, string name) => modules.GetValueOrDefault(name) ?? [];

    static string InJson(byte[] state)
    {
        try
        {
            return state.Length == 0 ? "missing" : MessagePackSerializer.ConvertToJson(state);
        }
        catch (MessagePackSerializationException)
        {
            return "unreadable";
        }
    }
}
