namespace Quill.Referee.Damage;

/// <summary>Lists every detonation of a ship's ammunition, for the whole battle.</summary>
public sealed class AmmoDetonationService : IService, ISnapshotDataProvider<List<AmmoDetonationSnapshot>>
{
    public const int ReservedSnapshotsCount = 50;

    // Far more than a battle sees; a client that reports them by the thousand must not swell the snapshots.
    const int MaxDetonations = 1000;

    readonly List<AmmoDetonationSnapshot> _Detonations = [];
    readonly PaddedRows<AmmoDetonationSnapshot> _Rows = new(ReservedSnapshotsCount, new() { GameEntityID = 0, DetonatedSector = 0 });

    // Rows never change once they are written, so snapshots can share them.
    public List<AmmoDetonationSnapshot> SnapshotData => _Rows.Pad(_Detonations);

    public void SetAmmoDetonated(uint victimId, int detonatedSector, int detonatedTimestamp)
    {
        if (_Detonations.Count < MaxDetonations)
            _Detonations.Add(new() { GameEntityID = victimId, DetonatedSector = detonatedSector, DetonatedTimestamp = detonatedTimestamp });
    }
}
