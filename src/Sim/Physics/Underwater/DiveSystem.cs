/*
 * Sets the mass of a submarine from its Dive order, then derives from its height the focus layer
 * and IsUnderWater, which DiveAudioSystem reads. The first pass also takes dead submarines, the
 * second only living ones, so a wreck keeps its last status.
 */
using Vantor.Bodies;

namespace Zeph.Physics.Underwater;

/// <summary>Floods and blows a submarine's tanks by changing its mass, and says whether it is under water.</summary>
public sealed class DiveSystem : EntitySystem
{
    const float MassTolerance = 0.1f;

    static readonly Query _Living = Query.All<ShipDiveData, FocusData, WorldMatrix>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var submarine in World.Each<ShipDiveData, BodyData>())
            AdjustMass(submarine);
        foreach (var submarine in World.Each(_Living))
            ChangeTargetStatus(submarine);
    }

    void AdjustMass(Entity submarine)
    {
        ref var diving = ref World.Get<ShipDiveData>(submarine);
        ref var body = ref World.Get<BodyData>(submarine);
        float mass = diving.OriginMass * (diving.Dive ? diving.DiveMassCoeff : 1);
        // Holds on the updates after a change, so the timer starts once per order: with an
        // OriginMass of 1000 and a DiveMassCoeff of 1.2, the order sets 1200 and the next update
        // finds no difference.
        if (mass <= 0 || MathF.Abs(body.Mass - mass) <= MassTolerance)
            return;

        body.Mass = mass;
        diving.Timer.StartTimer();
        Later.Add<RecalculateEnginePowerTag>(submarine);
    }

    void ChangeTargetStatus(Entity submarine)
    {
        float height = World.PositionOf(submarine).Y;
        ref var layer = ref World.Get<FocusData>(submarine).FocusLayer;
        // Both bits are cleared first, so that just one of the two is set afterwards; the layer's
        // other bits stay.
        layer &= ~(FocusLayerType.Underwater | FocusLayerType.Abovewater);
        layer |= height > ShipDiveData.UnderWaterLevel ? FocusLayerType.Abovewater : FocusLayerType.Underwater;
        World.Get<ShipDiveData>(submarine).IsUnderWater = height < ShipDiveData.UnderWaterLevel;
    }
}
