using Quill.Referee.Effects;
using Quill.Serialization;

namespace Quill.Tests;

/// <summary>Runs alone, since it watches the memory of the whole process.</summary>
[Collection(nameof(BadInputTests))]
[CollectionDefinition(nameof(BadInputTests), DisableParallelization = true)]
public class BadInputTests
{
    [Fact]
    public void A_player_cannot_act_for_another_nor_use_the_tools_of_tutorial_and_tests()
    {
        using var match = TestMatch.Started();
        match.Send(0, new SpawnSquadronMessage { SquadronToSpawn = AirSquadron(0) });
        foreach (byte victim in new byte[] { 0, 2 })
            match.Send(1, match.Hit(Gun(1) + 1 + victim, Ship(victim), 100), match.Effect(Ship(1), Ship(victim), "Sink_1"));
        var buff = match.Get<StatModificationService>().AddStatModification(Ship(0), Ship(0), default, StatType.Speed, 1);
        match.Kill(Ship(3));
        match.Send(0, match.Hit(Gun(0) + 1, Ship(1), 100));
        match.Run(600);
        var (seen, heard) = (Seen(), Heard());

        foreach (byte victim in new byte[] { 0, 2 })
            match.Send(1, ForbiddenMessages(match, victim, buff));

        Assert.False(match.Room.OnJoin(UserId(2), 7), "Nobody can join as a bot.");
        match.Run(1500);
        Assert.Equal(seen, Seen());
        Assert.Equal(heard, Heard());
        var reported = match.Log.Lines.ConvertAll(line => line.Split(": ")[0]);
        Assert.Distinct(reported);
        Assert.Contains($"Ignored HitMessage from ActorNr:2 UserId:{UserId(1)}", reported);
        Assert.Contains(reported, line => line.EndsWith(UserId(2)));

        IEnumerable<string> Seen() => SnapshotTests.Describe(match[0].State!).Skip(1);

        int Heard() => match.Inbox<object>(0).Count(message => message is not TestGameModeSnapshotUpdate);
    }

    [Fact]
    public void Ramming_hurts_an_ally_only_while_the_sender_has_units_that_can_ram()
    {
        using var match = TestMatch.Started();
        float Ram(int victim, float amount = 10)
        {
            match.Send(1, new RammingDamageData { VictimId = Ship(victim), DamageAmount = amount });
            return match.Health(Ship(victim));
        }

        Assert.Equal([990, 990, 990, 1000], new[] { Ram(0), Ram(1), Ram(1, amount: -5000), Ram(3) });
        match.Send(1, new DespawnMessage { AuthorId = 1, GameId = Member(AirSquadron(1), 1) });
        Assert.Equal(1000, Ram(3));

        match.Send(1, new SpawnSquadronMessage { AuthorId = 1, SquadronToSpawn = AirSquadron(1) });
        Assert.Equal(990, Ram(3));
        match.Kill(Member(AirSquadron(1), 1), Member(AirSquadron(1), 2));
        match.Run(3000);
        Assert.Equal(980, Ram(3));
        match.Run(8000);
        Assert.Equal(980, Ram(3));
    }

    [Fact]
    public void A_player_cannot_flood_the_log_with_things_that_are_allowed_nor_use_up_the_others_lines()
    {
        using var match = TestMatch.Started();
        for (int round = 0; round < 150; round++)
            LandAndLeave(1);
        Assert.Equal(100, Landings());

        LandAndLeave(0);
        Assert.Equal(101, Landings());

        int Landings() => match.Log.Notes.Count(note => note == "On clean point");

        void LandAndLeave(byte player) => match.Send(
            player,
            new TakeLandingPointMessage { AuthorId = player, Squadron = LandingSquadron(player), LandingZoneId = 1 },
            new DespawnMessage { AuthorId = player, GameId = Member(LandingSquadron(player), 1) });
    }

    [Fact]
    public void Deep_nesting_in_an_unknown_member_does_not_overflow_the_stack()
    {
        byte[] property = [0x92, 0x01, .. Enumerable.Repeat<byte>(0x91, 1_000_000)];

        Assert.Throws<MessagePack.MessagePackSerializationException>(
            () => SerializationExtensions.DeserializeNonGeneric(typeof(GameModeConfig), property));
    }

    /// <summary>A short flood; the bench of the rooms sends a million messages.</summary>
    [Fact]
    public void A_flood_of_bad_messages_leaves_the_match_to_its_rules()
    {
        var siege = new Siege();
        siege.Run(messages: 160_000);
        Assert.Empty(siege.Breaches);
        Assert.InRange(siege.GrownBytes, long.MinValue, Siege.MemoryNoiseBytes);
    }

    /// <summary>With these, player 1 would act for the victim or use the tools of the tutorial and of tests.</summary>
    static object[] ForbiddenMessages(TestMatch match, byte victim, StatModificationId buff) =>
    [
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
        new HealDataMessage { HealTargetId = Ship(victim), HealAmount = 5 },
        new ClearNegativeStatusMessage { GameId = Ship(victim) },
        new RespawnMessage { ShortPlayerId = 1 },
        new RespawnAllBotsMessage(),
        new RemoveStatModificationMessage { StatModificationId = buff },
        new AddStatModificationMessage { TargetGameId = Ship(1), StatType = StatType.Health, ModificationValue = 9 },
    ];
}
