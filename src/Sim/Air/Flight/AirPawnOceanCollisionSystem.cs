namespace Zeph.Air.Flight;

/// <summary>The sea is not a body, so an aircraft that has reached the waves is reported here as if it had touched one.</summary>
public sealed class AirPawnOceanCollisionSystem : EntitySystem
{
    static readonly Query _Aircraft = Query.All<CollisionTag, TransformViewData, OceanSampler>();
    static readonly Query _Airplanes = _Aircraft.And<AirplaneTag>().None<KamikazeLocalHitTag>();
    static readonly Query _Helicopters = _Aircraft.And<HelicopterTag>();

    protected override void OnUpdate()
    {
        Report(_Airplanes, PhysicsCategoryConfig.Airplane);
        Report(_Helicopters, PhysicsCategoryConfig.Helicopter);
    }

    void Report(Query kind, uint category)
    {
        foreach (var pawn in World.Each(kind))
        {
            if (World.Get<TransformViewData>(pawn).Position.Y > World.Get<OceanSampler>(pawn).Result.Position.Y || IsReported(pawn))
                continue;

            Later.Create(new CollisionEventData
            {
                EntityA = pawn,
                PhysicsCategoryEntityA = category,
                PhysicsCategoryEntityB = PhysicsCategoryConfig.Ocean,
            });
        }
    }

    /// <summary>Several frames may pass before a fixed step reads the event.</summary>
    bool IsReported(Entity pawn)
    {
        foreach (var open in World.Each<CollisionEventData>())
        {
            var crash = World.Get<CollisionEventData>(open);
            if (crash.EntityA == pawn && crash.PhysicsCategoryEntityB == PhysicsCategoryConfig.Ocean)
                return true;
        }

        return false;
    }
}
