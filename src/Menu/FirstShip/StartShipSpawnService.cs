/*
 * Creates one spawn request per ship of the pool and then runs the entrance as a routine. The
 * routine waits for the ships' views, adds their names, gives the camera its target and speeds up
 * game time until the followed ship has moved. Only then is _IsUnderWay set, and from there on
 * SelectShipSignal moves the camera and switches the names. _Ships links template ids to game ids
 * for the entrance, the camera and the camouflage previews, so InitialSpawn must fill it before
 * the routine starts.
 */
using System.Collections;
using Quill.EcsView;
using Quill.Protocol;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using TamberLib.Fleet.Equipment;
using TamberLib.Toolbox.Components;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Hangar.Bay;
using Zeph.Lifecycle;
using Zeph.Lifecycle.Spawning;
using Zeph.Online.Backend;
using Zeph.Presentation;
using Zeph.Profile.Inventory;

namespace Zeph.FirstShip;

/// <summary>Puts the ships that a new player chooses from on the water, and points the camera at the selected one.</summary>
public sealed class StartShipSpawnService : ILoadableService, IUnloadableService
{
    /// <summary>The game id of the camera's target while it shows all ships.</summary>
    const uint GroupTarget = 0;

    /// <summary>Metres behind its place at which a ship appears.</summary>
    const float ShipBehind = 10;

    /// <summary>The ships pick up speed and a wake in fast motion while the scene is still covered.</summary>
    const float RunUpTimeScale = 20, RunUpMetres = 12, MaxRunUpSeconds = 5;

    /// <summary>
    /// Goes out with each camera signal as its last argument, next to a delay of 0.
    /// </summary>
    const float CameraWaitSeconds = 1;

    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly StartShipsPoolService _FirstShipsPoolService = null!;
    [Dependency] readonly EntityResourceLoader _EntityResourceLoader = null!;
    [Dependency] readonly StartShipsSpawnPoint _StartShipsSpawnPoint = null!;
    [Dependency] readonly GenerateEquipService _GenerateEquipService = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly CamouflageService _CamouflageService = null!;
    [Dependency] readonly ECSViewService _EcsViewService = null!;
    [Dependency] readonly StatControllerService _StatControllerService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly World _World = null!;

    /// <summary>Game ids by template id, in the order of the places.</summary>
    readonly OrderedDictionary<string, uint> _Ships = [];

    /// <summary>
    /// Filled by the entrance, one for each entry of _Ships.
    /// </summary>
    readonly List<ShipNameWorldWidget> _ShipNameWorldWidgets = [];
    Routine? _Entrance;
    /// <summary>
    /// False until the run-up is over. Show ignores selections before that, and Unload uses it to
    /// tell whether the time scale may still be raised.
    /// </summary>
    bool _IsUnderWay;

    public void Load()
    {
        _SignalBus.Subscribe<SelectShipSignal>(selection => Show(selection.ShipModelId), this);
        _SignalBus.Subscribe<EquipItemToSlotSignal>(OnEquipItemToSlot, this);
    }

    public void Unload()
    {
        // Stopping the routine halfway through RunUp would skip its last line and leave game time
        // at 20 times its speed, so the scale is set back below.
        _VantorEventProvider.StopFiberSafe(ref _Entrance);
        if (!_IsUnderWay)
            TimeSwitcher.SetTimescale(TimeSwitcher.TimeType.Game, 1);
    }

    public void InitialSpawn()
    {
        // The target entity exists from the start, but its data is filled in only by Enter, when
        // the followed ship can be found.
        var cameraTarget = _World.Instantiate(_EntityResourceLoader.LoadEntityPrefab(PrefabPaths.StartShipCameraTarget));
        // The position in the pool picks the place in the formation. Ids must differ, since a
        // repeated one would overwrite the game id of the earlier ship.
        foreach (var (index, ship) in _FirstShipsPoolService.FirstShipsPool.Index())
            _Ships[ship.Id] = Spawn(ship.Id, index);
        _VantorEventProvider.StartFiberSafe(Enter(cameraTarget), ref _Entrance);
    }

    uint Spawn(string modelId, int index)
    {
        // Each ship gets a player number of its own, starting at 1 for index 0, because the game
        // id is generated from it and the other parts are the same for all ships.
        byte playerId = (byte)(index + 1);
        uint gameId = GameEntityIdExtension.GenerateGameEntityId(playerId, Placement.ShipGroup, 1, 0, 0);
        var stats = _StatControllerService.GetStatsController(modelId, 0)
            ?? throw new PlainException($"The item '{modelId}' has no stats.");
        var (sockets, abilities, _) = SpawnHelper.GenerateFakeSocketData(
            _ShipSlotsEquipmentService, _GenerateEquipService.GenerateDefaultEquip(modelId), playerId, Placement.ShipGroup,
            numberInGroup: 1, slotIdFilter: null, stats);

        // The formation must have at least as many places as the pool has ships, or this index
        // throws.
        var point = _StartShipsSpawnPoint.Points[index];
        // The ship starts behind its place along the place's own heading: for a place 50 metres
        // along its heading, at 40. All ships carry the account's PlayerID and count as local;
        // ShortPlayerId tells them apart.
        var request = _World.Create(new SpawnIntention
        {
            GameId = gameId,
            ItemId = modelId,
            SpawnPosition = point.Position - point.Forward * ShipBehind,
            SpawnRotation = point.Rotation,
            IsLocalPlayer = true,
            PlayerID = _AccountInfoService.PlayerId,
            ShortPlayerId = playerId,
            EquippedSockets = sockets,
            EquippedAbilities = abilities,
        });
        _World.Add(request, new SpawnPointData { PointType = SpawnPointType.FirstShip, Index = index });
        return gameId;
    }

    /// <summary>Gets the ships under way. The camera gets its target only at the end, and until then the scene stays covered.</summary>
    IEnumerator Enter(Entity cameraTarget)
    {
        // Requests do not yield views at once, so the routine checks again until every ship has
        // one. The uses of ViewOf below rely on that.
        yield return Wait.Until(() => _Ships.Values.All(gameId => ViewOf(gameId) is not null));
        var names = Ui.Screen("ShipNames", parent: _StartShipsSpawnPoint.Object);
        foreach (var (modelId, gameId) in _Ships)
            _ShipNameWorldWidgets.Add(new ShipNameWorldWidget(names, modelId, ViewOf(gameId)!));

        var layout = StartShipLayout.Shipped;
        // CameraPlace is an index into the ships in pool order and must be within their number.
        uint followed = _Ships.GetAt(layout.CameraPlace).Value;
        _World.Get<StartShipCameraTargetData>(cameraTarget) = new() { Target = ShipOf(followed), Offset = layout.CameraOffset };

        // RunUp measures the followed ship alone.
        yield return RunUp(ViewOf(followed)!);
        _IsUnderWay = true;
        // Selections made during the run-up were dropped, so the entrance itself asks for the view
        // of all ships.
        Show(null);
    }

    static IEnumerator RunUp(Transform ship)
    {
        var clock = Clock.Current;
        var start = ship.Position;
        // The limit counts real time, so the raised scale does not shorten it, and a ship that
        // fails to move holds up the entrance for about 5 seconds at most.
        double deadline = clock.RealTime + MaxRunUpSeconds;
        TimeSwitcher.SetTimescale(TimeSwitcher.TimeType.Game, RunUpTimeScale);
        // A ship making 6 metres a second covers the 12 metres in 2 seconds of game time, which is
        // about 0.1 real seconds at a scale of 20.
        yield return Wait.Until(() => Vector3.Distance(ship.Position, start) >= RunUpMetres || clock.RealTime >= deadline);
        TimeSwitcher.SetTimescale(TimeSwitcher.TimeType.Game, 1);
    }

    /// <param name="modelId">Null for all ships.</param>
    void Show(string? modelId)
    {
        if (!_IsUnderWay)
            return;
        _ShipNameWorldWidgets.ForEach(name => name.SetShowStatus(modelId is null));
        // An id that is not among the ships leads to the group view as well.
        uint target = _Ships.GetValueOrDefault(modelId ?? "", GroupTarget);
        _SignalBus.FireSignal(new ChangeCameraTargetIntentionSignal(target, Delay: 0, CameraWaitSeconds));
    }

    /// <summary>
    /// Lets the ships here wear a camouflage that is only being previewed. Other slots and ships
    /// outside this scene are ignored.
    /// </summary>
    void OnEquipItemToSlot(EquipItemToSlotSignal change)
    {
        bool isCamouflage = _ShipSlotsEquipmentService.GetEquipmentSlotType(change.SlotId) == EquipmentSlotType.Camouflage;
        if (!isCamouflage || !_Ships.TryGetValue(change.ShipId, out uint gameId))
            return;
        // The camouflage is set before the signal, so that whoever refreshes on it finds the new
        // one.
        _CamouflageService.SetShipCamouflage(gameId, change.ItemModelId ?? "");
        _SignalBus.FireSignal(new RefreshCamouflageSignal(gameId));
    }

    Entity ShipOf(uint gameId) => _World.FindAmong(Query.All<GameEntityId, MainPawnTag>(), gameId);

    Transform? ViewOf(uint gameId) => _EcsViewService.GetEntityView(ShipOf(gameId))?.Transform;
}
