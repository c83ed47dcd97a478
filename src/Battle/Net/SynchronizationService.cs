using Quill.Online.Rooms;
using Quill.Protocol.Messages;
using Quill.Services;
using Quill.Toolbox;

namespace Quill.Net;

/// <summary>Makes whole snapshots of what the room sends, acknowledges them, and hands the newest to the battle's services.</summary>
public sealed class SynchronizationService<TSnapshot> : ILoadableService, IUnloadableService where TSnapshot : class
{
    /// <summary>The least seconds between two snapshots that are applied.</summary>
    const double ApplyRate = 0.03;

    [Dependency] readonly IMessageSender _MessageSender = null!;
    [Dependency] readonly SnapshotDataBroadcaster<TSnapshot> _SnapshotDataBroadcaster = null!;
    [Dependency] readonly ISnapshotDiffProvider<TSnapshot> _SnapshotDiffProvider = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;

    readonly SortedList<int, TSnapshot> _Snapshots = [];
    (TSnapshot Snapshot, int Timestamp)? _BufferedSnapshot;
    double _LastApplyTime = double.NegativeInfinity;

    int? NewestId => _Snapshots.Count > 0 ? _Snapshots.Keys[^1] : null;

    public void Load() => _VantorEventProvider.OnUpdate += ApplyBuffered;

    public void Unload() => _VantorEventProvider.OnUpdate -= ApplyBuffered;

    /// <param name="sourceSnapshotId">The snapshot that this one is the difference from; null for a whole one.</param>
    public void ReceiveSnapshot(TSnapshot snapshot, int snapshotId, int? sourceSnapshotId, int timestamp)
    {
        if (snapshotId < NewestId)
            Log.Warning($"incoming snapshot number {snapshotId} is less than last snapshot number {NewestId}");

        if (sourceSnapshotId is { } sourceId)
        {
            if (!_Snapshots.TryGetValue(sourceId, out var source))
            {
                var failure = new SnapshotReceivedFail { SnapshotId = snapshotId, LastReceivedSnapshotId = NewestId };
                _MessageSender.SendMessage(failure, reliable: true);
                return;
            }
            snapshot = _SnapshotDiffProvider.GetSnapshotFromDiff(source, snapshot);
            ForgetBefore(sourceId);
        }

        // A snapshot that has been overtaken may still serve as a base, but applying it would turn the battle back.
        if (NewestId is null || snapshotId > NewestId)
            _BufferedSnapshot = (snapshot, timestamp);
        if (!_Snapshots.TryAdd(snapshotId, snapshot) && sourceSnapshotId is not null)
            Log.Warning($"snapshots already container snapshot with key {snapshotId}");
        _MessageSender.SendMessage(new SnapshotReceivedSuccess { SnapshotId = snapshotId }, reliable: true);
    }

    /// <summary>
    /// Removes the snapshots before the one that the room has just used as a base. The room uses an older one again only when
    /// acknowledgements overtake each other; this client then reports a failure, and the room sends another snapshot.
    /// </summary>
    void ForgetBefore(int snapshotId)
    {
        while (_Snapshots.Keys[0] < snapshotId)
            _Snapshots.RemoveAt(0);
    }

    void ApplyBuffered()
    {
        double now = Clock.Current.RealTime;
        if (_BufferedSnapshot is not var (snapshot, timestamp) || now - _LastApplyTime < ApplyRate)
            return;
        _BufferedSnapshot = null;
        _LastApplyTime = now;
        _SnapshotDataBroadcaster.Broadcast(snapshot, timestamp);
    }
}
