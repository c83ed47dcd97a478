using Vantor.Bodies;

namespace Zeph.Lifecycle.Launching;

/// <summary>Starts a landing craft that is set down from the air on the last stretch of its track.</summary>
public sealed class DirectLandingInitializeSystem : EntitySystem
{
    static readonly Query _NewVehicles = Query.All<LandingVehicleTag, NeedInitialize, DirectSpawnTag, BodyData>();

    protected override void OnUpdate()
    {
        foreach (var vehicle in World.Each(_NewVehicles))
        {
            World.Get<BodyData>(vehicle).GravityFactor = 0;
            World.Disable<LandingProcessData>(vehicle);
            World.Enable<CollisionEnableDelayData>(vehicle);

            ref var progress = ref World.Get<LandingPointTrackData>(vehicle);
            if (!World.TryGetBuffer<LandingPointTrackStep>(progress.Track, out var steps))
                continue;

            progress.CurrentStep = Math.Max(steps.Count - 2, 0);
            World.Enable<LandingPointTrackData>(vehicle);
        }
    }
}
