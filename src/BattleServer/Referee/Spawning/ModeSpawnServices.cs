namespace Quill.Referee.Spawning;

/// <summary>All ships start at once, on random points.</summary>
public sealed class TeamDeathMatchSpawnShipService : SpawnShipService
{
    [Dependency] readonly TeamConfig _TeamConfig = null!;
    [Dependency] readonly IRandomProvider _Random = null!;

    protected override void InitializeTeamsSpawnPoints() => AddSpawnPoints(_TeamConfig);

    protected override int ChoosePoint(int freeCount) => _Random.Range(0, freeCount);
}

/// <summary>All ships start at once, on points in the configuration's order. Teams may have any size.</summary>
public sealed class TestDriveSpawnService : SpawnShipService
{
    protected override void InitializeTeamsSpawnPoints()
    {
        foreach (var (team, members) in PlayerConfigs.Players.CountBy(player => player.Team))
            AddSpawnPoints(team, members);
    }
}

/// <summary>The first two ships start; the tutorial spawns the others when their turn comes.</summary>
public sealed class TutorialSpawnService : SpawnShipService
{
    const int InitialShips = 2;

    [Dependency] readonly TeamConfig _TeamConfig = null!;

    protected override void InitializeTeamsSpawnPoints() => AddSpawnPoints(_TeamConfig);

    protected override void SpawnInitialShips()
    {
        foreach (var player in PlayerConfigs.Players.Take(InitialShips))
            SpawnShip(player.Id);
    }
}

sealed class TutorialSpawnShipHandler : BattleMessageHandler<TutorialSpawnShipMessage>
{
    [Dependency] readonly TutorialSpawnService? _TutorialSpawnService;

    protected override bool IsAllowed(TutorialSpawnShipMessage message) => InTutorial;

    protected override void Handle(TutorialSpawnShipMessage message) => _TutorialSpawnService?.SpawnShip(message.PlayerId);
}
