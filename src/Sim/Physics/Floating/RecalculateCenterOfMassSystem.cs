using Vantor.Bodies;

namespace Zeph.Physics.Floating;

/// <summary>Puts a new hull's centre of mass in the middle of its sensors, so that it floats level, and as high as its marker.</summary>
public sealed class RecalculateCenterOfMassSystem : EntitySystem
{
    static readonly Query _New = Query.All<RecalculateCenterOfMassTag, BuoyantBody, BuoyancySensorElement, BodyData>();

    protected override void OnUpdate()
    {
        foreach (var hull in World.Each(_New))
        {
            World.Remove<RecalculateCenterOfMassTag>(hull);
            var sensors = World.Buffer<BuoyancySensorElement>(hull);
            if (sensors.IsEmpty)
                continue;

            var sum = Vector3.Zero;
            foreach (var sensor in sensors)
                sum += World.Get<TransformData>(sensor.Entity).Position;
            float raised = World.Get<TransformData>(World.Get<BuoyantBody>(hull).CenterOfMass).Position.Y;
            World.Get<BodyData>(hull).CenterOfMass = sum / sensors.Count + Vectors.Up * raised;
        }
    }
}
