using Quill.Protocol;
using Vantor.Behaviour;
using Zeph.Net.Pawns;

namespace Zeph.Bots.Tasks;

/// <summary>Names a pawn and its kind, and fails when there is none.</summary>
[UnusedByGame]
public abstract class PawnSelection : PawnChoice
{
    public required Variable<EntityAIData> OutputEntity { get; init; }
    public required Variable<BotType> OutputPawnType { get; init; }

    protected abstract Entity Choose();

    protected virtual void Take(Entity pawn) => OutputEntity.Publish(pawn);

    protected sealed override void OnStart()
    {
        var pawn = Choose();
        if (!pawn.IsNull)
        {
            Take(pawn);
            OutputPawnType.Value = BotTypeOf(pawn);
        }

        End(!pawn.IsNull);
    }
}

/// <summary>Names the bot's ship.</summary>
[UnusedByGame]
public sealed class SelectMainPawn : PawnSelection
{
    protected override Entity Choose() => World.MainPawnOf(Bot);
}

/// <summary>Asks for control of a given pawn. All variables that share the output's object then refer to that pawn.</summary>
[UnusedByGame]
public sealed class SelectPawnByEntity : PawnSelection
{
    public required Variable<EntityAIData> InputEntity { get; init; }

    protected override Entity Choose() => World.TryGet(InputEntity.Value.Entity, out GameEntityId id) ? FindPawn(id.Id) : Entity.Null;

    protected override void Take(Entity pawn)
    {
        RequestControl(World.Get<GameEntityId>(pawn).Id);
        OutputEntity.Value.Entity = pawn;
    }
}

/// <summary>Asks for control of any living pawn of the bot; of an escort only when nothing else is left.</summary>
[UnusedByGame]
public sealed class SelectRandomPawn : PawnSelection
{
    [Dependency] readonly PawnSpawnService _PawnSpawnService = null!;
    [Dependency] readonly HealthService _HealthService = null!;

    protected override Entity Choose()
    {
        var living = PawnService.GetPlayerPawns(Bot).Where(id => _PawnSpawnService.IsSpawned(id) && _HealthService.IsAlive(id)).ToList();
        if (!living.TrueForAll(IsEscort))
            living.RemoveAll(IsEscort);
        return living.Count > 0 ? FindPawn(Tree.Random.Pick(living)) : Entity.Null;
    }

    protected override void Take(Entity pawn)
    {
        RequestControl(World.Get<GameEntityId>(pawn).Id);
        base.Take(pawn);
    }

    bool IsEscort(uint gameId) => PawnService.GetPawnType(gameId) is PawnType.Satellite;
}
