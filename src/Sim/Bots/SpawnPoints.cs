namespace Zeph.Bots;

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
