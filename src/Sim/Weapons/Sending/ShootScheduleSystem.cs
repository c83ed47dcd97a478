namespace Zeph.Weapons.Sending;

/// <summary>Releases each shot, own or received, when the clock has reached its time.</summary>
public sealed class ShootScheduleSystem : EntitySystem
{
    /// <summary>No honest clock is this far ahead of the room's.</summary>
    const int MaxWaitMilliseconds = 10_000;

    static readonly Query _Waiting = Query.All<ShootIntentionData>().None<ShootHappendTag, RemoveTag>();

    protected override void OnUpdate()
    {
        int now = World.Singleton<ServerTime>().ServerTimestamp;
        foreach (var entity in World.Each(_Waiting))
        {
            ref readonly var shot = ref World.Get<ShootIntentionData>(entity);
            int wait = Maths.TicksBetween(now, shot.ShootTimestamp);
            if (wait <= 0)
            {
                World.Add<ShootHappendTag>(entity);
            }
            else if (wait > MaxWaitMilliseconds)
            {
                Log.Warning($"Projectile {shot.ProjectileId:X8} is dropped: it claims to be fired {wait} ms from now.");
                World.Add<RemoveTag>(entity);
            }
        }
    }
}
