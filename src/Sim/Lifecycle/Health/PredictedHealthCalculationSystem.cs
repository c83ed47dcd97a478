using Quill.Protocol;
using Zeph.Net.Pawns;

namespace Zeph.Lifecycle.Health;

/// <summary>
/// Works out what each unit will have left when all that is known to fly at it has hit, which may be negative. Only what flies at the
/// player's ship is known.
/// </summary>
public sealed class PredictedHealthCalculationSystem : EntitySystem
{
    static readonly Query _Units = Query.All<GameEntityId, HealthData>().None<ProjectileTag>();

    [Dependency] readonly PredictedDamageToLocalSystem? _PredictedDamageToLocalSystem;

    protected override void OnUpdate()
    {
        byte player = World.Singleton<LocalPlayerData>().ShortPlayerId;
        int damage = _PredictedDamageToLocalSystem?.GetPredictedDamageAmount() ?? 0;
        foreach (var unit in World.Each(_Units))
        {
            bool isPlayersShip = World.Has<MainPawnTag>(unit) && World.Get<GameEntityId>(unit).Id.GetShortPlayerId() == player;
            ref var health = ref World.Get<HealthData>(unit);
            health.PredictedHealth = health.HealthApproved - (isPlayersShip ? damage : 0);
        }
    }
}
