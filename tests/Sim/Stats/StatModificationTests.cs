/*
 * Checks how modifications to a ship's stats are added, stacked, removed and written to its
 * components, in a world with just the stat systems loaded. Add and Remove only create intention
 * entities, and nothing changes until _World.Step() runs the systems, so a test queues its
 * requests, steps and then reads the result. Modifications listed by the room come in another way,
 * through _Room. Launch gives a ship an engine power of 10, from which the expected speeds follow.
 */
using Quill.Protocol;
using Quill.Protocol.Snapshots;
using Vantor.Entities;
using VantorDI;
using Zeph.Net;
using Zeph.Stats;
using static Quill.Protocol.StatModificationType;

namespace Zeph.Tests.Stats;

public sealed class StatModificationTests : IDisposable
{
    const uint GameId = 77, RoomsId = 1u << 31;

    readonly World _World = new();
    readonly NetworkStatModificationService _Room = new();
    Entity _Ship;

    public StatModificationTests()
    {
        // The filter takes the exact namespace of RecalculateStatSystem, without those below it.
        // Loading comes first because the injection fetches one of the loaded systems.
        _World.Systems.Load(
            FrameTable.Game, 'B', EntityTypes.Systems.Where(type => type.Namespace == typeof(RecalculateStatSystem).Namespace));
        new Container().RegisterInstance(_Room).Inject(_World.Systems.Get<NetworkStatModificationSystem>());
        Launch();
    }

    float Power => _World.EngineOf(_Ship).CurrentEnginePower;

    /// <summary>
    /// Holds a changed stat once, however many modifications it has.
    /// </summary>
    IEnumerable<StatType> Modified => _World.Buffer<ModifiedStatElement>(_Ship).Select(element => element.StatType);

    public void Dispose() => _World.Dispose();

    [Fact]
    public void Modifications_apply_in_order_of_addition_and_the_base_returns_after_the_last()
    {
        StatModificationId[] ids =
        [
            Add(StatType.Speed, NumericPercentage, 0.2f), Add(StatType.Speed, NumericAbsolute, 3),
            Add(StatType.Speed, NumericReplacing, 7), Add(StatType.Speed, NumericPercentage, 0.1f),
        ];
        _World.Step();
        // Percentages count from the base of 10, not from the running value: 10 + 2 + 3 = 15,
        // replaced by 7, then + 1 = 8. Compounding would give 7.7.
        Assert.Equal((8, StatType.Speed), (Power, Assert.Single(Modified)));

        Remove(ids[2]);
        _World.Step();
        // With the replacement gone, the earlier ones count again: 10 + 2 + 3 + 1 = 16.
        Assert.Equal(16, Power);

        // ids[2] is already gone, so this also covers removing an id twice.
        Array.ForEach(ids, Remove);
        _World.Step();
        Assert.Equal(10, Power);
        Assert.Empty(Modified);
        Assert.False(_World.Any<RecalculateStatTag>() || _World.Any<RemoveStatModificationIntention>());
    }

    [Fact]
    public void Each_stat_writes_its_own_fields()
    {
        _World.AddBuffer<StatusEffectResistanceData>(_Ship).AddRange(new() { ResistanceChance = 1 }, new() { ResistanceChance = 2 });
        _World.Add(_Ship, new BuoyantBody { RollCoeff = 3 });
        _World.Add(_Ship, new OutgoingDamageMultiplierData { DefaultMultiplier = 4 });
        _World.Add(_Ship, new DetectionData { BaseDetectionDistance = 5, MaxDetectionDistance = 6 });
        // A different multiple of 100 per stat shows which one wrote a field: 301 is the base of 1
        // plus 300 from the stat numbered 3.
        foreach (var stat in Enum.GetValues<StatType>())
            Add(stat, NumericAbsolute, 100 * (int)stat);
        _World.Step();

        var body = _World.Get<BuoyantBody>(_Ship);
        var detection = _World.Get<DetectionData>(_Ship);
        var rudder = _World.Singleton<Rudder>();
        Assert.Equal([301, 302], _World.Buffer<StatusEffectResistanceData>(_Ship).Select(resistance => resistance.BuffedResistanceChance));
        Assert.Equal((203, 800, 404), (body.CurrentRollCoeff, body.BustDrag, _World.Get<OutgoingDamageMultiplierData>(_Ship).Multiplier));
        Assert.Equal((705, 706), (detection.BuffedBaseDetectionDistance, detection.BuffedMaxDetectionDistance));
        Assert.Equal((130, 920), (rudder.CurrentMaxRudderAngle, rudder.CurrentRudderAngleSpeed));
        Assert.Equal(Enum.GetValues<StatType>().Except([StatType.Health, StatType.IncomingDamage]), Modified);
    }

    [Fact]
    public void Unknown_rules_missing_components_and_dead_targets_stop_nothing()
    {
        using var log = new StrictLog();
        // An unknown rule, a Roll without a BuoyantBody and an intention without a target come
        // before a valid request, which must still work: 10 + 1 = 11.
        Add(StatType.Speed, (StatModificationType)99, 1);
        Add(StatType.Roll, NumericAbsolute, 1);
        _World.Create(new AddStatModificationIntention());
        Add(StatType.Speed, NumericAbsolute, 1);
        _World.Step();
        _World.Step();
        Assert.Equal((11, 2, 0), (Power, log.Warnings.Count, log.Errors.Count));
        Assert.False(_World.Any<AddStatModificationIntention>());
    }

    [Fact]
    public void The_rooms_list_is_applied_once_to_each_life_of_a_ship_and_leaves_local_ones_alone()
    {
        // The stat and the rule stay at their defaults, which act as a percentage of Speed: 10 - 5
        // = 5. An absolute change would give 9.5.
        var listed = new StatModificationSnapshot { NetworkStatModificationId = RoomsId, TargetGameId = GameId, ModificationValue = -0.5f };
        _Room.ReceiveSnapshotDataUpdate([listed], 0);
        _World.Step();
        // If the unchanged list were applied again in this step, the power would drop to 0.
        _World.Step();
        Assert.Equal(5, Power);

        _World.Destroy(_Ship);
        // The new entity has the old GameId and no new list arrives, so the one already received
        // must reach it: 10 - 5 + 1 = 6.
        Launch();
        Add(StatType.Speed, NumericAbsolute, 1);
        _World.Step();
        Assert.Equal(6, Power);

        // An empty list withdraws what the room had listed, while the local + 1 stays.
        _Room.ReceiveSnapshotDataUpdate([], 0);
        _World.Step();
        Assert.Equal(11, Power);
    }

    /// <summary>
    /// Replaces _Ship, so the helpers then act on the newest ship. The tag requests a first
    /// calculation from the base values and is gone after a step.
    /// </summary>
    void Launch()
    {
        _Ship = _World.Create(new GameEntityId { Id = GameId });
        _World.Add(_Ship, new ShipControlsData
        {
            Engine = _World.Create(new Engine { MaxEnginePower = 10 }),
            Rudder = _World.Create(new Rudder { MaxRudderAngle = 30, RudderAngleSpeed = 20 }),
        });
        _World.AddBuffer<StatModificationElement>(_Ship);
        _World.AddBuffer<ModifiedStatElement>(_Ship);
        _World.Add<RecalculateStatTag>(_Ship);
    }

    /// <summary>
    /// The id is handed out at once, before the modification is applied, so that the caller can
    /// keep it for Remove.
    /// </summary>
    StatModificationId Add(StatType stat, StatModificationType rule, float value)
    {
        var id = _World.Singleton<StatModifierIdAllocatorData>().GetNextId();
        _World.Create(new AddStatModificationIntention
        {
            Target = _Ship, StatModificationId = id, StatType = stat, ModificationType = rule, ModificationValue = value,
        });
        return id;
    }

    void Remove(StatModificationId id) => _World.Create(new RemoveStatModificationIntention { Target = _Ship, StatModificationId = id });
}
