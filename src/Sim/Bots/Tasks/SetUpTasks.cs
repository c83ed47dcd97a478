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

/// <summary>Arithmetic on whole numbers; a division by zero gives zero.</summary>
[UnusedByGame]
public sealed class ComputeBlackboardFields : ActionTask
{
    static readonly string[] _Operators = [" = ", " + ", " - ", " * ", " / "];

    public enum OperationMethod { Set, Add, Subtract, Multiply, Divide }

    public required Variable<int> Result { get; init; }
    public Variable<int> ValueA { get; init; } = new(0);
    public Variable<int> ValueB { get; init; } = new(0);
    public OperationMethod Operation { get; init; }

    public override string Info => $"{Result} = {ValueA}{_Operators.ElementAtOrDefault((int)Operation)}{ValueB}";

    protected override void OnStart()
    {
        int a = ValueA.Value;
        int b = ValueB.Value;
        Result.Value = Operation switch
        {
            OperationMethod.Set => b,
            OperationMethod.Add => a + b,
            OperationMethod.Subtract => a - b,
            OperationMethod.Multiply => a * b,
            OperationMethod.Divide => b == 0 ? 0 : a / b,
            _ => a,
        };
        End(true);
    }
}
