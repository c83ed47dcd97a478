/*
 * Tests squadrons through a match: launching and replacing aircraft, claiming landing points,
 * setting down troops from helicopters, and satellite buffs. Each test shapes a SampleBattle,
 * sends the messages of a player, kills pawns where needed and then reads the result from snapshot
 * rows, ammunition and health. Many add a squadron under the shared id _Extra, for which With and
 * MembersOut are shortcuts. Within one Send the order of the messages matters, as a claim can
 * decide whether the landing after it counts.
 */
using Quill.Referee.Pawns;
using Quill.Referee.Spawning;

namespace Quill.Tests;

public class SquadronTests
{
    /// <summary>
    /// An id of player 0 that the sample battle does not use for a squadron. Tests that never add
    /// it rely on that: there it names a squadron that does not exist.
    /// </summary>
    static readonly uint _Extra = GameEntityIdExtension.GenerateGameEntityId(0, 4, 0, 0, 0);

    [Fact]
    public void A_launch_replaces_the_dead_as_far_as_the_ammunition_goes()
    {
        using var match = With(size: 3, launches: 4, PawnType.Airplane, EquippedSocketType.Vehicle);
        // The launch of three uses three of the four charges, leaving one for the next.
        match.Send(0, new SpawnSquadronMessage { SquadronToSpawn = _Extra });
        match.Kill(Member(_Extra, 2));
        match.Send(0, new DespawnMessage { GameId = Member(_Extra, 3) });
        // Member 3 was called back and not killed, so it is no longer out but keeps its full
        // health.
        Assert.Equal(("1", 100), (MembersOut(match), match.Health(Member(_Extra, 3))));

        match.Send(0, new SpawnSquadronMessage { SquadronToSpawn = _Extra });
        // The last charge goes to the dead member 2, which returns with full health. Nothing is
        // left to send member 3 out again.
        Assert.Equal(("1 2", 0, 100), (MembersOut(match), match.Ammunition(_Extra), match.Health(Member(_Extra, 2))));
        Assert.True(match.Rows<SquadronSnapshot>()[^1].Spawned);
        // Member 3 is still alive but not out, so losing 1 and 2 is enough to end the spawned
        // state.
        match.Kill(Member(_Extra, 1), Member(_Extra, 2));
        Assert.False(match.Rows<SquadronSnapshot>()[^1].Spawned);
    }

    [Fact]
    public void An_aircraft_that_starts_again_numbers_its_shots_from_the_beginning_and_nobody_else_does()
    {
        uint gun = GameEntityIdExtension.GenerateGameEntityId(0, 2, 1, numberOfGun: 1, numberOfMuzzle: 0);
        var battle = new SampleBattle(players: 2, humans: 1);
        // The gun belongs to the first aircraft and not to the ship, so its shot numbers are tied
        // to the launches of that aircraft.
        battle.Weapons.Weapons.Add(new() { GameId = gun, OwnerGameId = Member(AirSquadron(0), 1), AmmunitionCount = -1 });
        using var match = TestMatch.Started(battle);
        for (int launch = 0; launch < 2; launch++)
        {
            match.Send(0, new SpawnSquadronMessage { SquadronToSpawn = AirSquadron(0) });
            // Both rounds use the same shot numbers. The aircraft's shot counts twice, since it
            // was launched anew, while the repeated shot of the ship's gun counts once: 2 × 100 +
            // 10 = 210.
            match.Send(0, match.Hit(gun + 1, Ship(1), 100), match.Hit(Gun(0) + 1, Ship(1), 10));
            match.Kill(Member(AirSquadron(0), 1));
        }

        Assert.Equal(ShipHealth - 210, match.Health(Ship(1)));
    }

    [Fact]
    public void A_landing_point_belongs_to_the_first_squadron_until_that_dies()
    {
        using var match = TestMatch.Started();
        match.Send(1, Landing(1));
        // Both messages must fail: the first because player 1 already holds the point, the second
        // because the battle has no such squadron.
        match.Send(0, Landing(0), new TakeLandingPointMessage { Squadron = _Extra, LandingZoneId = 1 });
        Assert.Equal([0, 0, LandingSquadron(1)], match.Rows<LandingPointSnapshot>().Select(row => row.SquadronId));
        Assert.Equal([false, true, false, false], match.Rows<SpawnLandingSnapshot>().Select(row => row.Launched));
        // The refused landing costs nothing, so player 0 still has 2 charges where player 1 has 1.
        Assert.Equal((2, 1), (match.Ammunition(LandingSquadron(0)), match.Ammunition(LandingSquadron(1))));

        // The death of the landed member frees the point and also resets the squadron's own row.
        // Rows are compared in full, so a field left over from the landing would show.
        match.Kill(Member(LandingSquadron(1), 1));
        Assert.Equal(new() { LandingZoneId = 1, LandingPointId = 2, SquadronId = 0, TeamId = 228 }, match.Rows<LandingPointSnapshot>()[2]);
        Assert.Equal(
            new()
            {
                SquadronId = LandingSquadron(1),
                LandingZoneId = 228,
                LandingPointId = 228,
                DirectLandingSpawn = false,
                Launched = false,
            },
            match.Rows<SpawnLandingSnapshot>()[1]);

        // Both players get the same zone and point, so that they compete for it.
        static SpawnStraightLandingMessage Landing(byte player) =>
            new() { AuthorId = player, SquadronToSpawn = LandingSquadron(player), LandingZoneId = 1, LandingPointId = 2 };
    }

    [Fact]
    public void Helicopters_set_down_what_survived_on_the_point_they_hold()
    {
        using var match = With(size: 4, launches: 8, PawnType.Landing, EquippedSocketType.HelicopterLanding);
        SpawnHelicopterLandingMessage Landing() => new() { SquadronToSpawn = _Extra, LandingZoneId = 1, AliveCopterIndexes = [1, 3] };
        // The squadron holds no point yet, so this landing sets nobody down.
        match.Send(0, Landing());
        Assert.Equal("", MembersOut(match));

        match.Send(0, new TakeLandingPointMessage { Squadron = _Extra, LandingZoneId = 1 }, Landing(), Landing());
        // The indexes count from 0 and the members from 1, so survivors 1 and 3 are members 2 and
        // 4. Sending the landing twice still leaves 4 of the 8 charges.
        Assert.Equal(("2 4", 4), (MembersOut(match), match.Ammunition(_Extra)));
    }

    [Fact]
    public void Only_a_squadron_that_lands_may_claim_a_point_and_only_one()
    {
        using var match = TestMatch.Started();
        // Each claim names a different point, so the rows show which of them counted: the air
        // squadron is refused, and so is the second claim of the landing squadron.
        match.Send(0, Claim(AirSquadron(0), point: 0), Claim(LandingSquadron(0), point: 1), Claim(LandingSquadron(0), point: 2));
        Assert.Equal([0, LandingSquadron(0), 0], match.Rows<LandingPointSnapshot>().Select(row => row.SquadronId));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_point_stays_taken_after_the_loss_of_the_helicopters_only_if_they_had_set_their_load_down(bool hasLanded)
    {
        var battle = new SampleBattle(players: 2, humans: 1);
        battle.AddSquadron(_Extra, size: 1, launches: 1, PawnType.Helicopter, EquippedSocketType.Vehicle);
        // The socket makes the helicopter the carrier of the landing squadron. Through it the loss
        // of the helicopter can affect a point that the other squadron holds.
        battle.Vehicles.Vehicles[^1].Sockets = [new() { GameId = LandingSquadron(0), SocketType = EquippedSocketType.HelicopterLanding }];
        using var match = TestMatch.Started(battle);
        match.Send(0, new SpawnSquadronMessage { SquadronToSpawn = _Extra }, Claim(LandingSquadron(0), point: 0));
        // An empty list means that no helicopter arrived, so nothing is set down and the claim
        // falls with the carrier.
        List<byte> survivors = hasLanded ? [0] : [];
        match.Send(0, new SpawnHelicopterLandingMessage
        {
            SquadronToSpawn = LandingSquadron(0),
            LandingZoneId = 1,
            AliveCopterIndexes = survivors,
        });

        match.Kill(Member(_Extra, 1));
        Assert.Equal(hasLanded ? LandingSquadron(0) : 0, match.Rows<LandingPointSnapshot>()[0].SquadronId);
    }

    [Theory]
    [InlineData(GameMode.TestGameMode, 1200)]
    [InlineData(GameMode.TestDriveMode, 1000)]
    public void In_team_battles_a_satellite_buffs_its_ship_while_it_lives(byte mode, float health)
    {
        var battle = new SampleBattle(players: 2, humans: 1, mode);
        battle.AddSquadron(_Extra, size: 1, launches: 1, PawnType.Satellite, EquippedSocketType.Satellite);
        // This entry ties the pawn to the ship it buffs. A health modification of 0.2 on 1000
        // gives the 1200 expected in the team mode.
        battle.Satellites.Satellites.Add(new()
        {
            PawnGameId = Member(_Extra, 1),
            SquadronGameId = _Extra,
            OwnerGameId = Ship(0),
            Buffs = [new() { StatType = StatType.Health, ModificationValue = 0.2f }, new() { StatType = StatType.Speed }],
        });
        using var match = new TestMatch(battle);
        Assert.Equal(health, match.Health(Ship(0)));

        match.Kill(Member(_Extra, 1));
        // With the satellite dead the health returns to its base, and in the mode without buffs it
        // was there all along.
        Assert.Equal(ShipHealth, match.Health(Ship(0)));
        Assert.All(match.Rows<StatModificationSnapshot>(), row => Assert.Null(row.NetworkStatModificationId));
    }

    [Fact]
    public void Launchers_without_squadrons_do_not_upset_the_registry()
    {
        var battle = new SampleBattle(players: 2, humans: 1);
        // One socket names a squadron of the sample battle, the other an id without any squadron.
        // The list of pawns must come out in order, with no member twice and nothing for the empty
        // socket.
        battle.Ships.Ships[0].ShipSockets.Insert(0, new() { GameId = AirSquadron(0), SocketType = EquippedSocketType.Vehicle });
        battle.Ships.Ships[0].ShipSockets.Add(new() { GameId = _Extra, SocketType = EquippedSocketType.Vehicle });
        using var match = new TestMatch(battle);
        Assert.Equal(
            [Ship(0), Member(AirSquadron(0), 1), Member(AirSquadron(0), 2), Member(LandingSquadron(0), 1)],
            match.Get<IPawnService>().GetPlayerPawns(0));
    }

    static TakeLandingPointMessage Claim(uint squadron, byte point) =>
        new() { Squadron = squadron, LandingZoneId = 1, LandingPointId = point };

    static TestMatch With(int size, int launches, PawnType type, EquippedSocketType socket)
    {
        var battle = new SampleBattle(players: 2, humans: 1);
        battle.AddSquadron(_Extra, size, launches, type, socket);
        return TestMatch.Started(battle);
    }

    /// <summary>
    /// Joins the numbers of the members that are out, such as "1 3". It asks for numbers 1 to 7,
    /// more than any squadron here has, and those that do not exist count as not spawned.
    /// </summary>
    static string MembersOut(TestMatch match) =>
        string.Join(' ', Enumerable.Range(1, 7).Where(number => match.Get<PawnSpawnService>().IsSpawned(Member(_Extra, number))));
}
