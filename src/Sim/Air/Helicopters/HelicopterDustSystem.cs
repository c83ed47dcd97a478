using Vantor.Bodies;

namespace Zeph.Air.Helicopters;

/// <summary>The dust of a place flies while a helicopter is near it.</summary>
public sealed class HelicopterDustSystem : EntitySystem
{
    /// <summary>Metres.</summary>
    const float MaxHullLength = 5;

    protected override void OnUpdate()
    {
        var helicopters = CollisionFilter.Against(PhysicsCategoryConfig.Helicopter);
        foreach (var place in World.Each<DustData, WorldMatrix>())
        {
            float radius = World.Get<DustData>(place).DetectionRadius;
            var position = World.PositionOf(place);
            bool isStirred = IsAnyWithin(position, radius + MaxHullLength) && World.Bodies.OverlapSphere(position, radius, helicopters);
            if (isStirred != World.IsEnabled<DustActiveTag>(place))
                Later.Enable<DustActiveTag>(place, isStirred);
        }
    }

    /// <summary>A cheap check before asking the bodies, which on a beach are mostly triangles of the ground.</summary>
    bool IsAnyWithin(Vector3 place, float distance)
    {
        foreach (var helicopter in World.Each<HelicopterTag, TransformData>())
        {
            if (Vector3.Distance(World.Get<TransformData>(helicopter).Position, place) < distance)
                return true;
        }

        return false;
    }
}
