namespace TamberLib.State.Formats;

/// <summary>A player's whole state, as it is saved and sent.</summary>
[MessagePackObject]
public sealed class UserProfile
{
    /// <summary>The 16 bytes of the player's GUID.</summary>
    [Key(1)] public byte[]? UserId;

    /// <summary>The serial number of the last command applied.</summary>
    [Key(2)] public int CommandSerialNumber;

    /// <summary>The state of each module under its class name. States of modules that no longer exist stay.</summary>
    [Key(3)] public Dictionary<string, byte[]> ModulesDict { get; init; } = [];

    /// <summary>The version to which the states have been upgraded.</summary>
    [Key(4)] public int Version;

    [Key(5)] public int SerializationVersion;
    [Key(6)] public uint SharedLogicVersion;

    /// <summary>What game and backend compare: the states, whoever the player is and however many commands led to them.</summary>
    public UserProfile ComparedPart() => new()
    {
        UserId = Guid.Empty.ToByteArray(),
        ModulesDict = ModulesDict,
        Version = Version,
        SerializationVersion = SerializationVersion,
    };
}
