namespace Zeph.Bots.Tasks;

/// <summary>Pulls the trigger, which stays pulled until <see cref="FinishShoot"/>.</summary>
[UnusedByGame]
public sealed class StartShoot : InstantAction
{
    protected override bool Do() => World.PullTrigger(Unit, fire: true);
}
