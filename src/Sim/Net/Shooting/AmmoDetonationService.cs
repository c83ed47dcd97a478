using Quill.Online.Rooms;
using Quill.Protocol.Snapshots;

namespace Zeph.Net.Shooting;

/// <summary>The hull sectors whose ammunition the room has reported as detonated. None is ever taken back.</summary>
public sealed class AmmoDetonationService : ISnapshotDataUpdateReceiver<List<AmmoDetonationSnapshot>>
{
    readonly Dictionary<uint, List<int>> _DetonatedSectorsMap = [];

    public IReadOnlyList<int> GetDetonatedSectors(uint gameId) => _DetonatedSectorsMap.GetValueOrDefault(gameId) ?? (IReadOnlyList<int>)[];

    public void ReceiveSnapshotDataUpdate(List<AmmoDetonationSnapshot> data, int timestamp)
    {
        foreach (var entry in data)
        {
            if (entry is not { GameEntityID: { } id and not 0, DetonatedSector: { } sector })
                continue;

            if (!_DetonatedSectorsMap.TryGetValue(id, out var sectors))
            {
                sectors = [];
                _DetonatedSectorsMap.Add(id, sectors);
            }

            if (!sectors.Contains(sector))
                sectors.Add(sector);
        }
    }
}
