using Vantor.Behaviour;

namespace Zeph.Bots.Tasks;

/// <summary>Orders a change of depth. Like a player's button it fails while the last one is too recent or the air too short.</summary>
public abstract class ChangeDepth(bool dive) : InstantAction
{
    protected override bool Do()
    {
        if (!World.TryGet(Unit, out ShipDiveData diving) || World.IsEnabled<LockDiveTag>(Unit))
            return false;
        if (diving.Dive != dive && !diving.Timer.Completed)
            return false;
        World.Get<ShipDiveData>(Unit).Dive = dive;
        return true;
    }
}

public sealed class Dive() : ChangeDepth(dive: true);

public sealed class Surface() : ChangeDepth(dive: false);

/// <summary>Whether a dive has been ordered; the hull may still be above the water.</summary>
public sealed class Dived : UnitCondition
{
    protected override bool OnCheck() => World.TryGet(Unit, out ShipDiveData diving) && diving.Dive;
}

/// <summary>Whether the unit can dive at all.</summary>
public sealed class IsSubmarine : UnitCondition
{
    protected override bool OnCheck() => World.Has<ShipDiveData>(Unit);
}

/// <summary>Whether a submarine has at least a share of its air.</summary>
public sealed class HasAir : UnitCondition
{
    public Variable<float> Share { get; init; } = new(0);

    protected override bool OnCheck() => World.TryGet(Unit, out OxygenData air) && air.CurrentOxygen >= air.OxygenMax * Share.Value;
}

/// <summary>Whether the unit lies against land, above the water or below.</summary>
public sealed class TouchesLand : UnitCondition
{
    protected override bool OnCheck()
    {
        foreach (var contact in World.Bodies.Contacts)
        {
            if (contact.IsBetween(Unit, PhysicsCategoryConfig.Ground))
                return true;
        }

        return false;
    }
}
