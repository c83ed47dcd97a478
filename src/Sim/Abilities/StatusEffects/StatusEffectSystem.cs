using System.Text;
using Quill.Protocol;
using Quill.Protocol.Snapshots;
using Quill.Referee.Effects;
using Quill.Signals;
using Zeph.Net;
using Zeph.Signals;
using StatusEffectService = Zeph.Net.Pawns.StatusEffectService;

namespace Zeph.Abilities.StatusEffects;

/// <summary>Compares each unit's fires, leaks and marks with the room's list: ends those that are gone and queues the new ones.</summary>
public sealed class StatusEffectSystem : EntitySystem
{
    const int MaxIdBytes = 125;

    /// <summary>
    /// While the connection is down, no effect leaves the room's list, so one that is over by this much ends by itself. Its last tick comes
    /// just after its end.
    /// </summary>
    const int GraceMs = 500;

    [Dependency] readonly EntityResourceLoader _EntityResourceLoader = null!;
    [Dependency] readonly StatusEffectService _StatusEffectService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IBotControl? _AIControlService;

    readonly HashSet<string> _Mirrored = [];

    protected override void OnUpdate()
    {
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        foreach (var unit in World.Each<ActiveStatusEffectData, TempActiveStatusEffectData>())
        {
            // A wreck has no id any more, and therefore no effects.
            uint id = World.TryGet(unit, out GameEntityId known) ? known.Id : GameEntityIdExtension.NULL_GAME_ID;
            var listed = _StatusEffectService.GetStatusEffects(id);
            var active = World.Buffer<ActiveStatusEffectData>(unit);
            _Mirrored.Clear();
            for (int i = active.Count - 1; i >= 0; i--)
            {
                if (listed.TryGetValue(active[i].EffectId, out var snapshot) && !IsOver(active[i], snapshot, now))
                {
                    _Mirrored.Add(active[i].EffectId);
                    Prolong(ref active[i], snapshot);
                    continue;
                }

                End(unit, active[i].EffectEntity);
                active.RemoveAt(i);
            }

            var staged = World.Buffer<TempActiveStatusEffectData>(unit);
            staged.Clear();
            if (listed.Count == _Mirrored.Count)
                continue;

            foreach (var (effectId, snapshot) in listed)
            {
                if (_Mirrored.Contains(effectId) || Stage(effectId, snapshot, now) is not { } effect)
                    continue;
                staged.Add(effect);

                // Effects that this client caused were announced with their hit.
                if (!effect.IsLocal && !effect.IsControlledByPlayer)
                    _SignalBus.FireSignal(new AddStatusEffectSignal(effect.StatusEffectType, effect.SourceId, id));
            }
        }
    }

    /// <summary>
    /// The room keeps the source of an effect. Another one means that a repair ended the effect and somebody caused it anew, between two
    /// snapshots.
    /// </summary>
    static bool IsOver(in ActiveStatusEffectData effect, StatusEffectSnapshot snapshot, int now) =>
        (snapshot.SourceGameId is { } source && source != effect.SourceId)
        || (snapshot.EndTimestamp is { } end && Maths.TicksBetween(end, now) > GraceMs);

    void Prolong(ref ActiveStatusEffectData effect, StatusEffectSnapshot snapshot)
    {
        if (snapshot is not { SourceGameId: not null, StartTimestamp: { } start, EndTimestamp: { } end } || end == effect.EndTimestamp)
            return;

        effect.StartTimestamp = start;
        effect.EndTimestamp = end;
        World.Get<StartStatusEffectTimestampData>(effect.EffectEntity).Value = start;
        World.Get<EndStatusEffectTimestampData>(effect.EffectEntity).Value = end;
    }

    void End(Entity unit, Entity effect)
    {
        World.Add<RemoveStatusEffectTag>(effect);
        World.Add<RemoveTag>(effect);
        var parts = World.Buffer<LinkedElement>(unit);
        if (parts.Span.IndexOf(new LinkedElement(effect)) is >= 0 and var index)
            parts.RemoveAt(index);
    }

    TempActiveStatusEffectData? Stage(string effectId, StatusEffectSnapshot snapshot, int now)
    {
        if (snapshot is not { SourceGameId: { } source, StartTimestamp: { } start, EndTimestamp: { } end })
            return null;
        if (Maths.TicksBetween(end, now) >= 0)
            return null;

        // Any client can make up an id, and the room passes it on.
        var type = effectId.GetStatusEffectType();
        if (type is not (StatusEffectType.Fire or StatusEffectType.Sink or StatusEffectType.Mark)
            || Encoding.UTF8.GetByteCount(effectId) > MaxIdBytes)
        {
            Log.Once(LogLevel.Warning, "The room lists a status effect that this game does not know; it is ignored.");
            return null;
        }

        return new TempActiveStatusEffectData
        {
            EffectId = effectId,
            StatusEffectType = type,
            StartTimestamp = start,
            EndTimestamp = end,
            SourceId = source,
            IsLocal = _PlayerIdsService.IsLocal(source.GetShortPlayerId()),
            IsControlledByPlayer = _AIControlService?.IsControlledByLocalPlayer(source.GetShortPlayerId()) == true,
            EffectSector = effectId.GetStatusEffectSector(),
            Prefab = _EntityResourceLoader.LoadEntityPrefab(PrefabPaths.StatusEffect(type)),
        };
    }
}
