using Vantor.Bodies;

namespace Zeph.Physics.Floating;

/// <summary>Floats wing ships: the faster they go, the more they rest on a raised plane instead of the waves.</summary>
public sealed class GlideBuoyancySubmersionSystem : EntitySystem
{
    static readonly Query _Hulls = Query.All<GlideBuoyancyData, BodyVelocity, BuoyantBody, BuoyancySensorElement, BodyData>();

    protected override void OnUpdate()
    {
        foreach (var hull in World.Each(_Hulls))
        {
            var glide = World.Get<GlideBuoyancyData>(hull);
            float speed = World.Get<BodyVelocity>(hull).Linear.XZ().Length();
            float share = Maths.Clamp01((speed - glide.MinSpeed) / (glide.MaxSpeed - glide.MinSpeed));
            BuoyancySubmersionTool.Lift(World, hull, share, glide.SamplerHeight);
        }
    }
}
