using Quill.Protocol;
using Quill.Protocol.Snapshots;
using VantorDI;
using Zeph.Net.Pawns;

namespace Zeph.Lifecycle.Solo;

/// <summary>Where there is no room, reports every change of health back as a room would that believes all it is told.</summary>
public sealed class SoloHealthApprovalSystem : EntitySystem
{
    [Dependency] readonly HealthService _HealthService = null!;

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each<GameEntityId, HealthData, HealthChanges>())
        {
            var changes = World.Buffer<HealthChanges>(pawn);
            if (changes.IsEmpty)
                continue;

            // Nothing arrives late here, so the report names no time before which further damage would be dropped.
            changes.Clear();
            var health = World.Get<HealthData>(pawn);
            var report = new DamageableSnapshot
            {
                GameEntityID = World.Get<GameEntityId>(pawn).Id,
                HealthAmount = health.RawHealth,
                MaxHealthAmount = health.MaxHealth,
                KillerGameId = World.TryGet(pawn, out FatalDamageData fatal) ? fatal.DamageSourceId.GetPawnId() : null,
            };
            _HealthService.ReceiveSnapshotDataUpdate([report], World.Singleton<ServerTime>().ServerTimestamp);
        }
    }
}
