namespace Zeph.Net.Pawns;

/// <summary>Unit spawn intentions from snapshots.</summary>
[NotBuilt]
public class PawnSpawnService
{
    public virtual bool IsSpawned(uint gameId) => false;
}
