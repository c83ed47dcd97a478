using Quill.Tests.Hostile;

namespace Quill.Tests;

/// <summary>Runs alone, since it watches the memory of the whole process.</summary>
[Collection(nameof(BadInputTests))]
[CollectionDefinition(nameof(BadInputTests), DisableParallelization = true)]
public class BadInputTests
{
    [Fact]
    public void APlayerCannotActForAnotherNorUseTheToolsOfTutorialAndTests()
    {
        using var match = TestMatch.Started();
        match.Send(0, new SpawnSquadronMessage { SquadronToSpawn = AirSquadron(0) });
        match.Kill(Ship(3));
        match.Run(600);
        var before = SnapshotTests.Describe(match[0].State!).Skip(1);
        int heard = match.Inbox<object>(0).Count(message => message is not TestGameModeSnapshotUpdate);

        foreach (byte victim in new byte[] { 0, 2 })
        {
            match.Send(
                1,
                TestMatch.Shot(Torpedoes(victim) + 1),
                match.Hit(Gun(victim) + 1, Ship(1), 5),
                match.Effect(Ship(victim), Ship(1), "Fire_1"),
                new DamageDataMessage { SourceId = Ship(victim), VictimId = Ship(1), DamageAmount = 5 },
                new DespawnMessage { AuthorId = 1, GameId = Ship(victim) },
                new AbilityActivateMessage { Data = new() { AbilityGameId = Repair(victim) } },
                new SpawnSquadronMessage { AuthorId = victim, SquadronToSpawn = AirSquadron(victim) },
                new TakeLandingPointMessage { AuthorId = 1, Squadron = LandingSquadron(victim), LandingZoneId = 1 },
                new SpawnStraightLandingMessage { AuthorId = victim, SquadronToSpawn = LandingSquadron(victim), LandingZoneId = 1 },
                new SuccessfulKamikazeMessage { KamikazeId = Member(AirSquadron(victim), 1) },
                new ProjectileSyncMessage { ProjectileSyncData = new() { GameId = Gun(victim) + 1 } },
                new TutorialKillShipMessage { TargetGameId = Ship(victim) },
                new TutorialSpawnShipMessage { PlayerId = UserId(victim) },
                new StartGameMessage(),
                new RespawnAllBotsMessage(),
                new AddStatModificationMessage { TargetGameId = Ship(1), StatType = StatType.Health, ModificationValue = 9 });
        }

        Assert.False(match.Room.OnJoin(UserId(2), 7), "Nobody can join as a bot.");
        match.Run(1500);
        Assert.Equal(before, SnapshotTests.Describe(match[0].State!).Skip(1));
        Assert.Equal(heard, match.Inbox<object>(0).Count(message => message is not TestGameModeSnapshotUpdate));
        Assert.Collection(match.Log.Lines, line => Assert.Contains(UserId(1), line), line => Assert.Contains(UserId(2), line));
    }

    // The room's bench sends a million.
    [Fact]
    public void AFloodOfBadMessagesLeavesTheMatchToItsRules()
    {
        var siege = new Siege();
        siege.Run(messages: 160_000);
        Assert.Empty(siege.Breaches);
        Assert.InRange(siege.GrownBytes, long.MinValue, Siege.MemoryNoiseBytes);
    }
}
