using MessagePack;

namespace Quill.Protocol.Snapshots;

/// <summary>The whole state of a battle. Services are matched to fields by type, so no two fields may have the same type.</summary>
[MessagePackObject, DiffData]
public sealed class TestGameModeSnapshot : ISnapshot
{
    [Key(0)] public HelloWorldSnapshot? HelloWorldSnapshot;
    [Key(1)] public List<PlayerLoadingStatusSnapshot>? PlayerLoadingStatusSnapshot;
    [Key(2)] public List<BotSnapshot>? BotSnapshots;
    [Key(3)] public List<ShipPositionSnapshot>? ShipPositionSnapshot;
    [Key(4)] public List<SpawnShipStatusSnapshot>? SpawnShipStatusSnapshot;
    [Key(5)] public List<SpawnLandingSnapshot>? SpawnLandingSnapshots;
    [Key(6)] public List<PlayerGameStateSnapshot>? PlayerGameStateSnapshots;
    [Key(7)] public List<DamageableSnapshot>? DamageableSnapshot;
    [Key(8)] public GameEndSnapshot? GameEndSnapshot;
    [Key(9)] public GameStateSnapshot? GameStateSnapshot;
    [Key(10)] public List<SpawnPawnSnapshot>? SpawnPawnSnapshots;
    [Key(11)] public List<SquadronSnapshot>? SquadronSnapshots;
    [Key(12)] public List<AmmunitionSnapshot>? AmmunitionSnapshots;
    [Key(13)] public List<LandingPointSnapshot>? LandingZoneSnapshots;
    [Key(14)] public List<StatusEffectSnapshot>? StatusEffectSnapshots;
    [Key(15)] public List<AmmoDetonationSnapshot>? AmmoDetonationSnapshots;
    [Key(16)] public List<StatModificationSnapshot>? BuffSnapshots;
    [Key(17)] public List<DealtDamageSnapshot>? DealtDamageSnapshots;
}
