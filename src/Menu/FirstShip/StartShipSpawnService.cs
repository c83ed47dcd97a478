namespace Zeph.FirstShip;

/// <summary>Spawns the candidate ships and the camera target.</summary>
[NotBuilt]
public sealed class StartShipSpawnService
{
    public void InitialSpawn() { }
}
