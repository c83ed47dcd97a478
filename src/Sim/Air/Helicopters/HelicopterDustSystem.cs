using Vantor.Bodies;

namespace Zeph.Air.Helicopters;

/// <summary>The dust of a place flies while a helicopter is near it.</summary>
public sealed class HelicopterDustSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        var helicopters = CollisionFilter.Against(PhysicsCategoryConfig.Helicopter);
        bool anyFlies = World.Any<HelicopterTag>();
        foreach (var place in World.Each<DustData, WorldMatrix>())
        {
            float radius = World.Get<DustData>(place).DetectionRadius;
            bool isStirred = anyFlies && World.Bodies.Sphere(World.PositionOf(place), radius, helicopters);
            if (isStirred != World.IsEnabled<DustActiveTag>(place))
                Later.Enable<DustActiveTag>(place, isStirred);
        }
    }
}
