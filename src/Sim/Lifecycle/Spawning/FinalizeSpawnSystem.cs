/*
 * Fires one SpawnSignal for each pawn that matches the query, with its type, team and item read
 * from the components that SpawnSystem has filled.
 */
using Quill.Protocol;
using Quill.Signals;
using Zeph.Signals;

namespace Zeph.Lifecycle.Spawning;

/// <summary>Announces each new pawn once, when its weapons and abilities are there.</summary>
public sealed class FinalizeSpawnSystem : EntitySystem
{
    static readonly Query _NewPawns = Query.All<PawnTypeData, GameEntityId, TeamData, ItemIdData, NeedFinalizeSpawn>();

    [Dependency] readonly SignalBus _SignalBus = null!;

    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each(_NewPawns))
        {
            // Turned off before the signal goes out, so a listener that throws does not cause a
            // second announcement.
            World.Disable<NeedFinalizeSpawn>(pawn);
            uint id = World.Get<GameEntityId>(pawn).Id;
            _SignalBus.FireSignal(new SpawnSignal(
                World.Get<PawnTypeData>(pawn), id.GetShortPlayerId(), World.Get<TeamData>(pawn).TeamID, id,
                World.Get<ItemIdData>(pawn).ItemId, pawn));
        }
    }
}
