namespace Zeph.Lifecycle;

/// <summary>What a place in the menu scene is kept for.</summary>
public enum SpawnPointType
{
    Shop,
    Owned,
    FirstShip,
}

/// <summary>A place for a ship in the menu scene, and its index in its row.</summary>
public struct SpawnPointData : IComponent
{
    public SpawnPointType PointType;
    public int Index;
}

/// <summary>A row of places in a scene, each of which one ship keeps to.</summary>
public interface ISpawnPoints
{
    IReadOnlyList<Transform> Points { get; }
}

/// <summary>The places of the player's ships in the port.</summary>
public sealed class OwnedSpawnPoints : Component, ISceneSetting, ISpawnPoints
{
    public required IReadOnlyList<Transform> Points { get; init; }
}

/// <summary>The places of the ships that a new player chooses from.</summary>
public sealed class StartShipsSpawnPoint : Component, ISceneSetting, ISpawnPoints
{
    public required IReadOnlyList<Transform> Points { get; init; }
}
