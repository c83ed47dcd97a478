using Quill.Referee.Damage;

namespace Quill.Referee.Effects;

/// <summary>Stores the stat modifications that the clients apply. Modifications of health also change the room's own table.</summary>
public sealed class StatModificationService : IService, ISnapshotDataProvider<List<StatModificationSnapshot>>
{
    public const int ReservedSnapshotsCount = 50;

    [Dependency] readonly HealthService _HealthService = null!;

    readonly List<StatModificationData> _ActiveBuffs = [];
    readonly PaddedRows<StatModificationSnapshot> _Rows = new(ReservedSnapshotsCount, new()
    {
        SourceGameId = 0,
        TargetGameId = 0,
        ModificationType = StatModificationType.None,
        StatType = StatType.Speed,
        ModificationValue = 0,
    });

    StatModificationId _LastAllocatedBuffId = StatModificationId.GetDefaultNetworkId();

    public List<StatModificationSnapshot> SnapshotData => _Rows.Pad(
        from buff in _ActiveBuffs
        orderby buff.TargetGameId
        select new StatModificationSnapshot
        {
            NetworkStatModificationId = buff.NetworkBuffId,
            SourceGameId = buff.SourceGameId,
            TargetGameId = buff.TargetGameId,
            ModificationType = buff.ModificationType,
            StatType = buff.StatType,
            ModificationValue = buff.ModificationValue,
        });

    public StatModificationId AddStatModification(
        uint sourceGameId, uint targetGameId, StatModificationType modificationType, StatType statType, float modificationValue)
    {
        _LastAllocatedBuffId = _LastAllocatedBuffId.GetNextNetworkId();
        var buff =
            new StatModificationData(_LastAllocatedBuffId, sourceGameId, targetGameId, modificationType, statType, modificationValue);
        _ActiveBuffs.Add(buff);
        UpdateMaxHealth(buff);
        return buff.NetworkBuffId;
    }

    public void RemoveStatModification(StatModificationId buffId)
    {
        if (_ActiveBuffs.Find(other => other.NetworkBuffId == buffId) is not { } buff)
            return;

        _ActiveBuffs.Remove(buff);
        UpdateMaxHealth(buff);
    }

    void UpdateMaxHealth(StatModificationData changed)
    {
        float baseValue = _HealthService.GetBaseMaxHealth(changed.TargetGameId);
        if (changed.StatType != StatType.Health || baseValue <= 0)
            return;

        float maxHealth = _ActiveBuffs
            .Where(buff => buff.TargetGameId == changed.TargetGameId && buff.StatType == StatType.Health)
            .Aggregate(baseValue, (value, buff) => value.Modify(buff.ModificationType, buff.ModificationValue, baseValue));
        _HealthService.SetMaxHealth(changed.TargetGameId, maxHealth);
    }

    sealed record StatModificationData(
        StatModificationId NetworkBuffId,
        uint SourceGameId,
        uint TargetGameId,
        StatModificationType ModificationType,
        StatType StatType,
        float ModificationValue);
}
