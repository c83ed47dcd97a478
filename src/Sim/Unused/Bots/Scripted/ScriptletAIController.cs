using Quill.BehaviourTrees;
using Quill.EcsView;

namespace Zeph.Bots.Scripted;

/// <summary>Drives the pawn of its view by a tree that is put together in code: for a target that must do exactly one thing.</summary>
[UnusedByGame(Instead = "ThicketPlayerAIController")]
public sealed class ScriptletAIController : Component, IEntityView, IAIController
{
    [Dependency] readonly Container _Container = null!;
    [Dependency] readonly AIService _AIService = null!;

    uint _GameId;

    /// <summary>Adds the tasks to an empty tree; it is called again for each pawn that the view serves.</summary>
    public required Action<BehaviourTree> Script { get; init; }

    public BehaviourTree? BehaviourTree { get; private set; }

    public byte ShortPlayerID => 0;

    Vantor.Behaviour.Tree? IAIController.Tree => null;

    public void InitializeView(World world, Entity entity)
    {
        ContainerHolder.Container.Inject(this);
        BehaviourTree = new BehaviourTree { Blackboard = new Blackboard() };
        BehaviourTree.Blackboard.Set(BlackboardConstants.ControlledEntity, new EntityAIData { Entity = entity });
        Script(BehaviourTree);
        foreach (var task in BehaviourTree.Tasks)
            _Container.Inject(task);

        _GameId = world.Get<GameEntityId>(entity).Id;
        _AIService.RegisterSimpleAgent(_GameId, world.Has<ControlTag>(entity), world.Has<LocalTag>(entity), this);
    }

    public void UpdateView(World world, Entity entity) { }

    public void CleanUpView(World world, Entity entity)
    {
        _AIService.UnregisterSimpleAgent(_GameId);
        BehaviourTree = null;
    }

    public void Update() => BehaviourTree?.Run();

    public void Restart() { }
}

/// <summary>For trees that are put together where a container is at hand.</summary>
[UnusedByGame]
public static class AIExtensions
{
    public static T AddAndBuildUpChild<T>(this Task parent, Container container, T child) where T : Task
    {
        container.Inject(child);
        return parent.AddChild(child);
    }

    public static T AddAndBuildUpChild<T>(this Task parent, Container container) where T : Task, new() =>
        parent.AddAndBuildUpChild(container, new T());
}
