using Vantor.Bodies;

namespace Zeph.Lifecycle.Death;

/// <summary>The airplanes on the runways of a carrier that has just died go down with it.</summary>
public sealed class CarrierDeathInitializeSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var runway in World.Each<TakeOffQueueElement, ParentData>())
        {
            if (!World.Has<NeedDeathInitialize>(World.Get<ParentData>(runway).Entity))
                continue;

            foreach (var waiting in World.Buffer<TakeOffQueueElement>(runway))
            {
                var airplane = waiting.Entity;
                if (!World.TryGet(airplane, out TakeOffData takeOff))
                    continue;

                World.Get<BodyData>(airplane).GravityFactor = 1;
                World.Get<BodyVelocity>(airplane).Linear = takeOff.Speed * World.Get<TransformData>(airplane).Forward;
                Later.Create(new RammingEvent { EntityA = airplane });
            }
        }
    }
}
