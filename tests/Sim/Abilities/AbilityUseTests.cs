/*
 * Follows abilities from the press of a button, a relayed message or a passive trigger to their
 * effect, messages, cooldown and advice. Each test gets a new AbilityRange, places one or more
 * ships, sets health, effects or missiles, then steps frames and reads the ability's components
 * and the messages sent. The order within a test matters: a ship starts with two charges, and the
 * uses and cooldowns in one step decide what the next press can do.
 */
using Quill.Protocol.Messages;
using Quill.Stats;
using Vantor.Entities;
using Zeph.Abilities.Use;
using Zeph.Net.Pawns;

namespace Zeph.Tests.Abilities;

public sealed class AbilityUseTests : IDisposable
{
    readonly AbilityRange _Range = new();

    World World => _Range.World;

    public void Dispose() => _Range.Dispose();

    [Fact]
    public void A_use_without_duration_acts_once_within_its_frame_and_the_last_charge_starts_no_cooldown()
    {
        // A fresh ship has 1000 health, so 500 leaves room for the full heal of 200, and the
        // health of 700 shows that it was applied once.
        var (ship, repair) = _Range.Ship("instant_heal_1");
        _Range.Battle.Report(_Range.Battle.IdOf(ship), health: 500);
        _Range.Use(ship);
        Assert.Equal(700, _Range.Battle.Health(ship).RawHealth);
        Assert.Equal(
            [typeof(AbilityActivateMessage), typeof(ClearNegativeStatusMessage), typeof(HealDataMessage)],
            _Range.Battle.Sent.Select(message => message.GetType()));
        var status = World.Get<AbilityStatusData>(repair);
        Assert.Equal(AbilityStatus.Reloading, status.Status);
        // The cooldown has only just begun, so nearly all of its 50 is left and the normalized
        // value is close to 1.
        Assert.Equal(50, status.CurrentValue, 0.1f);
        Assert.Equal(1, status.CurrentValueNormalized, 0.01f);

        // This press comes during the cooldown. It is not kept for later: once the ability is
        // ready again there is still only one heal.
        _Range.Use(ship);
        _Range.CoolDown(repair);
        _Range.Run(0.2f);
        Assert.Equal(AbilityStatus.Ready, _Range.StatusOf(repair));
        Assert.Single(_Range.Sent<HealDataMessage>());

        // The first of these presses spends the second and last charge, which gives NoAmmo in
        // place of Reloading. The other finds no charge, so the heals stay at two.
        _Range.Use(ship);
        _Range.Use(ship);
        Assert.Equal(AbilityStatus.NoAmmo, _Range.StatusOf(repair));
        Assert.Equal([200, 200], _Range.Sent<HealDataMessage>().Select(heal => heal.HealAmount));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(int.MaxValue - 2000)]
    public void A_use_that_ends_between_two_milliseconds_still_acts_and_so_across_the_wrap_of_the_clock(int start)
    {
        _Range.Battle.Now = start;
        var (ship, repair) = _Range.Ship("instant_heal_1");
        // Frames last 33 ms, and both times end half a millisecond past a frame: 990 ms is 30
        // frames and 3300 ms is 100. Progress and end fall on those frames only if the halves are
        // dropped.
        World.Add(repair, new AbilityTimeSettingsData { ActivationDelay = 0.9905f, DurationOfApply = 3.3005f });
        _Range.Use(ship);
        _Range.Battle.Step(30);
        Assert.Equal(0, World.Get<ApplyAbility>(repair).Progress);
        _Range.Battle.Step(50);
        // 50 frames are 1650 ms, exactly half of 3300.
        Assert.Equal(0.5f, World.Get<ApplyAbility>(repair).Progress);
        // Pressing again during the use must not start another, as the single activation message
        // at the end shows. This press also takes one frame, so 48 more leave the use one frame
        // short of its end.
        _Range.Use(ship);
        _Range.Battle.Step(48);
        Assert.Equal(AbilityStatus.Active, _Range.StatusOf(repair));
        Assert.Empty(_Range.Sent<HealDataMessage>());

        _Range.Battle.Step();
        Assert.Equal(AbilityStatus.Reloading, _Range.StatusOf(repair));
        Assert.Single(_Range.Sent<HealDataMessage>());
        Assert.Single(_Range.Sent<AbilityActivateMessage>());
    }

    [Fact]
    public void Nothing_is_used_before_the_match_or_by_the_dead_and_death_ends_a_use()
    {
        var (ship, repair) = _Range.Ship("long_heal_1");
        // Without this tag a press does nothing, and it is not made up for when the tag returns.
        World.Destroy(World.First<GameInProgressTag>());
        _Range.Use(ship);
        World.Create(new GameInProgressTag());
        _Range.Run(0.2f);
        Assert.Empty(_Range.Battle.Sent);

        _Range.Use(ship);
        _Range.Kill(ship);
        _Range.Run(0.2f);
        Assert.False(World.Has<ActiveAbility>(repair));
        // With the cooldown cleared and a charge left, death is the reason that the last press
        // sends nothing.
        _Range.CoolDown(repair);
        _Range.Use(ship);
        Assert.Single(_Range.Sent<AbilityActivateMessage>());
    }

    [Fact]
    public void Another_players_use_joins_in_late_and_only_predicts()
    {
        var (own, ownRepair) = _Range.Ship("long_heal_1");
        var (other, repair) = _Range.Ship("long_heal_1", player: 1, x: 100);
        _Range.Battle.Report(_Range.Battle.IdOf(other), health: 500);
        // Neither of these may start a use: the first names an ability of the local player, and
        // the second began 13 seconds ago, which is longer than the use lasts.
        _Range.Relay(ownRepair, millisecondsAgo: 0);
        _Range.Relay(repair, millisecondsAgo: 13_000);
        _Range.Battle.Step();
        Assert.False(World.Any<ActiveAbility>());
        Assert.Equal(500, _Range.Battle.Health(other).RawHealth);

        _Range.Relay(repair, millisecondsAgo: 300);
        _Range.Run(12);
        // The heal of 180 is worked out here for the other ship, while nothing is sent, since
        // reporting it is up to that player's client.
        Assert.Equal(680, _Range.Battle.Health(other).RawHealth, tolerance: 0.01);
        Assert.Equal(1000, _Range.Battle.Health(own).RawHealth);
        Assert.Empty(_Range.Battle.Sent);
    }

    [Theory]
    [InlineData("smoke_1")]
    [InlineData("instant_heal_1")]
    public void Another_players_ability_is_ready_again_when_it_is_with_them(string item)
    {
        var (ship, ability) = _Range.Ship(item);
        var (_, known) = _Range.Ship(item, player: 1, x: 100);
        // Two rounds use up both charges, so the wait is compared after the first use and after
        // the last.
        for (int use = 0; use < 2; use++)
        {
            _Range.Use(ship);
            _Range.Relay(known, millisecondsAgo: 0);
            // The wait is compared at least once, even if there is nothing left to wait for.
            do
            {
                _Range.Run(1);
                Assert.Equal(World.SecondsToReady(ability), World.SecondsToReady(known), 0.1f);
            }
            while (World.SecondsToReady(ability) > 0);
        }
    }

    [Fact]
    public void An_ability_with_unusable_stats_is_blocked_and_does_not_hold_up_others()
    {
        var (ship, broken) = _Range.Ship("instant_heal_1");
        // Empty stats replace the good ones, and enabling NeedInitialize has the ability set up
        // again from them.
        _Range.Battle.Get<AbilityService>().RegisterStats(World.Get<GameEntityId>(broken).Id, new StatsController([]));
        World.Enable<NeedInitialize>(broken);
        var (_, sound) = _Range.Ship("instant_heal_2", player: 2, x: 100);
        _Range.Use(ship);

        Assert.Equal(AbilityStatus.Blocked, _Range.StatusOf(broken));
        // The other ship's ability still got its own heal amount, so the failure did not stop the
        // setup of the rest.
        Assert.Equal(0.22f, World.Get<InstantHealAbility>(sound).HealAmount);
        Assert.Empty(_Range.Battle.Sent);
        Assert.Contains("ability_instant_heal_1", Assert.Single(_Range.Battle.Log.Errors));
    }

    [Theory]
    [InlineData("instant_heal_1", 290, null, 0, true)]
    [InlineData("instant_heal_1", 300, null, 9, false)]
    [InlineData("long_heal_1", 690, "Fire_1", 0, true)]
    [InlineData("long_heal_1", 690, "Sink_1", 0, true)]
    [InlineData("long_heal_1", 690, "Mark_1", 0, false)]
    [InlineData("long_heal_1", 700, "Fire_1", 0, false)]
    [InlineData("flare_1", 100, null, 3, false)]
    [InlineData("flare_1", 1000, null, 4, true)]
    [InlineData("smoke_1", 100, "Fire_1", 9, false)]
    public void An_ability_is_advised_when_it_would_help_and_until_it_is_used(
        string item, float health, string? effect, int missiles, bool isAdvised)
    {
        var (ship, ability) = _Range.Ship(item);
        _Range.Battle.Report(_Range.Battle.IdOf(ship), health);
        _Range.List(ship, source: 0, effect is null ? [] : [effect]);
        World.Get<ProjectileDangerAlertData>(ship).MissileDangers = missiles;
        _Range.Battle.Step();
        Assert.Equal(isAdvised, World.IsEnabled<UseRecommendationTag>(ability));

        _Range.Use(ship);
        Assert.False(World.IsEnabled<UseRecommendationTag>(ability));
    }

    [Theory]
    [InlineData("field_repair_1", 0.85f, 860, 0, false)]
    [InlineData("field_repair_1", 0.85f, 850, 0, true)]
    [InlineData("flare_1", 2, 1000, 1, false)]
    [InlineData("flare_1", 2, 1000, 2, true)]
    [InlineData("ghost_trigger_1", 0, 1000, 0, true)]
    [InlineData("brander_1", 0, 1, 0, false)]
    [InlineData("brander_1", 0, 0, 0, true)]
    public void A_passive_ability_triggers_itself_when_its_moment_comes(string item, float trigger, float health, int missiles, bool isUsed)
    {
        var (ship, ability) = _Range.Ship(item);
        World.Add(ability, new PassiveAbilityTag { TriggerValue = trigger });
        _Range.Battle.Report(_Range.Battle.IdOf(ship), health);
        World.Get<ProjectileDangerAlertData>(ship).MissileDangers = missiles;
        _Range.Run(0.3f);
        // Ten frames pass and a second charge is there, yet the ability may go off only once.
        Assert.Equal(isUsed ? 1 : 0, _Range.Sent<AbilityActivateMessage>().Count);
    }
}
