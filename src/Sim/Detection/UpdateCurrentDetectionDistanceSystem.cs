namespace Zeph.Detection;

/// <summary>Moves the distance from which an entity is seen from its base toward its maximum, by the greater of its two fees.</summary>
public sealed class UpdateCurrentDetectionDistanceSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        foreach (var entity in World.Each<DetectionFeeData, ScoutedFeeData, DetectionData>())
        {
            float fee = float.MaxNumber(World.Get<DetectionFeeData>(entity).Value, World.Get<ScoutedFeeData>(entity).Value);
            ref var detection = ref World.Get<DetectionData>(entity);
            detection.CurrentDetectionDistance =
                float.Lerp(detection.BuffedBaseDetectionDistance, detection.BuffedMaxDetectionDistance, fee);
        }
    }
}
