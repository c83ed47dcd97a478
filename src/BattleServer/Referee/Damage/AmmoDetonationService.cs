namespace Quill.Referee.Damage;

/// <summary>Lists every ammunition detonation in the whole battle.</summary>
public sealed class AmmoDetonationService : IService, ISnapshotDataProvider<List<AmmoDetonationSnapshot>>
{
    public const int ReservedSnapshotsCount = 50;

    /// <summary>Far more than happen in a battle. A client that reports thousands of them must not inflate the snapshots.</summary>
    const int MaxDetonations = 1000;

    readonly List<AmmoDetonationSnapshot> _Detonations = [];
    readonly PaddedRows<AmmoDetonationSnapshot> _Rows = new(ReservedSnapshotsCount, new() { GameEntityID = 0, DetonatedSector = 0 });

    /// <summary>Rows never change once they are written, so snapshots can share them.</summary>
    public List<AmmoDetonationSnapshot> SnapshotData => _Rows.Pad(_Detonations);

    public void SetAmmoDetonated(uint victimId, int detonatedSector, int detonatedTimestamp)
    {
        if (_Detonations.Count < MaxDetonations)
            _Detonations.Add(new() { GameEntityID = victimId, DetonatedSector = detonatedSector, DetonatedTimestamp = detonatedTimestamp });
    }
}
