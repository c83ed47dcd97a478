using Quill.Referee.Players;

namespace Quill.Referee.Pawns;

/// <summary>
/// All pawns of a battle, known from its start. Queries about an id that is not a pawn throw, except those that return a bool.
/// </summary>
public interface IPawnService
{
    /// <summary>The owner of each pawn: ships and their squadrons, in player order.</summary>
    IReadOnlyDictionary<uint, byte> AllPawns { get; }

    bool IsPawn(uint gameId);
    bool IsShip(uint gameId);
    byte GetPawnOwner(uint gameId);
    PawnType GetPawnType(uint gameId);

    /// <summary>Only for vehicles: ships have no entry.</summary>
    string GetPawnItemId(uint gameId);

    IReadOnlyList<uint> GetPlayerPawns(byte shortPlayerId);
}

/// <summary>The pawn registry that room and client both build from the battle configuration.</summary>
public abstract class PawnService : IPawnService
{
    [Dependency] protected readonly PlayerConfigs PlayerConfigs = null!;
    [Dependency] protected readonly ShipConfigs ShipConfigs = null!;
    [Dependency] protected readonly VehicleConfigs VehicleConfigs = null!;
    [Dependency] protected readonly SquadronConfig SquadronConfig = null!;
    [Dependency] protected readonly ISquadronInfoService SquadronInfoService = null!;

    readonly Dictionary<byte, List<uint>> _PawnsByShortPlayerId = [];
    readonly Dictionary<uint, byte> _ShortPlayerIdByPawns = [];
    readonly Dictionary<uint, PawnType> _PawnTypes = [];
    readonly Dictionary<uint, string> _PawnItemId = [];
    readonly HashSet<uint> _Launchers = [];
    ILookup<uint, BaseShipInfo> _Ships = null!;
    ILookup<uint, BaseVehicleInfo> _Vehicles = null!;

    public IReadOnlyDictionary<uint, byte> AllPawns => _ShortPlayerIdByPawns;

    public bool IsPawn(uint gameId) => _ShortPlayerIdByPawns.ContainsKey(gameId);
    public bool IsShip(uint gameId) => _PawnTypes.GetValueOrDefault(gameId) == PawnType.Ship;
    public byte GetPawnOwner(uint gameId) => _ShortPlayerIdByPawns[gameId];
    public PawnType GetPawnType(uint gameId) => _PawnTypes[gameId];
    public string GetPawnItemId(uint gameId) => _PawnItemId[gameId];
    public IReadOnlyList<uint> GetPlayerPawns(byte shortPlayerId) => _PawnsByShortPlayerId[shortPlayerId];

    protected abstract byte GetShortPlayerId(string playerId);

    /// <summary>The squadron registry must be built before.</summary>
    protected void BuildRegistry()
    {
        _Ships = ShipConfigs.Ships.ToLookup(ship => ship.GameId);
        _Vehicles = VehicleConfigs.Vehicles.ToLookup(vehicle => vehicle.GameId);
        foreach (var player in PlayerConfigs.Players)
        {
            byte owner = GetShortPlayerId(player.Id);
            _PawnsByShortPlayerId.Add(owner, []);
            player.Ships.ForEach(ship => AddShip(owner, ship));
        }

        // Satellites, and all other vehicles that do not belong to a socket of a ship.
        foreach (uint vehicle in SquadronConfig.Squadrons.SelectMany(squadron => squadron.SquadronParticipants))
            AddVehicle(vehicle.GetShortPlayerId(), vehicle);
    }

    static bool IsLauncher(EquippedSocketInfo socket) =>
        socket.SocketType is EquippedSocketType.Vehicle or EquippedSocketType.StraightLanding or EquippedSocketType.HelicopterLanding;

    void AddShip(byte owner, uint gameId)
    {
        var ship = _Ships[gameId].FirstOrDefault()
            ?? throw new InvalidDataException($"The battle configuration lacks the ship {gameId}.");
        Add(owner, gameId, PawnType.Ship);

        foreach (var socket in ship.ShipSockets.Where(IsLauncher))
        {
            // A client's configuration may repeat a launcher thousands of times, and all rooms of the host wait for this.
            if (_Launchers.Add(socket.GameId))
                AddVehiclesOf(socket.GameId, owner);
        }
    }

    void AddVehiclesOf(uint launcher, byte owner)
    {
        var squadrons = SquadronInfoService.GetSquadronsForLauncher(launcher);
        foreach (uint vehicle in squadrons.SelectMany(SquadronInfoService.GetSquadronParticipants))
            AddVehicle(owner, vehicle);
    }

    /// <summary>A vehicle can occur twice, because a launcher without squadrons has the same id as the next one.</summary>
    void AddVehicle(byte owner, uint gameId)
    {
        if (IsPawn(gameId))
            return;

        var vehicle = _Vehicles[gameId].FirstOrDefault()
            ?? throw new InvalidDataException($"The battle configuration lacks the vehicle {gameId}.");
        Add(owner, gameId, vehicle.PawnType);
        _PawnItemId.Add(gameId, vehicle.VehicleItemId);
    }

    void Add(byte owner, uint gameId, PawnType type)
    {
        _PawnsByShortPlayerId[owner].Add(gameId);
        _ShortPlayerIdByPawns.Add(gameId, owner);
        _PawnTypes.Add(gameId, type);
    }
}

/// <summary>The room's pawn registry.</summary>
public sealed class ServerPawnService : PawnService, IService
{
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;

    public void Initialize() => BuildRegistry();

    protected override byte GetShortPlayerId(string playerId) => _PlayerIdsService.GetShortPlayerId(playerId);
}
