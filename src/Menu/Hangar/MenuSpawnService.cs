namespace Zeph.Hangar;

/// <summary>Spawns owned and shop ships in the menu scene.</summary>
[NotBuilt]
public sealed class MenuSpawnService
{
    public void InitialSpawn() { }
}
