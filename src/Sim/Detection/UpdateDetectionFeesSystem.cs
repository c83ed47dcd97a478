namespace Zeph.Detection;

/// <summary>Keeps the two things that make an entity conspicuous: being held in sight, and its shots, which are slowly forgotten.</summary>
public sealed class UpdateDetectionFeesSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<ScoutedFeeData, Detected>())
            World.Get<ScoutedFeeData>(entity).Value = World.Buffer<Detected>(entity).IsEmpty ? 0 : 1;

        foreach (var entity in World.Each<DetectionData, DetectionFeeData>())
        {
            ref float fee = ref World.Get<DetectionFeeData>(entity).Value;
            if (fee != 0)
                fee = Maths.AtLeast(fee - DeltaTime * World.Get<DetectionData>(entity).DetectionCoolingPerSecond, 0);
        }
    }
}
