using Vantor.Bodies;

namespace Zeph.Physics.Floating;

/// <summary>Heels a hull that the water pushes sideways, as in a turn; the heel fades as the hull lies over.</summary>
public sealed class RollSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var hull in World.Each<BuoyantBody, BuoyancySensorElement, BodyData>())
        {
            var body = World.Body(hull);
            ref readonly var buoyant = ref World.Get<BuoyantBody>(hull);
            float heel = Vector3.Dot(buoyant.DragSum, body.Transform.Right) * buoyant.CurrentRollCoeff * Maths.Clamp01(body.Transform.Up.Y);
            body.ApplyLocalAngularImpulse(new Vector3(0, 0, body.Data.Inertia.Z * DeltaTime * heel));
        }
    }
}
