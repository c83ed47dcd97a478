using Quill.Extensions;
using Quill.Referee.Damage;

namespace Quill.Referee.Effects;

/// <summary>Stores who is burning, flooding or marked, and until when. The clients report the resulting damage.</summary>
public sealed class StatusEffectService : IService, ISnapshotDataProvider<List<StatusEffectSnapshot>>
{
    public const int ReservedSnapshotsCount = 50;

    // More than one player can have running at once; without this limit, invented ids would fill the list.
    const int MaxEffectsPerPlayer = 128;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ITimerProvider _TimerProvider = null!;
    [Dependency] readonly SynchronizationConfig _SynchronizationConfig = null!;
    [Dependency] readonly HealthService _HealthService = null!;

    readonly List<StatusEffectData> _ActiveStatusEffects = [];
    readonly PaddedRows<StatusEffectSnapshot> _Rows =
        new(ReservedSnapshotsCount, new() { SourceGameId = 0, TargetGameId = 0, StartTimestamp = 0, EndTimestamp = 0 });

    public List<StatusEffectSnapshot> SnapshotData => _Rows.Pad(
        from effect in _ActiveStatusEffects
        orderby effect.TargetGameId
        select new StatusEffectSnapshot
        {
            SourceGameId = effect.SourceGameId,
            TargetGameId = effect.TargetGameId,
            EffectId = effect.EffectId,
            StartTimestamp = effect.StartTimestamp,
            EndTimestamp = effect.EndTimestamp,
        });

    public void Initialize()
    {
        _TimerProvider.CreateTimer(RemoveEnded, _SynchronizationConfig.SyncRateMs, _SynchronizationConfig.SyncRateMs);
        _SignalBus.Subscribe<GameEntityDeathSignal>(
            death => _ActiveStatusEffects.RemoveAll(effect => effect.TargetGameId == death.GameId), this);
    }

    /// <summary>If the target already has the effect, it gets the new times and keeps its source.</summary>
    public void ApplyStatusEffect(ApplyStatusEffectData data)
    {
        if (!_HealthService.IsAlive(data.TargetGameId))
            return;

        var effect = _ActiveStatusEffects.Find(other => other.TargetGameId == data.TargetGameId && other.EffectId == data.EffectId);
        if (effect is null)
        {
            byte player = data.SourceGameId.GetShortPlayerId();
            if (_ActiveStatusEffects.Count(other => other.SourceGameId.GetShortPlayerId() == player) == MaxEffectsPerPlayer)
                return;

            _ActiveStatusEffects.Add(effect = new StatusEffectData(data.SourceGameId, data.TargetGameId, data.EffectId));
        }
        else if (Maths.TicksBetween(effect.StartTimestamp, data.StartTimestamp) < 0)
        {
            // A report that comes late must not cut a newer fire short.
            return;
        }

        (effect.StartTimestamp, effect.EndTimestamp) = (data.StartTimestamp, data.EndTimestamp);
        _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
    }

    /// <summary>Effects that began after the repair stay, however late its report comes.</summary>
    public void ClearNegativeStatusEffects(uint targetGameId, int repairTimestamp)
    {
        bool IsRepaired(StatusEffectData effect) => effect.TargetGameId == targetGameId && IsNegative(effect.EffectId)
            && Maths.TicksBetween(effect.StartTimestamp, repairTimestamp) >= 0;
        if (_ActiveStatusEffects.RemoveAll(IsRepaired) > 0)
            _SignalBus.FireSignal(new ForceSnapshotIterationSignal());
    }

    /// <summary>The case of the name matters here, although <see cref="StatusEffectExtension.GetStatusEffectType"/> ignores it.</summary>
    static bool IsNegative(string effectId) =>
        Enum.TryParse(effectId.GetStatusEffectName(), out StatusEffectType type) && StatusEffectConfig.IsNegativeEffect(type);

    void RemoveEnded()
    {
        int now = Clock.Current.TickCount;
        _ActiveStatusEffects.RemoveAll(effect => effect.EndTimestamp.TimeStampsDelta(now) >= 0);
    }

    sealed record StatusEffectData(uint SourceGameId, uint TargetGameId, string EffectId)
    {
        public int StartTimestamp { get; set; }
        public int EndTimestamp { get; set; }
    }
}
