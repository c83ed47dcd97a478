/*
 * Turns a mismatch into readable text: the commands as JSON, and both sides' versions of the
 * modules whose bytes differ. Compare splits each profile into modules and picks the differing
 * names once, so that both texts list the same modules in the same order. Describe builds each
 * text by passing its parts to a Write overload, with one length limit for them all.
 */
using System.Text;
using MessagePack;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Commands;
using TamberLib.State.Formats;
using TamberLib.State.Modules;

namespace Quill.Backend;

/// <summary>Finds the difference between the states of a game and the backend, for the developers who have to fix it.</summary>
static class StateComparison
{
    /// <summary>Limited because the caller decides how much there is to report.</summary>
    const int MaxTextLength = 16 * 1024;

    /// <param name="gamesProfile">The profile that the game sends with its commands.</param>
    public static HashMismatchInfo Compare(ISharedLogic logic, List<Command> commands, byte[]? gamesProfile)
    {
        var (own, games) = (ModulesIn(logic.SerializedState), ModulesIn(gamesProfile));
        // A module that only one side has is compared with an empty state, so it is reported
        // unless it is empty itself.
        var differing = own.Keys.Union(games.Keys).Where(name => !StateIn(own, name).SequenceEqual(StateIn(games, name)))
            .Order(StringComparer.Ordinal).ToList();
        return new(Describe(commands, (command, text) => Write(logic, command, text)), Client: States(games), Server: States(own));

        string States(Dictionary<string, byte[]> modules) =>
            Describe(differing, (name, text) => Write(name, StateIn(modules, name), text));
    }

    static string Describe<T>(List<T> parts, Action<T, TextWriter> write)
    {
        using var text = new TruncatingWriter();
        // Checked before each part, so that nothing more is converted once the text is full.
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
            // With no modules from the game, each non-empty module of the backend counts as
            // differing.
            return [];
        }
    }

    static byte[] StateIn(Dictionary<string, byte[]> modules, string name) => modules.GetValueOrDefault(name) ?? [];

    /// <summary>
    /// The writer could cut long JSON only after the whole string had been made, so data above
    /// 16384 bytes is replaced by its length.
    /// </summary>
    static void Write(ISharedLogic logic, Command command, TextWriter text) => text.WriteLine(
        command.SerializedCommandData is { Length: > MaxTextLength } data ? $"{data.Length} bytes" : logic.CommandsInJson([command]));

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
            // The JSON goes straight into the text, so whatever was converted before the error
            // stays in front of this word.
            text.Write("unreadable");
        }

        text.WriteLine();
    }

    /// <summary>Stops storing text at the length that is shown.</summary>
    sealed class TruncatingWriter : TextWriter
    {
        readonly StringBuilder _Text = new();

        public bool IsFull => _Text.Length >= MaxTextLength;
        public override Encoding Encoding => Encoding.Unicode;

        /// <summary>
        /// The other overloads of TextWriter lead here by default, so this one check also limits
        /// strings.
        /// </summary>
        public override void Write(char value)
        {
            if (!IsFull)
                _Text.Append(value);
        }

        public override string ToString() => IsFull ? $"{_Text} and more" : _Text.ToString();
    }
}
