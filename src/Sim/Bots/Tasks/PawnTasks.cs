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

    /// <summary>Excludes launchers, each of which shares its id with the first pawn that it carries.</summary>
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

        var ship = FindPawn(mainPawn);
        if (World.Has<ControlTag>(ship))
        {
            ControlledEntity.Publish(ship);
            End(true);
        }

        RequestControl(mainPawn);
    }
}
