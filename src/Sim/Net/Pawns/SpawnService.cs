namespace Zeph.Net.Pawns;

/// <summary>Ship spawn intentions from spawn snapshots. So far it only remembers where each ship starts.</summary>
[NotBuilt]
public sealed class SpawnService
{
    readonly Dictionary<uint, (Vector3, Quaternion)> _DefaultSpawnPositions = [];

    public void SetDefaultSpawnPosition(uint shipGameId, Vector3 position, Quaternion rotation) =>
        _DefaultSpawnPositions[shipGameId] = (position, rotation);

    public (Vector3 Position, Quaternion Rotation) GetDefaultSpawnPosition(uint shipGameId) =>
        _DefaultSpawnPositions.GetValueOrDefault(shipGameId, (Vector3.Zero, Quaternion.Identity));
}
