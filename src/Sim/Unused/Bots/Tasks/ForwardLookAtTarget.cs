namespace Zeph.Bots.Tasks;

/// <summary>Whether the target lies within 18 degrees of the nose.</summary>
[UnusedByGame]
public sealed class ForwardLookAtTarget : TargetCondition
{
    const float MinCosine = 0.95f;

    protected override bool OnCheck() => World.TryGet(Unit, out WorldMatrix airplane) && World.TryGetPosition(Other, out var target)
        && Vector3.Dot(airplane.Forward, (target - airplane.Position).Normalized()) > MinCosine;
}
