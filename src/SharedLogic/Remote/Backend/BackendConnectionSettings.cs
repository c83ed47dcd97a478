using Quill.Net;

namespace TamberLib.Remote.Backend;

/// <summary>Where the backend is, and how the player's commands reach it.</summary>
public sealed class BackendConnectionSettings
{
    /// <summary>The profile is stored only on this device and nothing is sent.</summary>
    public bool UseLocalState = true;

    /// <summary>With a backend: commands wait in a log on the device until it has accepted them.</summary>
    public bool EnableOfflineSharedLogic;

    /// <summary>Every command is saved or sent, and its events are delivered, before it returns.</summary>
    public bool DontPackMultipleCommands;

    /// <summary>Events wait with their commands, so with a value above 1 or a long time-out the port seems unresponsive.</summary>
    public int CommandsBatchSize = 1;

    /// <summary>The minimum number of seconds between two batches.</summary>
    public float CommandsSyncTimeout;

    public string BackendUrl = "http://localhost:50626";

    /// <summary>
    /// 32 hexadecimal digits that sign saves and requests. They detect damage and are not secret, but with other digits saved profiles can
    /// no longer be read.
    /// </summary>
    public string AuthKey = "ac736380fb7f40d1eb3922b46c6848d7";

    /// <summary>Platform configurations may name these; the game does not read them.</summary>
    public bool IsInExperimentalGroup, UseJsonSerialization, DontCheckDefinitionsEquality, EnableMultiInstance, DebugWriteRequestsOnDisk;

    public SharedConfig SharedConfig = new();

    public string DynamicURL => BackendUrl + "/api";

    /// <summary>
    /// Plays with that server's backend. Commands wait in the log, so neither a lost connection nor quitting the game loses any.
    /// </summary>
    public void Join(ServerAddress server)
    {
        UseLocalState = false;
        EnableOfflineSharedLogic = true;
        BackendUrl = server.Web.GetLeftPart(UriPartial.Authority);
    }
}

/// <summary>The version stamps that game and backend must agree on. Both are checksums, so nobody has to increase them by hand.</summary>
public sealed class SharedConfig
{
    /// <summary>The checksum of the sources that this program's rules were built from.</summary>
    public uint SharedLogicCrc = RulesVersion.Checksum;

    /// <summary>The checksum of the definitions in use; 0 in a game without a backend.</summary>
    public uint DefinitionsVersion;
}
