namespace Zeph.Bots.Tasks;

/// <summary>Whether no land lies between the unit's eye, as the last look has placed it, and the target or just behind it.</summary>
[UnusedByGame]
public sealed class HaveDirectVision : TargetCondition
{
    const float MetresBehind = 10;

    protected override bool OnCheck() =>
        World.TryGet(Unit, out SightData sight) && World.TryGetPosition(Other, out var target)
        && !World.Bodies.CastRay(sight.Position, target + (target - sight.Position).Normalized() * MetresBehind, UnitReadings.Land, out _);
}
