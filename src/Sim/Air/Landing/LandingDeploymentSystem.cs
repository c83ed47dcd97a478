/*
 * Counts down the deployment time of each vehicle that LandingVehicleTrackMoveSystem has marked
 * with LandingBegin, then replaces that mark with LandingReady.
 */
namespace Zeph.Air.Landing;

/// <summary>A vehicle that has arrived needs some seconds until it can fight.</summary>
public sealed class LandingDeploymentSystem : EntitySystem
{
    static readonly Query _Deploying = Query.All<LandingDeploymentData, LandingBegin>().None<DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var vehicle in World.Each(_Deploying))
        {
            ref float secondsLeft = ref World.Get<LandingDeploymentData>(vehicle).TimeToDeploy;
            // Subtracts through the reference, so the component keeps the remainder; 0.05 s left
            // and a step of 0.1 s ends the wait.
            secondsLeft -= DeltaTime;
            if (secondsLeft > 0)
                continue;

            Later.Disable<LandingDeploymentData>(vehicle);
            Later.Remove<LandingBegin>(vehicle);
            Later.Add<LandingReady>(vehicle);
        }
    }
}
