/*
 * Connects a pawn's view to a behaviour tree chosen by the game context. InitializeView picks the
 * path and registers the view as the pawn's agent; the tree itself is loaded, built and started
 * when Tree is first read, for example by Update. CleanUpView undoes this. A null path means that
 * the view has no AI, and Tree, Update and CleanUpView all rely on that.
 */
using Quill.EcsView;
using Quill.Protocol;
using Quill.Signals;
using Vantor.Behaviour;
using Zeph.Contexts;
using Zeph.Core;

namespace Zeph.Bots;

/// <summary>The paths of the trees that drive a pawn in each context. Without one, the pawn has no AI in that context.</summary>
public sealed record BehaviorTreeContainer(
    string? MenuTree = null, string? GameTree = null, string? StartShip = null, string? Tutorial = null)
{
    public static BehaviorTreeContainer OfShips { get; } =
        new(MenuTree: "BehaviourTrees/PortShip", GameTree: "BehaviourTrees/Ship", StartShip: "BehaviourTrees/FirstShip");

    public static BehaviorTreeContainer OfAirplanes { get; } =
        new(GameTree: "BehaviourTrees/Airplane", Tutorial: "BehaviourTrees/Airplane");

    public static BehaviorTreeContainer OfHelicopters { get; } =
        new(GameTree: "BehaviourTrees/Helicopter", Tutorial: "BehaviourTrees/Helicopter");

    public static BehaviorTreeContainer OfLandingVehicles { get; } = new(GameTree: "BehaviourTrees/Landed");

    public static BehaviorTreeContainer OfEscorts { get; } = new(MenuTree: OfShips.MenuTree, GameTree: "BehaviourTrees/Escort");
}

/// <summary>Drives the pawn of its view while nobody controls it, or while its player is away.</summary>
public sealed class BehaviorTreeOwnerEntityView : Component, IEntityView, IAIController
{
    [Dependency] readonly GameContextInfoService? _GameContextInfoService;
    [Dependency] readonly AIControlService? _AIControlService;
    [Dependency] readonly AIService? _AIService;
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    string? _TreePath;
    Tree? _Tree;
    Entity _Entity;

    public required BehaviorTreeContainer Trees { get; init; }

    public uint GameId { get; private set; }

    public byte ShortPlayerID => GameId.GetShortPlayerId();

    /// <summary>Loaded on first use: most ships never need theirs.</summary>
    public Tree? Tree => _TreePath is null ? null : _Tree ??= Begin(Tree.Load(_TreePath));

    public void InitializeView(World world, Entity entity)
    {
        ContainerHolder.Container.Inject(this);
        if (_AIService is null || !world.TryGet(entity, out GameEntityId id) || ChooseTree(id.Id) is not { } path)
            return;

        // A respawned ship has the id of its wreck, whose view may linger.
        _AIService.UnregisterSimpleAgent(id.Id);
        // The agent is registered together with whether the pawn is under control and whether it
        // is local at this moment.
        _AIService.RegisterSimpleAgent(id.Id, world.Has<ControlTag>(entity), world.Has<LocalTag>(entity), this);
        _SignalBus.Subscribe<MenuRemoveShipSignal>(OnRemovedFromPort, this);
        _TreePath = path;
        _Entity = entity;
        GameId = id.Id;
    }

    public void UpdateView(World world, Entity entity) { }

    public void CleanUpView(World world, Entity entity)
    {
        // The path is set only after registration, so a null one means that there is nothing to
        // undo.
        if (_TreePath is null)
            return;
        _SignalBus.UnSubscribeFromAll(this);
        // A newer view may have registered under the same id by now, and its agent must survive
        // the clean-up of this one.
        if (_AIService!.GetSimpleAgent(GameId) == this)
            _AIService.UnregisterSimpleAgent(GameId);
        // Uses the field, as the property would load a tree just to clean it.
        _Tree?.Clean();
        _Tree = null;
        _TreePath = null;
    }

    public void Update() => Tree?.Tick();

    public void Restart()
    {
        // A tree that has not been loaded yet has nothing to reset, so the field is read here and
        // loading is not triggered.
        if (_Tree?.Blackboard.Find(BlackboardConstants.Initialized) is Variable<bool> initialized)
            initialized.Value = false;
    }

    /// <summary>
    /// The order of the cases matters: in the tutorial the third case matches first, so a ship,
    /// which has no Tutorial path, gets no tree there rather than its GameTree. Without an
    /// AIControlService the comparison with true fails and the result is null.
    /// </summary>
    string? ChooseTree(uint gameId) => _GameContextInfoService?.CurrentContext switch
    {
        GameContextType.Menu => Trees.MenuTree,
        GameContextType.StartShip => Trees.StartShip,
        GameContextType.Game when _AIControlService is TutorialAIControlService => Trees.Tutorial,
        GameContextType.Game when _AIControlService?.HasEnableIdleAI(gameId) == true => Trees.GameTree,
        _ => null,
    };

    Tree Begin(Tree tree)
    {
        tree.BuildUp(_Container, GameId);
        // Set before the start, so that the nodes find their entity from the first tick.
        // BotOverlay reads the same variable to learn which unit a tree drives.
        tree.Blackboard.Set(BlackboardConstants.ControlledEntity, new EntityAIData { Entity = _Entity });
        tree.Start();
        return tree;
    }

    void OnRemovedFromPort(MenuRemoveShipSignal removal)
    {
        if (removal.GameId == GameId)
            _AIService!.UnregisterSimpleAgent(GameId);
    }
}
