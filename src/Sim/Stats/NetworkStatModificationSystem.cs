using Quill.Protocol;
using Zeph.Net;

namespace Zeph.Stats;

/// <summary>Turns the differences between the room's list of modifications and each entity's own into requests.</summary>
public sealed class NetworkStatModificationSystem : EntitySystem
{
    [Dependency] readonly NetworkStatModificationService _NetworkStatModificationService = null!;

    /// <summary>
    /// Kept by entity and not by game id: a respawned ship has its old id, and needs everything again that the room still lists for it.
    /// </summary>
    readonly HashSet<(Entity, StatModificationId)> _Requested = [];

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<GameEntityId, StatModificationElement>())
        {
            var listed = _NetworkStatModificationService.GetNetworkStatModifications(World.Get<GameEntityId>(entity).Id);
            foreach (var own in World.Buffer<StatModificationElement>(entity))
            {
                if (!own.StatModificationId.IsNetwork)
                    continue;

                _Requested.Add((entity, own.StatModificationId));
                if (!listed.ContainsKey(own.StatModificationId))
                    Later.Create(new RemoveStatModificationIntention { Target = entity, StatModificationId = own.StatModificationId });
            }

            foreach (var (id, snapshot) in listed)
            {
                if (!_Requested.Add((entity, id)))
                    continue;

                Later.Create(new AddStatModificationIntention
                {
                    Target = entity,
                    StatModificationId = id,
                    ModificationType = snapshot.ModificationType ?? default,
                    StatType = snapshot.StatType ?? default,
                    ModificationValue = snapshot.ModificationValue ?? 0,
                });
            }
        }
    }
}
