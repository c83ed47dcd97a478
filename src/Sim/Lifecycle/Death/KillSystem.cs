namespace Zeph.Lifecycle.Death;

/// <summary>Marks pawns as killed when the room has left them without health. Damage that is only predicted kills nobody.</summary>
public sealed class KillSystem : EntitySystem
{
    static readonly Query _Mortal = Query.All<HealthData>().None<KilledTag, SuccessRemoteKamikazeTag, DeadTag>();

    protected override void OnUpdate()
    {
        foreach (var entity in World.Each(_Mortal))
            if (World.Get<HealthData>(entity) is { HealthApproved: <= 0, MaxHealth: > 0 })
                Later.Add<KilledTag>(entity);
    }
}
