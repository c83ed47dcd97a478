using Quill.Net;
using Quill.Protocol.Snapshots;
using Quill.Signals;

namespace Zeph.Net;

/// <summary>Sets the order in which a battle takes in the parts of a snapshot.</summary>
public sealed class TestSnapshotBroadcaster : SnapshotDataBroadcaster<TestGameModeSnapshot>
{
    [Dependency] readonly SignalBus _SignalBus = null!;

    public override void Broadcast(TestGameModeSnapshot snapshot, int timestamp)
    {
        _SignalBus.FireSignal(new SnapshotReceivedSignal(timestamp));
        Deliver(snapshot.PlayerLoadingStatusSnapshot, timestamp);

        // A client that takes over a ship asks what she has left.
        Deliver(snapshot.AmmunitionSnapshots, timestamp);

        // A ship is spawned with its owner and its last place known, and before anything that it launches.
        Deliver(snapshot.BotSnapshots, timestamp);
        Deliver(snapshot.ShipPositionSnapshot, timestamp);
        Deliver(snapshot.SpawnShipStatusSnapshot, timestamp);
        Deliver(snapshot.SpawnLandingSnapshots, timestamp);

        // Services that react to a loss, a kill or the end ask who has dealt how much.
        Deliver(snapshot.DealtDamageSnapshots, timestamp);

        // A player is paid upon their loss, also for what they have sunk in the same moment.
        Deliver(snapshot.DamageableSnapshot, timestamp);
        Deliver(snapshot.PlayerGameStateSnapshots, timestamp);

        // Services that react to the end of the match ask who has won.
        Deliver(snapshot.GameEndSnapshot, timestamp);
        Deliver(snapshot.GameStateSnapshot, timestamp);
        Deliver(snapshot.SpawnPawnSnapshots, timestamp);
        Deliver(snapshot.SquadronSnapshots, timestamp);
        Deliver(snapshot.LandingZoneSnapshots, timestamp);
        Deliver(snapshot.StatusEffectSnapshots, timestamp);
        Deliver(snapshot.AmmoDetonationSnapshots, timestamp);
        Deliver(snapshot.BuffSnapshots, timestamp);
    }
}
