using Vantor.Bodies;

namespace Zeph.Physics.Floating;

/// <summary>Brakes each wet sensor against the water, differently along each axis of its hull.</summary>
public sealed class BuoyancyDragSystem : EntitySystem
{
    /// <summary>What a drag buff that has ended loses per second, for each sensor.</summary>
    const float BustDragDampingSpeed = 0.2f;

    static readonly Query _Hulls = Query.All<BuoyantBody, BuoyancySensorElement, BodyData>();

    protected override void OnUpdate()
    {
        foreach (var hull in World.Each(_Hulls))
            Brake(World.Body(hull), ref World.Get<BuoyantBody>(hull), World.Buffer<BuoyancySensorElement>(hull).Span);
    }

    /// <summary>Works in the hull's own axes. Each sensor meets the speed that those before it left, so no drag overshoots.</summary>
    void Brake(Body body, ref BuoyantBody buoyant, ReadOnlySpan<BuoyancySensorElement> sensors)
    {
        var toWorld = Matrix4x4.CreateFromQuaternion(body.Transform.Rotation);
        var toHull = Matrix4x4.Transpose(toWorld);
        var center = body.Data.CenterOfMass;
        float inverseMass = body.Data.InverseMass;
        var inverseInertia = body.Data.InverseInertia;
        var linear = Vector3.TransformNormal(body.Velocity.Linear, toHull);
        var angular = body.Velocity.Angular;
        var resistance = -buoyant.DragValue * (buoyant.Volume * BuoyancySettings.WaterDamping * DeltaTime / sensors.Length);
        var total = Vector3.Zero;
        foreach (var element in sensors)
        {
            ref var sensor = ref World.Get<BuoyancySensor>(element.Entity);
            var arm = sensor.LocalPosition - center;
            var flow = Vector3.TransformNormal(World.Get<OceanSampler>(element.Entity).Result.Velocity, toHull);
            var grip = resistance * (BuoyancySettings.DragMultOf(sensor) * DragBuffsImpact(ref buoyant, sensor.SubmersionRate));
            var impulse = (linear - flow * buoyant.OceanSpeedDragCoeff + Vector3.Cross(angular, arm)) * grip;
            linear += impulse * inverseMass;
            angular += Vector3.Cross(arm, impulse) * inverseInertia;
            sensor.DragImpulse = Vector3.TransformNormal(impulse, toWorld);
            total += sensor.DragImpulse;
        }

        buoyant.DragSum = total;
        body.ApplyImpulse(total);
        body.Velocity.Angular = angular;
    }

    /// <summary>A drag buff takes the place of a sensor's wetness, and fades out when it has ended.</summary>
    float DragBuffsImpact(ref BuoyantBody buoyant, float resistanceFactor)
    {
        if (buoyant.BustDrag > 0)
            buoyant.CurrentBustDrag = buoyant.BustDrag;
        else if (buoyant.CurrentBustDrag > 0)
            buoyant.CurrentBustDrag = Maths.AtLeast(buoyant.CurrentBustDrag - BustDragDampingSpeed * DeltaTime, 0);
        return buoyant.CurrentBustDrag > 0 ? buoyant.CurrentBustDrag : resistanceFactor;
    }
}
