using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Names the leader of a squadron. All variables that share the output's object then refer to that leader.</summary>
[UnusedByGame]
public sealed class GetSquadronLeader : ActionTask
{
    [Dependency] readonly World _World = null!;

    public required Variable<EntityAIData> SquadronEntity { get; init; }
    public required Variable<EntityAIData> OutputEntity { get; init; }

    protected override void OnStart()
    {
        if (_World.TryGetBuffer<SquadronParticipantElement>(SquadronEntity.Value.Entity, out var members))
        {
            foreach (var member in members)
            {
                if (!_World.Has<SquadronLeaderTag>(member.Entity))
                    continue;
                OutputEntity.Value.Entity = member.Entity;
                End(true);
                return;
            }
        }

        End(false);
    }
}
