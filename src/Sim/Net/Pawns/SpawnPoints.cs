using Quill.Protocol;
using Zeph.Models.Land;

namespace Zeph.Net.Pawns;

/// <summary>The places on which one team's ships start.</summary>
public sealed record TeamSpawnPoints(IReadOnlyList<MapPlace> SpawnPoints);

/// <summary>Where all teams start in some game modes, from one rank to another.</summary>
public sealed record SpawnSetProvider(IReadOnlyList<TeamSpawnPoints> Teams)
{
    public IReadOnlyList<GameModeType> AvailableGameMode { get; init; } = [];
    public int MinRank { get; init; }
    public int MaxRank { get; init; } = int.MaxValue;

    /// <summary>The room does not know the scene, so numbers beyond the end of the set start again at its first.</summary>
    public MapPlace GetPoint(int spawnGroup, int spawnPoint)
    {
        var points = Teams[spawnGroup % Teams.Count].SpawnPoints;
        return points[spawnPoint % points.Count];
    }
}

/// <summary>The starting places of a battle scene.</summary>
public sealed class SpawnPointsProvider : Component, ISceneSetting
{
    public required SpawnSetProvider DefaultSpawnSet { get; init; }
    public IReadOnlyList<SpawnSetProvider> SpawnSets { get; init; } = [];

    public SpawnSetProvider GetSpawnSet(int rank, GameModeType mode) => SpawnSets.FirstOrDefault(
        set => set.MinRank <= rank && rank <= set.MaxRank && set.AvailableGameMode.Contains(mode), DefaultSpawnSet);
}
