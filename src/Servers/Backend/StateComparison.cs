using System.Text;
using MessagePack;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.State.Modules;

namespace Quill.Backend;

/// <summary>Finds where a game and the backend have parted, for those who have to fix it.</summary>
static class StateComparison
{
    /// <summary>A caller decides how much there is to tell.</summary>
    const int LongestText = 16 * 1024;

    /// <param name="gamesProfile">The game sends it with its commands.</param>
    public static HashMismatchInfo Compare(ISharedLogic logic, List<Command> commands, byte[]? gamesProfile)
    {
        var (own, games) = (ModulesIn(logic.SerializedState), ModulesIn(gamesProfile));
        var differing = own.Keys.Union(games.Keys).Where(name => !StateIn(own, name).SequenceEqual(StateIn(games, name)))
            .Order(StringComparer.Ordinal).ToList();
        return new(Describe(commands, (command, text) => Write(logic, command, text)), Client: States(games), Server: States(own));

        string States(Dictionary<string, byte[]> modules) =>
            Describe(differing, (name, text) => Write(name, StateIn(modules, name), text));
    }

    static string Describe<T>(List<T> parts, Action<T, TextWriter> write)
    {
        using var text = new CutText();
        foreach (var part in parts.TakeWhile(_ => !text.IsFull))
            write(part, text);
        return text.ToString();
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

    static void Write(ISharedLogic logic, Command command, TextWriter text) => text.WriteLine(
        command.SerializedCommandData is { Length: > LongestText } data ? $"{data.Length} bytes" : logic.CommandsInJson([command]));

    static void Write(string name, byte[] state, TextWriter text)
    {
        text.Write($"{name} ");
        try
        {
            var reader = new MessagePackReader(state);
            if (state.Length == 0)
                text.Write("missing");
            else
                MessagePackSerializer.ConvertToJson(ref reader, text);
        }
        catch (MessagePackSerializationException)
        {
            text.Write("unreadable");
        }

        text.WriteLine();
    }

    /// <summary>Takes in no more than is shown.</summary>
    sealed class CutText : TextWriter
    {
        readonly StringBuilder _Text = new();

        public bool IsFull => _Text.Length >= LongestText;
        public override Encoding Encoding => Encoding.Unicode;

        public override void Write(char value)
        {
            if (!IsFull)
                _Text.Append(value);
        }

        public override string ToString() => IsFull ? $"{_Text} and more" : _Text.ToString();
    }
}
