using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Notes that the tree has set itself up.</summary>
public sealed class Initialize : ActionTask
{
    public required Variable<bool> Initialized { get; init; }

    protected override void OnStart()
    {
        Initialized.Value = true;
        End(true);
    }
}

/// <summary>Reads how well and how eagerly the bots of the unit's team are to fight.</summary>
public sealed class SetAggression : InstantAction
{
    [Dependency] readonly AIOverMindService _AiOverMindService = null!;

    public required Variable<float> AggresionField { get; init; }

    protected override bool Do()
    {
        if (!World.TryGet(Unit, out TeamData team))
            return false;
        AggresionField.Value = _AiOverMindService.GetAggression(team.TeamID);
        return true;
    }
}

/// <summary>Copies the entity that one variable holds now into another.</summary>
public sealed class CopyEntity : ActionTask
{
    public required Variable<EntityAIData> InputEntity { get; init; }
    public required Variable<EntityAIData> OutputEntity { get; init; }

    protected override void OnStart()
    {
        OutputEntity.Publish(InputEntity.Value.Entity);
        End(true);
    }
}
