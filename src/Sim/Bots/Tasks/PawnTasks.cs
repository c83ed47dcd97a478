using Quill.Protocol;
using Quill.Referee.Pawns;
using Quill.Signals;
using Vantor.Behaviour;
using Zeph.Items.Stats;
using Zeph.Net.Pawns;
using Zeph.Signals;

namespace Zeph.Bots.Tasks;

/// <summary>An action by which a bot finds its pawns and takes control of one.</summary>
public abstract class PawnChoice : ActionTask
{
    /// <summary>Seconds after which a request for control lapses.</summary>
    public const float RequestLifetime = 1;

    [Dependency] protected readonly World World = null!;
    [Dependency] protected readonly IPawnService PawnService = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly ChangeControlService _ChangeControlService = null!;

    // A launcher shares its id with the first pawn that it carries.
    static readonly Query _Pawns = Query.All<GameEntityId, PawnTypeData>();

    protected byte Bot => Tree.Blackboard.Get<IdAIData>(BlackboardConstants.IdAIData).ShortPlayerId;

    protected Entity FindPawn(uint gameId) => World.FindAmong(_Pawns, gameId);

    protected BotType BotTypeOf(Entity pawn) =>
        World.TryGet(pawn, out ItemIdData item) ? _StatsService.GetBotConfig(item.ItemId).BotType : BotType.None;

    protected void RequestControl(uint gameId)
    {
        if (!_ChangeControlService.HaveChangeControlIntention(gameId.GetShortPlayerId()))
            _SignalBus.FireSignal(new ChangeControlIntentionSignal(gameId, Delay: 0, RequestLifetime));
    }
}

/// <summary>Waits for the bot's ship and outputs its kind.</summary>
public sealed class InitializeBotAI : PawnChoice
{
    public required Variable<BotType> OutputPawnType { get; init; }

    protected override void OnUpdate()
    {
        if (World.MainPawnOf(Bot) is not { IsNull: false } ship)
            return;
        OutputPawnType.Value = BotTypeOf(ship);
        End(true);
    }
}

/// <summary>Asks for control of the bot's ship until it has it.</summary>
public sealed class SetMainPawnEntity : PawnChoice
{
    public required Variable<EntityAIData> ControlledEntity { get; init; }

    protected override void OnUpdate()
    {
        if (PawnService.GetPlayerPawns(Bot) is not [var mainPawn, ..])
        {
            End(false);
            return;
        }

        if (FindPawn(mainPawn) is var ship && World.Has<ControlTag>(ship))
        {
            ControlledEntity.Publish(ship);
            End(true);
        }

        RequestControl(mainPawn);
    }
}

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
