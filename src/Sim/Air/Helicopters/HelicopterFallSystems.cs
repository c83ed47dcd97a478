using Vantor.Bodies;

namespace Zeph.Air.Helicopters;

/// <summary>Begins the fall of a helicopter that has just died.</summary>
public sealed class HelicopterInitFallSystem : EntitySystem
{
    const float FallDuration = 5;

    static readonly Query _NewWrecks = Query.All<HelicopterTag, DeadTag, BodyData>().None<HelicopterFallData>();

    protected override void OnUpdate()
    {
        foreach (var wreck in World.Each(_NewWrecks))
        {
            // A helicopter that died while it waited to take off has no weight yet, and the fading lift would carry it off into the sky.
            World.Get<BodyData>(wreck).GravityFactor = 1;
            Later.Add(wreck, new HelicopterFallData { Time = FallDuration, FallDuration = FallDuration });
        }
    }
}

/// <summary>A dead helicopter is kicked into a spin, and sinks ever faster as its rotor runs down.</summary>
public sealed class HelicopterFallSystem : EntitySystem
{
    /// <summary>The share of the weight that the rotor still carries when the fall's duration is over.</summary>
    const float LiftForceMaxDown = 0.75f;

    static readonly Vector3 _SpinTorque = new(0, 10, 5);

    protected override void OnUpdate()
    {
        foreach (var wreck in World.Each<HelicopterFallData, DeadTag, BodyData>())
        {
            ref var fall = ref World.Get<HelicopterFallData>(wreck);
            var body = World.Body(wreck);
            if (!fall.Pushed)
                body.ApplyLocalAngularImpulse(_SpinTorque * DeltaTime);
            fall.Pushed = true;

            fall.Time -= DeltaTime;
            float carried = float.Lerp(LiftForceMaxDown, 1, fall.Time / fall.FallDuration);
            body.ApplyImpulse(-World.Bodies.Gravity * (body.Data.Mass * carried * DeltaTime));
        }
    }
}
