/*
 * Applies a roll impulse at each update while a living hull's up axis points below the horizon.
 */
using Vantor.Bodies;

namespace Zeph.Physics.Floating;

/// <summary>Turns a living ship that has capsized back the short way.</summary>
public sealed class FixRolloverSystem : EntitySystem
{
    static readonly Query _Living = Query.All<FixRolloverData, BuoyantBody, BuoyancySensorElement, BodyData>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var hull in World.Each(_Living))
        {
            var body = World.Body(hull);
            var righting = World.Get<FixRolloverData>(hull);
            // Runs from 0 on its side to 1 keel up, so the push weakens as she rights.
            float inverted = -body.Transform.Up.Y;
            if (righting.IsRollTest || inverted <= 0)
                continue;

            // Up turns toward whichever side is higher; exactly keel up, 1 still picks a way.
            float direction = body.Transform.Right.Y > 0 ? -1 : 1;
            body.ApplyLocalAngularImpulse(new Vector3(0, 0, direction * righting.ForceMult * inverted * body.Data.Mass));
        }
    }
}
