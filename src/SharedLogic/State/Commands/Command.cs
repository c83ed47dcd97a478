using System.Text.Json.Serialization;
using TamberLib.State.Formats;
using TamberLib.State.SaveSystem;

namespace TamberLib.State.Commands;

/// <summary>A command of the player: when it was given, its number in the player's history, and its content.</summary>
[MessagePackObject]
public sealed class Command
{
    /// <summary>UTC ticks.</summary>
    [Key(0)] public long Timestamp;

    [Key(1)] public int SerialNumber;

    /// <summary>The bytes of a <see cref="CommandContainer"/>.</summary>
    [Key(2)] public byte[]? SerializedCommandData;
}

/// <summary>The bytes of a command record, with the id that says which record it is.</summary>
[MessagePackObject]
public sealed class CommandContainer
{
    [Key(1)] public int CommandId;
    [Key(2)] public string? DebugInfo;
    [Key(3), JsonConverter(typeof(CommandDataConverter))] public byte[]? CommandData;
}

/// <summary>Commands that are sent together; all of them ran under the same rules and definitions.</summary>
[MessagePackObject]
public sealed class CommandBatch
{
    [Key(0)] public List<Command> commandsList { get; init; } = [];

    /// <summary>The control hash of the state after the last command; 0 unless the batch was read from the log.</summary>
    [Key(1)] public int controlHash;

    [Key(2)] public uint SharedLogicCrc;
    [Key(3)] public uint DefinitionsVersion;
    [Key(4)] public bool IsEditor;

    /// <summary>The commands as the log stores them. The last one has the hash of the state after it.</summary>
    public IEnumerable<StoredCommand> ToStored(int hash) => commandsList.Select(command => new StoredCommand(
        command.SerialNumber, command.SerializedCommandData, SharedLogicCrc, DefinitionsVersion,
        command == commandsList[^1] ? hash : null, command.Timestamp));
}
