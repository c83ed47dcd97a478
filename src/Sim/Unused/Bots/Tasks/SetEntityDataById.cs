/*
 * Searches for the game id on each update and, once an entity turns up, publishes it and ends the
 * task with success; until then the task keeps running.
 */
using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Waits for the entity with a game id.</summary>
[UnusedByGame]
public sealed class SetEntityDataById : ActionTask
{
    [Dependency] readonly World _World = null!;

    public Variable<uint> LookingId { get; init; } = new(0);
    public required Variable<EntityAIData> OutputEntity { get; init; }

    protected override void OnUpdate()
    {
        if (_World.Find<GameEntityId>(LookingId.Value) is not { IsNull: false } entity)
            return;
        OutputEntity.Publish(entity);
        End(true);
    }
}
