/*
 * Checks how the room's list of status effects becomes effects on a ship, with their ticks of
 * damage, engine loss and end. The ship belongs to player 1, and the source id given to List
 * decides whether this client counts as the cause and so reports the damage. Tests list effects,
 * run frames and then read the ship's buffer, the effect entities and the messages sent. Each call
 * to List replaces the whole earlier list, so leaving an effect out ends it.
 */
using Quill.Protocol;
using Quill.Protocol.Messages;
using Vantor.Entities;
using Zeph.Signals;

namespace Zeph.Tests.Abilities;

public sealed class StatusEffectTests : IDisposable
{
    /// <summary>
    /// The source is told by the player in its id. OthersGun belongs to player 3, who is neither
    /// the local player nor the owner of the ship.
    /// </summary>
    const uint OwnGun = 1 << 15, OthersGun = 3u << GameEntityIdExtension.ShortPlayerIdShift;

    readonly AbilityRange _Range = new();
    readonly Entity _Ship;

    public StatusEffectTests() => _Ship = _Range.Enemy(player: 1, x: 50);

    World World => _Range.World;
    /// <summary>
    /// Fetched anew at each use, so it shows the effects as they are after the latest step.
    /// </summary>
    Buffer<ActiveStatusEffectData> Effects => World.Buffer<ActiveStatusEffectData>(_Ship);
    Engine Engine => World.EngineOf(_Ship);

    public void Dispose() => _Range.Dispose();

    [Theory]
    [InlineData(OwnGun, 0)]
    [InlineData(OthersGun, 1)]
    public void An_effect_that_another_client_has_caused_is_announced_once_here_too(uint source, int times)
    {
        // Listening starts before the list arrives, and the 31 frames that follow show that the
        // signal is not repeated.
        var heard = _Range.Battle.Listen<AddStatusEffectSignal>();
        _Range.List(_Ship, source, "Fire_2");
        _Range.Run(1);
        Assert.Equal(Enumerable.Repeat(new AddStatusEffectSignal(StatusEffectType.Fire, source, _Range.Battle.IdOf(_Ship)), times), heard);
    }

    [Theory]
    [InlineData("Fire_2", OwnGun, 3)]
    [InlineData("Sink_2", OwnGun, 3)]
    [InlineData("Fire_2", OthersGun, 0)]
    public void An_effect_ticks_while_the_room_lists_it_and_only_its_cause_reports_that(string id, uint source, int reports)
    {
        _Range.List(_Ship, source, id);
        _Range.Run(1.5f);
        var effect = Assert.Single(Effects).EffectEntity;
        // The sector is the number at the end of the effect's id.
        Assert.Equal(2, World.Get<StatusEffectSectorData>(effect).SectorIndex);

        _Range.List(_Ship, source, id);
        int end = _Range.Battle.Now + 5000;
        _Range.Run(2);
        // Listing the effect again keeps its entity and only moves its end, so the rhythm of its
        // ticks is not broken by a second copy.
        Assert.Equal((effect, end), (Assert.Single(Effects).EffectEntity, Effects[0].EndTimestamp));

        _Range.List(_Ship, source);
        _Range.Run(2);
        Assert.Empty(Effects);
        Assert.False(World.Exists(effect));
        // Three ticks of 10 fall in the 3.5 seconds before the effect is left out. The health
        // drops to 970 in every row, but only a local source sends messages for it.
        Assert.Equal(970, _Range.Battle.Health(_Ship).RawHealth);
        Assert.Equal(
            Enumerable.Repeat((_Range.Battle.IdOf(_Ship), source, 10f), reports),
            _Range.Sent<DamageDataMessage>().Select(tick => (tick.VictimId, tick.SourceId, tick.DamageAmount)));
    }

    [Theory]
    [InlineData(OwnGun, OthersGun, 1)]
    [InlineData(OthersGun, OwnGun, 2)]
    public void If_another_player_relights_a_fire_before_this_client_hears_that_it_was_put_out_that_player_reports_it(
        uint first, uint second, int reports)
    {
        _Range.List(_Ship, first, "Fire_2");
        _Range.Run(1.5f);
        _Range.List(_Ship, second, "Fire_2");
        _Range.Run(2.5f);
        Assert.Equal(second, Assert.Single(Effects).SourceId);
        Assert.Equal(Enumerable.Repeat(OwnGun, reports), _Range.Sent<DamageDataMessage>().Select(tick => tick.SourceId));
    }

    [Fact]
    public void While_the_room_is_silent_an_effect_ends_by_itself_after_its_last_tick()
    {
        _Range.List(_Ship, OwnGun, "Fire_1");
        _Range.Run(8);
        Assert.Empty(Effects);
        // A listing lasts 5000 ms with a tick each second, so the fifth falls at its very end and
        // must not be lost.
        Assert.Equal(5, _Range.Sent<DamageDataMessage>().Count());
    }

    [Fact]
    public void Leaks_multiply_and_leave_the_engine_with_exactly_its_buffs_whenever_those_came()
    {
        _Range.List(_Ship, OwnGun, "Sink_1", "Sink_2");
        _Range.Run(0.1f);
        // Each leak halves the power, so two leave a quarter.
        Assert.Equal(0.25f * Engine.MaxEnginePower, Engine.CurrentEnginePower);

        var buff = new StatModificationElement { StatType = StatType.Speed, ModificationValue = 100 };
        // The buff arrives while a leak is active. The exact comparisons below fail if ending a
        // leak restores a remembered power instead of working it out again.
        World.Buffer<StatModificationElement>(_Ship).Add(buff with { ModificationType = StatModificationType.NumericAbsolute });
        World.Enable<RecalculateStatTag>(_Ship);
        _Range.List(_Ship, OwnGun, "Sink_2");
        _Range.Run(0.1f);
        Assert.Equal(0.5f * (Engine.MaxEnginePower + 100), Engine.CurrentEnginePower);

        _Range.List(_Ship, OwnGun);
        _Range.Run(0.1f);
        Assert.Equal(Engine.MaxEnginePower + 100, Engine.CurrentEnginePower);
    }

    [Fact]
    public void Made_up_and_ended_effects_are_passed_over()
    {
        _Range.List(_Ship, OwnGun, "../Squadron", "7_1", "Fire_" + new string('1', 200), "fire");
        _Range.Run(0.2f);
        // The first three ids are dropped with a single warning between them. The plain "fire" is
        // kept, but without a number it gets no sector.
        Assert.Equal("fire", Assert.Single(Effects).EffectId);
        Assert.False(World.Has<StatusEffectSectorData>(Effects[0].EffectEntity));
        Assert.Single(_Range.Battle.Log.Warnings, warning => warning.Contains("status effect"));

        _Range.List(_Ship, OwnGun, "Fire_1");
        // The clock reaches the end of Fire_1 before any frame has seen it, so it must not start
        // at all.
        _Range.Battle.Now += 5000;
        _Range.Battle.Step();
        Assert.Empty(Effects);
    }

    [Theory]
    [InlineData("Fire_1", 1)]
    [InlineData("Sink_3", -1)]
    public void A_ship_that_an_effect_sinks_founders_at_the_end_where_the_effect_was(string id, int end)
    {
        World.Get<PawnSectorCountData>(_Ship).Count = 3;
        // Less than one tick of damage, so the first tick, within the 1.5 seconds, sinks the ship.
        World.Get<HealthData>(_Ship).RawHealth = 5;
        _Range.List(_Ship, OthersGun, id);
        _Range.Run(1.5f);
        var hit = World.Get<FatalDamageData>(_Ship).HitPosition;
        // The hit is turned into the ship's own space, where positive Z is ahead. Of three sectors
        // the first must lie more than 1 ahead of the middle, and the third more than 1 behind it.
        Assert.True(end * World.Get<TransformData>(_Ship).InverseTransformPoint(hit).Z > 1);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Effects_end_with_their_ship(bool isKilled)
    {
        _Range.List(_Ship, OwnGun, "Fire_1", "Sink_1", "Mark_7");
        // Half a second is too short for a tick, so a damage message later on could only come from
        // an effect that outlived its ship.
        _Range.Run(0.5f);
        Assert.Equal(3, World.Count<BaseStatusEffectData>());

        if (isKilled)
            _Range.Kill(_Ship);
        else
            World.Destroy(_Ship);
        _Range.Run(1);
        Assert.False(World.Any<BaseStatusEffectData>());
        Assert.Empty(_Range.Sent<DamageDataMessage>());
    }
}
