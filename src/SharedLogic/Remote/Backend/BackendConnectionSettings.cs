using Quill.Net;

namespace TamberLib.Remote.Backend;

/// <summary>Where the backend is, and how the player's commands reach it.</summary>
public sealed class BackendConnectionSettings
{
    /// <summary>The profile lives on this device alone and nothing is sent.</summary>
    public bool UseLocalState = true;

    /// <summary>With a backend: commands wait in a log on the device until it has accepted them.</summary>
    public bool EnableOfflineSharedLogic;

    /// <summary>Every command is saved or sent, and its events are delivered, before it returns.</summary>
    public bool DontPackMultipleCommands;

    /// <summary>Events wait with their commands, so above 1, or with a long time-out, the port seems not to answer.</summary>
    public int CommandsBatchSize = 1;

    /// <summary>The least seconds between two batches.</summary>
    public float CommandsSyncTimeout;

    public string BackendUrl = "http://localhost:50626";

    /// <summary>
    /// 32 hexadecimal digits that sign saves and requests. They tell damage and are no secret, but with other digits no saved profile
    /// opens any more.
    /// </summary>
    public string AuthKey = "ac736380fb7f40d1eb3922b46c6848d7";

    // Platform configurations may name these; the game does not read them.
    public bool IsInExperimentalGroup, UseJsonSerialization, DontCheckDefinitionsEquality, EnableMultiInstance, DebugWriteRequestsOnDisk;

    public SharedConfig SharedConfig = new();

    public string DynamicURL => BackendUrl + "/api";

    /// <summary>Plays with that server's backend. Commands wait in the log, so neither a lost connection nor quitting loses any.</summary>
    public void Join(ServerAddress server)
    {
        UseLocalState = false;
        EnableOfflineSharedLogic = true;
        BackendUrl = server.Web.GetLeftPart(UriPartial.Authority);
    }
}

/// <summary>The version stamps that game and backend must agree on. Both are checksums, so nobody has to raise them.</summary>
public sealed class SharedConfig
{
    /// <summary>Of the sources that this program's rules were built from.</summary>
    public uint SharedLogicCrc = RulesVersion.Checksum;

    /// <summary>Of the definitions in use; 0 in a game without a backend.</summary>
    public uint DefinitionsVersion;
}
