using Vantor.Bodies;

namespace Zeph.Physics.Floating;

/// <summary>Gives a new hull the volume at which its mass floats at its draft.</summary>
public sealed class BuoyantBodyRecalculateVolumeSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var hull in World.Each<RecalculateVolumeTag, BuoyantBody, BodyData>())
        {
            ref var buoyant = ref World.Get<BuoyantBody>(hull);
            if (buoyant.ShipDraft > 0)
                buoyant.Volume = BuoyancySubmersionTool.CalculateVolume(World.Get<BodyData>(hull).Mass, buoyant.ShipDraft);
            World.Remove<RecalculateVolumeTag>(hull);
        }
    }
}
