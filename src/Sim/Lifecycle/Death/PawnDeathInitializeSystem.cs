using Quill.Protocol;

namespace Zeph.Lifecycle.Death;

/// <summary>Notes a vehicle's death in the list of its player's pawns.</summary>
public sealed class PawnDeathInitializeSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var pawn in World.Each<PawnTag, NeedDeathInitialize, GameEntityId>())
        {
            uint id = World.Get<GameEntityId>(pawn).Id;
            World.UpdatePlayerPawn(id.GetShortPlayerId(), id, entry => entry with { Destroyed = true });
        }
    }
}
