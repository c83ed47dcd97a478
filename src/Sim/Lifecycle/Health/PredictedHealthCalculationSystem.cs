using Quill.Protocol;
using VantorDI;
using Zeph.Net.Pawns;

namespace Zeph.Lifecycle.Health;

/// <summary>Works out what the player's ship will have left when all that flies at it has hit; that may be less than nothing.</summary>
public sealed class PredictedHealthCalculationSystem : EntitySystem
{
    [Dependency] readonly PredictedDamageToLocalSystem? _PredictedDamage;

    protected override void OnUpdate()
    {
        byte player = World.Singleton<LocalPlayerData>().ShortPlayerId;
        foreach (var ship in World.Each<GameEntityId, MainPawnTag, HealthData>())
        {
            if (World.Get<GameEntityId>(ship).Id.GetShortPlayerId() != player)
                continue;

            ref var health = ref World.Get<HealthData>(ship);
            health.PredictedHealth = health.HealthApproved - (_PredictedDamage?.GetPredictedDamageAmount() ?? 0);
        }
    }
}
