namespace Vantor.Behaviour;

public sealed class IsSet : ConditionTask
{
    public required Variable<bool> Flag { get; init; }

    protected override bool OnCheck() => Flag.Value;
}

public sealed class IsBelow : ConditionTask
{
    public required Variable<float> Number { get; init; }
    public Variable<float> Limit { get; init; } = new(0);

    protected override bool OnCheck() => Number.Value < Limit.Value;
}

/// <summary>Succeeds with a given probability.</summary>
public sealed class Chance : ConditionTask
{
    public Variable<float> Probability { get; init; } = new(0.5f);

    protected override bool OnCheck() => Tree.Random.Chance(Probability.Value);
}

/// <summary>Sets a flag, or clears it.</summary>
public sealed class SetFlag : ActionTask
{
    public required Variable<bool> Flag { get; init; }
    public Variable<bool> To { get; init; } = new(true);

    protected override void OnStart()
    {
        Flag.Value = To.Value;
        End(true);
    }
}

/// <summary>Sets a variable to a random number between two others.</summary>
public sealed class DrawNumber : ActionTask
{
    public required Variable<float> Output { get; init; }
    public Variable<float> Min { get; init; } = new(0);
    public Variable<float> Max { get; init; } = new(1);

    protected override void OnStart()
    {
        Output.Value = Tree.Random.Range(Min.Value, Max.Value);
        End(true);
    }
}

/// <summary>Turns one number into another along a curve.</summary>
public sealed class MapNumber : ActionTask
{
    public required Variable<float> Input { get; init; }
    public required Variable<float> Output { get; init; }
    public required Curve Curve { get; init; }

    protected override void OnStart()
    {
        Output.Value = Curve.Evaluate(Input.Value);
        End(true);
    }
}
