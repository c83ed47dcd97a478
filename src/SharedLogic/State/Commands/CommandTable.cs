using System.Collections.Frozen;
using TamberLib.Serialization;
using TamberLib.State.Numbers;

namespace TamberLib.State.Commands;

/// <summary>
/// The table of all commands, for sending and for running them: one row for every <see cref="ICommand"/> of this library.
/// </summary>
public static class CommandTable
{
    static readonly FrozenDictionary<int, Type> _TypeById = typeof(ICommand).Assembly.GetTypes()
        .Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(ICommand)))
        .ToDictionary(type => CommandCode.CodeByName(type.Name))
        .ToFrozenDictionary();

    public static IReadOnlyDictionary<int, Type> CommandCodeToType => _TypeById;

    /// <summary>The row for the envelope's id, or null if no command has that id.</summary>
    public static Row? Find(CommandContainer? envelope) =>
        envelope is not null && _TypeById.TryGetValue(envelope.CommandId, out var type) ? RowOf(type) : null;

    /// <summary>The bytes for <see cref="Command.SerializedCommandData"/>.</summary>
    public static byte[] Encode(ISerializer serializer, ICommand command) => serializer.Serialize(new CommandContainer
    {
        CommandId = CommandCode.CodeByName(command.GetType().Name),
        CommandData = RowOf(command.GetType()).Encode(serializer, command),
    });

    /// <summary>
    /// Creates a row only when it is needed: most runs use few of the commands, and each row adds some compilation to the start.
    /// </summary>
    static Row RowOf(Type type) => (Row)Activator.CreateInstance(typeof(Row<>).MakeGenericType(type))!;

    /// <summary>Serializes and deserializes the records of one command.</summary>
    public abstract class Row
    {
        public abstract Type Type { get; }

        public abstract byte[] Encode(ISerializer serializer, ICommand command);

        public abstract ICommand Decode(ISerializer serializer, byte[] data);
    }

    sealed class Row<T> : Row where T : class, ICommand
    {
        public override Type Type => typeof(T);

        public override byte[] Encode(ISerializer serializer, ICommand command) => serializer.Serialize((T)command);

        public override ICommand Decode(ISerializer serializer, byte[] data) =>
            serializer.Deserialize<T>(data) ?? throw new InvalidDataException($"The command {typeof(T).Name} has no record.");
    }
}

public static class CommandCode
{
    /// <summary>The id of the command record of that name.</summary>
    public static int CodeByName(string? cmdName) => (int)Crc32.Compute(cmdName ?? "");
}
