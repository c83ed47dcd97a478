using Quill.Online.Rooms;
using Quill.Protocol;
using Quill.Protocol.Snapshots;
using Zeph.Online.Rooms;

namespace Zeph.Net.Pawns;

/// <summary>Where the room last knew each pawn to be; a client that joins late spawns them there.</summary>
public sealed class PositionService : ISnapshotDataUpdateReceiver<List<ShipPositionSnapshot>>
{
    [Dependency] readonly SphereDistributionConfig _SphereDistributionConfig = null!;

    readonly Dictionary<uint, PositionContainer> _ServerPositions = [];

    public PositionContainer? GetPosition(uint gameId) => _ServerPositions.GetValueOrDefault(gameId);

    /// <summary>Where the room last knew a pawn to be, unpacked and on an even keel.</summary>
    public TransformData? GetPose(uint gameId) => GetPosition(gameId) is { } known
        ? new TransformData(known.Position, Rotations.Look(known.Rotation.DecodeNormalizedVector(_SphereDistributionConfig).WithY(0)))
        : null;

    public void ReceiveSnapshotDataUpdate(List<ShipPositionSnapshot> data, int timestamp)
    {
        foreach (var entry in data)
        {
            if (entry is { GameId: { } id, Position: { } position })
                _ServerPositions[id] = new() { Position = position, Rotation = entry.Rotation ?? 0, Speed = entry.Speed ?? 0 };
        }
    }
}
