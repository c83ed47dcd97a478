using Quill.Protocol;
using Zeph.Bots.Tasks;
using Zeph.Lifecycle;

namespace Zeph.Hangar.Bay;

/// <summary>One place of the hangar and the ship in it. The spawn systems treat each place as a separate player.</summary>
sealed class Placement(byte playerId, SpawnPointData place, Transform point)
{
    public const byte ShipGroup = 1;

    public byte PlayerId => playerId;
    public SpawnPointData Place => place;
    public Transform Point => point;

    /// <summary>The id of the pawn at this place, whichever ship is shown.</summary>
    public uint GameId => PawnId(ShipGroup);

    /// <summary>The item id of an owned ship, the template id of one for sale; null while the place is free.</summary>
    public string? Key { get; set; }

    public string ModelId { get; set; } = "";

    /// <summary>The template shown in each slot, by slot id. It may be one that the player is only trying out.</summary>
    public Dictionary<string, string> Fitted { get; } = [];

    /// <summary>The game ids of the escorts, by slot id.</summary>
    public Dictionary<string, uint> Satellites { get; } = [];

    public static byte SatelliteGroup(int index) => (byte)(GetSatelliteMenuMovePosition.FirstEscortGroup + index);

    public uint PawnId(byte group) => GameEntityIdExtension.GenerateGameEntityId(playerId, group, 1, 0, 0);
}

/// <summary>The places of one kind, which are used in turn.</summary>
sealed class PlacementRow
{
    readonly Placement[] _Placements;
    int _Last = -1;

    public PlacementRow(ISpawnPoints points, SpawnPointType type, int firstPlayerId) => _Placements =
    [
        .. points.Points.Select((point, index) =>
            new Placement((byte)(firstPlayerId + index), new SpawnPointData { PointType = type, Index = index }, point)),
    ];

    public IEnumerable<Placement> Occupied => _Placements.Where(placement => placement.Key is not null);

    public Placement? Find(string key) => Array.Find(_Placements, placement => placement.Key == key);

    /// <summary>The next place in turn; never the one being looked at, unless there is no other.</summary>
    public Placement Next(Placement? shown)
    {
        _Last = (_Last + 1) % _Placements.Length;
        if (_Placements[_Last] == shown)
            _Last = (_Last + 1) % _Placements.Length;
        return _Placements[_Last];
    }
}
