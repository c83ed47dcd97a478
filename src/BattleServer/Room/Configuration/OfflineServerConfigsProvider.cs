namespace Quill.Room.Configuration;

/// <summary>A room whose host registers this accepts test tools: respawns and stat modifications on request.</summary>
public sealed class DebugRoomConfig;

/// <summary>The settings of a room inside the game's own process, where nothing gets lost and nobody can cheat.</summary>
public sealed class OfflineServerConfigsProvider : IServerConfigurationService
{
    public void LoadAndRegisterConfigs(Container container) => container
        .RegisterInstance(new SynchronizationConfig { SyncRateMs = 1000, StoredSnapshotsAmount = 1 })
        .RegisterInstance(new DebugRoomConfig());
}
