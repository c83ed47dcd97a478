/*
 * Plays a scripted battle of five ships and checks which damage, kills, assists and launches are
 * credited to which player, and which signals tell of them. A fresh battle with the bots switched
 * off is built for each test, so a test supplies its own events: through RoomDamage or a message,
 * after which frames must run, or straight into the statistics service. Collectors hear only what
 * is sent after they are made, so they come before the events. The last two tests leave the
 * counting aside and look at how battle quality is shown and graded.
 */
using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Protocol.Messages;
using Quill.Referee.Pawns;
using TamberLib.Fleet.Equipment;
using TamberLib.Progress.Battles;
using Vantor.Interface;
using Zeph.Abilities;
using Zeph.Bots;
using Zeph.Core;
using Zeph.Match;
using Zeph.Net.Pawns;
using Zeph.Signals;
using Zeph.Weapons;

namespace Zeph.Tests.Battle;

/// <summary>What is counted in a battle, and for which player.</summary>
public sealed class StatisticsTests : IDisposable
{
    /// <summary>
    /// These numbers are both player ids and positions in the fleet below, so the two lists must
    /// keep the same order. The first three sail together against the last two, which are given
    /// Team 1.
    /// </summary>
    const byte Own = 0, Ally = 1, Helper = 2, Enemy = 3, OtherEnemy = 4;

    readonly TestBattle _Battle = TestBattle.TeamBattle(
        new("velnar", 0, -260), new("tarrick", -30, -260), new("tarrick", -60, -260),
        new("tarrick", 90, -260, Team: 1), new("caldreth", 150, -260, Team: 1));

    public StatisticsTests() => _Battle.Get<AIService>().DisableAI();

    DamageStatisticsService Statistics => _Battle.Get<DamageStatisticsService>();

    public void Dispose() => _Battle.Dispose();

    [Fact]
    public void A_tenth_of_a_ship_earns_an_assist_and_the_summary_counts_only_the_health_that_was_left()
    {
        var achievements = _Battle.Collect<LocalPlayerApplyAchievementSignal>();
        var kills = _Battle.Collect<AnalyticsKillShipSignal>();
        _Battle.Strike(Ally, Enemy, share: 0.1f);
        _Battle.Strike(Helper, Enemy, share: 0.09f);
        _Battle.Strike(Own, OtherEnemy, share: 0.5f);
        // Three times the full health is asked of a ship that has 0.81 of it left after the two
        // small strikes, so 2.19 of this blow is excess that must not count.
        _Battle.Strike(Own, Enemy, share: 3);
        _Battle.RunUntil(() => kills.Count > 0, limitSeconds: 3);
        // The ally's crit and the player's own Mark are decoys: besides the sinking, only the
        // player's crit and fire may show up as achievements below.
        Statistics.AddCrit(Own);
        Statistics.AddCrit(Ally);
        Statistics.AddStatusEffect(StatusEffectType.Fire, Own);
        Statistics.AddStatusEffect(StatusEffectType.Mark, Own);

        // The player who sinks the ship gets no assist for it, a share of 0.1 is just enough for
        // one, and 0.09 is not.
        Assert.Equal([0, 1, 0], new[] { Own, Ally, Helper }.Select(player => Statistics.GetAssistKillPawns(PawnType.Ship, player)));
        Assert.Equal([AchievementType.ShipKills, AchievementType.Crit, AchievementType.Arsons], achievements.Select(signal => signal.Type));
        var summary = _Battle.Get<PlayerBattleStatisticsService>().GetBattleResult(Own, MatchResult.Draw);
        // The two enemies lost 0.5 and 0.81 of their health to this player, and 1.31 / 2 = 0.655.
        // Had the excess been counted, the sum would be 3.5 / 2 = 1.75.
        Assert.Equal((false, 0.655m), (summary.HasWin, summary.EnemyDamageClamp01));
        Assert.Equal([1, 0, 0, 0, 0, 1, 0, 1], summary.Achievements.Select(achievement => achievement.Count));
        // One enemy remains because the other was struck for only half its health.
        Assert.Equal((1, 1), (kills.Single().LocalPlayerKills, kills.Single().RemainingEnemyCount));
        float fullHealth = _Battle.Get<HealthService>().GetMaxHealth(_Battle.ShipId(Enemy));
        Assert.Equal(fullHealth, Statistics.GetDamageReceived(_Battle.ShipId(Enemy)), tolerance: 0.5);
    }

    [Fact]
    public void A_drone_that_sinks_a_ship_earns_its_player_the_kill_and_a_helper_an_assist()
    {
        var drones = _Battle.Get<SquadronConfig>().Squadrons.First(squadron => squadron.OwnerGameId == _Battle.ShipId(OtherEnemy));
        // The rammer is one member of the squadron and not the ship that owns it, so the kill has
        // to be traced from the aircraft back to its player.
        var blast = new RammingDamageData
        {
            VictimId = _Battle.ShipId(Own),
            DamageAmount = 1e6f,
            RammerId = drones.SquadronParticipants[0],
        };
        // A fifth of the health is above the tenth that an assist takes. This strike must come
        // first, as the blast then sinks whatever is left.
        _Battle.Strike(Enemy, Own, share: 0.2f);
        _Battle.Get<IMessageSender>().SendMessage(blast, reliable: true);
        _Battle.RunUntil(() => !_Battle.Get<HealthService>().IsAlive(_Battle.ShipId(Own)), limitSeconds: 3);
        Assert.Equal((1, 1), (Statistics.GetKills(PawnType.Ship, OtherEnemy), Statistics.GetAssistKillPawns(PawnType.Ship, Enemy)));
    }

    [Fact]
    public void An_aircraft_counts_each_time_it_is_shot_down()
    {
        var squadron = _Battle.Get<SquadronConfig>().Squadrons
            .First(squadron => squadron.OwnerGameId == _Battle.ShipId(OtherEnemy) && !squadron.Landing);
        uint aircraft = squadron.SquadronParticipants[0];
        var launch = new SpawnSquadronMessage { AuthorId = OtherEnemy, SquadronToSpawn = squadron.GameId };
        var shipKills = _Battle.Collect<AnalyticsKillShipSignal>();
        // Both rounds shoot down the same aircraft id, so a count that took each victim once would
        // stop at one. Each round waits until the aircraft is out before hitting it, and until the
        // loss is counted before launching again.
        for (int losses = 1; losses <= 2; losses++)
        {
            _Battle.Get<IMessageSender>().SendMessage(launch, reliable: true);
            _Battle.RunUntil(() => _Battle.Get<PawnSpawnService>().IsSpawned(aircraft), limitSeconds: 3);
            RoomDamage.Report(_Battle.ShipId(Own), aircraft);
            _Battle.RunUntil(() => Statistics.GetPawnKills(Own) == losses, limitSeconds: 3);
        }

        Assert.Empty(shipKills);

        // The other members stayed out, so this was a single launch of the squadron.
        Assert.Equal(1, Statistics.GetPawnLaunchCount(_Battle.ShipId(OtherEnemy)));

        // A launch that the room refuses does not use up another one.
        _Battle.Get<PawnSpawnService>().TrySpawnPawn(aircraft, prediction: true);
        _Battle.RunUntil(() => !_Battle.Get<PawnSpawnService>().IsSpawned(aircraft), limitSeconds: 6);
        // The predicted aircraft went away without being shot, so the kills are still the two from
        // the loop.
        Assert.Equal(2, Statistics.GetKills(_Battle.Get<IPawnService>().GetPawnType(aircraft), Own));
    }

    [Fact]
    public void Repairs_friendly_fire_and_strangers_count_for_nobody()
    {
        const byte Stranger = 15;
        var told = _Battle.Collect<LastTakenDamageSignal>();
        // A positive amount is a repair and a negative one a loss. These are, in turn, a repair of
        // an enemy, damage to a friend, and damage from an id that is no player's.
        Statistics.AddDamage(_Battle.ShipId(Enemy), _Battle.ShipId(Own), 500);
        Statistics.AddDamage(_Battle.ShipId(Ally), _Battle.ShipId(Own), -500);
        Statistics.AddDamage(_Battle.ShipId(Enemy), uint.MaxValue, -500);
        Statistics.AddCrit(Stranger);
        Statistics.AddStatusEffect(StatusEffectType.Fire, Stranger);
        // Damage is told by a later frame and not by AddDamage itself, so an empty list would
        // prove nothing without this wait.
        _Battle.Wait(0.2);
        Assert.Empty(told);
    }

    [Fact]
    public void The_players_own_shots_are_told_once_a_frame_and_those_of_automatic_weapons_never()
    {
        var weapons = _Battle.Get<WeaponConfigs>().Weapons.FindAll(weapon => weapon.GameId.GetPawnId() == _Battle.ShipId(Own));
        var automatic = new List<uint>();
        foreach (var weapon in _Battle.World.Each<GameEntityId, AutoFireWeaponTag>())
            automatic.Add(_Battle.World.Get<GameEntityId>(weapon).Id);
        uint gun = weapons.First(weapon => !automatic.Contains(weapon.GameId)).GameId;
        uint pointDefence = weapons.First(weapon => automatic.Contains(weapon.GameId)).GameId;
        var numbers = _Battle.Collect<LastTakenDamageSignal>();
        var hits = _Battle.Collect<TakenHitSignal>();

        _Battle.Wait(1);
        // No frame runs between these calls, so the first two merge: 100 + 50 is told as one
        // number of 150 and as one hit. The 7 of the automatic weapon must appear in neither list.
        Hit(Enemy, gun, 100);
        Hit(Enemy, gun, 50);
        Hit(OtherEnemy, pointDefence, 7);
        _Battle.Wait(0.2);

        Assert.Equal([new(Own, _Battle.ShipId(Enemy), 150)], numbers);
        Assert.Equal([new(_Battle.ShipId(Own), _Battle.ShipId(Enemy))], hits);

        void Hit(int victim, uint weapon, float damage)
        {
            Statistics.AddHit(_Battle.ShipId(victim), weapon);
            Statistics.AddDamage(_Battle.ShipId(victim), weapon, -damage);
        }
    }

    [Fact]
    public void The_challenges_hear_of_all_the_damage_that_the_result_shows()
    {
        var totals = _Battle.Collect<LocalPlayerApplyDamageBattleResultSignal>();
        uint automatic = 0;
        foreach (var weapon in _Battle.World.Each<GameEntityId, AutoFireWeaponTag>())
        {
            uint id = _Battle.World.Get<GameEntityId>(weapon).Id;
            // Keeps the last automatic weapon found on the player's ship; weapons of other ships
            // leave the variable as it was.
            automatic = id.GetPawnId() == _Battle.ShipId(Own) ? id : automatic;
        }

        foreach (uint source in new[] { automatic, _Battle.ShipId(Own) })
            RoomDamage.Report(source, _Battle.ShipId(Enemy), 100);

        // Each of the two sources deals 100, so only a total above 100 shows that both reports
        // have arrived. Reporting earlier could tell of just one.
        _Battle.RunUntil(() => Statistics.GetPlayerTotalDamage(Own) > 100, limitSeconds: 3);
        Statistics.ReportLocalDamage();
        Assert.Equal(200, totals.Single().Amount);
    }

    [Fact]
    public void A_challenge_for_a_weapon_counts_those_of_aircraft_too()
    {
        var told = _Battle.Collect<LocalPlayerApplyDamageBattleResultWeaponSlotSignal>();
        // Choosing by player, and not by pawn, also brings in the weapons that the player's
        // aircraft carry.
        var weapons = _Battle.Get<WeaponConfigs>().Weapons.FindAll(weapon => weapon.GameId.GetShortPlayerId() == Own);
        foreach (var slot in new[] { EquipmentSlotType.GuidedMissile, EquipmentSlotType.Pawn_GuidedMissile })
        {
            uint missile = weapons.First(weapon => weapon.EquipmentSlotType == (int)slot).GameId;
            Statistics.AddDamage(_Battle.ShipId(Enemy), missile, -100);
        }

        Statistics.ReportLocalDamage();
        // The 100 from the aircraft's slot is added to the 100 from the ship's and told under the
        // ship's slot.
        Assert.Contains(new(200, EquipmentSlotType.GuidedMissile), told);
    }

    [Fact]
    public void The_loss_of_the_players_ship_is_reported_with_where_it_lay_and_whether_it_could_repair()
    {
        var deaths = _Battle.Collect<AnalyticsDeathShipSignal>();
        _Battle.Strike(Enemy, Ally);
        _Battle.Strike(Enemy, Own);
        _Battle.Wait(2);
        var death = Assert.Single(deaths);
        // The ship was placed at 0, -260. The first number may have drifted by a single digit
        // either way, and the second must lie between -250 and -269.
        Assert.Matches(@"^-?\d/-2[56]\d$", death.Coordinates);
        Assert.True(Enum.TryParse<AbilityStatus>(death.LocalPlayerRepairStatus, out _));
    }

    /// <summary>
    /// The shown value is 1.25 times the quality in each row but that of 0.7, where 0.75 is shown
    /// instead of 0.875. It is not capped at 1, as the last two rows show.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.1f, 0.125f)]
    [InlineData(0.7f, 0.75f)]
    [InlineData(0.8f, 1)]
    [InlineData(0.84f, 1.05f)]
    [InlineData(1, 1.25f)]
    public void The_quality_that_is_shown_never_falls_as_the_battle_gets_better(float quality, float shown) =>
        Assert.Equal(shown, _Battle.Get<BattleQualityService>().GetShowQualityValue("Default", quality, rank: 1), tolerance: 0.001f);

    [Fact]
    public void The_grade_that_is_shown_is_the_one_that_decides_the_bonus()
    {
        var shown = _Battle.Get<BattleQualityService>();
        var paid = _Battle.Get<BattleQualityModule>();
        var grades = shown.GetGrades("Default", rank: 1);
        // Decimal steps meet each hundredth exactly, from 0 to 0.99. Quality 1 is left out, since
        // a share of 1 would give an index one past the last grade.
        for (decimal quality = 0; quality < 1; quality += 0.01m)
        {
            float share = shown.RemapToVisualBattleQuality("Default", (float)quality, rank: 1);
            // The share is spread evenly over the grades and cut down to an index: with four
            // grades, 0.6 gives 2.4 and so the third grade.
            Assert.Equal(paid.GetBattleQualityType("Default", quality, 1), grades[(int)(share * grades.Count)].BattleQualityType);
        }
    }
}
