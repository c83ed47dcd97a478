using Vantor.Bodies;

namespace Zeph.Physics.Floating;

/// <summary>Lifts displacement hulls at each of their sensors, which makes them float, pitch and roll.</summary>
public sealed class BuoyancySubmersionSystem : EntitySystem
{
    static readonly Query _Hulls = Query.All<DefaultBuoyancy, BuoyantBody, BuoyancySensorElement, BodyData>();

    protected override void OnUpdate()
    {
        foreach (var hull in World.Each(_Hulls))
            BuoyancySubmersionTool.Lift(World, hull);
    }
}
