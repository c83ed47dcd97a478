using Quill.Protocol;
using Quill.Services;
using Quill.Signals;
using Quill.Stats;
using TamberLib.Fleet.Equipment;
using TamberLib.Remote.Matchmaking;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Core.Lookup;
using Zeph.Hangar.Bay;
using Zeph.Items;
using Zeph.Items.Stats;
using Zeph.Lifecycle;
using Zeph.Lifecycle.Spawning;
using Zeph.Online.Backend;
using Zeph.Physics;
using Zeph.Presentation;
using Zeph.Profile.Inventory;

namespace Zeph.Hangar;

/// <summary>
/// Spawns the ships in port in the same way as in a battle: the player's own sail in line, those for sale lie at anchor. A ship stays until
/// its place is needed. Screens use this service only through signals.
/// </summary>
public sealed partial class MenuSpawnService : ILoadableService, IUnloadableService
{
    /// <summary>The preference with the template id of the player's ship, which the next start prepares in advance.</summary>
    public const string ShownKey = "ShipOnShow";

    /// <summary>Metres behind its place at which an owned ship appears.</summary>
    const float ShipBehind = 10;

    /// <summary>Seconds that the camera waits for its target.</summary>
    const float LongWait = 100, ShortWait = 1;

    [Dependency] readonly GenerateEquipService _GenerateEquipService = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly CamouflageService _CamouflageService = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly OwnedSpawnPoints _OwnedSpawnPoints = null!;
    [Dependency] readonly ShopSpawnPoints _ShopSpawnPoints = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly IVisionService _VisionService = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly StatControllerService _StatControllerService = null!;
    [Dependency] readonly MenuPawnService _MenuPawnService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly World _World = null!;

    PlacementRow _Owned = null!, _Shop = null!;
    Placement? _Shown;
    bool _Initialized;

    /// <summary>Shows the ship whose models are still being made. Any later request replaces it.</summary>
    Action? _Awaited;

    /// <summary>The template id of the ship that was shown last.</summary>
    public string? ShownModelId => _Shown?.ModelId;

    public void Load()
    {
        _Shop = new PlacementRow(_ShopSpawnPoints, SpawnPointType.Shop, firstPlayerId: 0);
        _Owned = new PlacementRow(_OwnedSpawnPoints, SpawnPointType.Owned, _ShopSpawnPoints.Points.Count);
        _SignalBus.Subscribe<SelectOwnedShipSignal>(OnSelectOwnedShip, this);
        _SignalBus.Subscribe<SelectShopShipSignal>(OnSelectShopShip, this);
        _SignalBus.Subscribe<SlotSelectedSignal>(OnSlotSelected, this);
        _SignalBus.Subscribe<EquipItemToSlotSignal>(OnEquipItemToSlot, this);
        _SignalBus.Subscribe<ChangeCameraTargetIntentionSignal>(_ => _SelectSlotDelayCall?.Dispose(), this);
        _SignalBus.Subscribe<EquipShipSignal>(_ => RememberCurrentShip(), this);
    }

    public void Unload()
    {
        _SelectSlotDelayCall?.Dispose();
        foreach (var removal in _Removals.Values)
            removal.Dispose();
        _Awaited = null;
        _Initialized = false;
    }

    /// <summary>Shows the player's ship. Earlier requests are dropped on purpose: the world was not ready for them.</summary>
    public void InitialSpawn()
    {
        _Initialized = true;
        RememberCurrentShip();
        if (_ShipService.CurrentShipId is { } shipId)
            ShowOwnedShip(shipId, showCamera: true);
    }

    /// <returns>The ship's game id; none before <see cref="InitialSpawn"/>.</returns>
    public uint? ShowOwnedShip(string itemId, bool showCamera)
    {
        if (!_Initialized)
            return null;

        _Awaited = null;
        _Shown = _Owned.Find(itemId) ?? SpawnOwnedShip(itemId);
        if (showCamera)
            PointCameraAt(_Shown.GameId, LongWait);
        return _Shown.GameId;
    }

    /// <inheritdoc cref="ShowOwnedShip"/>
    public uint? ShowShopShip(string modelId)
    {
        if (!_Initialized)
            return null;

        _Awaited = null;
        _Shown = _Shop.Find(modelId) ?? SpawnShopShip(modelId);
        PointCameraAt(_Shown.GameId, ShortWait);
        return _Shown.GameId;
    }

    void OnSelectOwnedShip(SelectOwnedShipSignal selection) =>
        ShowWhenMade(_InventoryService.GetTemplateId(selection.ItemId), () => ShowOwnedShip(selection.ItemId, selection.ShowCamera));

    void OnSelectShopShip(SelectShopShipSignal selection) => ShowWhenMade(selection.ItemTypeId, () => ShowShopShip(selection.ItemTypeId));

    /// <summary>Making a ship takes as long as several frames, so it happens in the background while the last ship stays in view.</summary>
    void ShowWhenMade(string modelId, Action show)
    {
        if (!_Initialized)
            return;

        _Awaited = show;
        var ship = ShipRoster.OrFirst(modelId);
        if (App.Current.HasScenery && !ItemModels.Of(ship).IsValueCreated)
            ItemModels.PrepareInBackground(ship).Then(ShowIfAwaited);
        else
            ShowIfAwaited();

        void ShowIfAwaited()
        {
            if (!ReferenceEquals(_Awaited, show))
                return;
            show();
            ResetGroupSelection();
        }
    }

    void RememberCurrentShip() => App.Current.Preferences.SetString(ShownKey, _ShipService.CurrentShipTemplateId);

    static TransformData BerthOf(Placement placement) =>
        new(placement.Point.Position - placement.Point.Forward * ShipBehind, placement.Point.Rotation);

    Placement SpawnOwnedShip(string itemId)
    {
        var placement = _Owned.Next(_Shown);
        var pose = BerthOf(placement);
        var equipment = _GenerateEquipService.GenerateInventoryEquip(itemId, fillEmptySlots: false);
        SpawnMainShip(placement, itemId, _InventoryService.GetTemplateId(itemId), pose, equipment);

        foreach (var item in equipment.EquipmentItems)
        {
            bool isSatellite = _ShipSlotsEquipmentService.GetEquipmentSlotType(item.SlotId) == EquipmentSlotType.Satellite;
            if (isSatellite && item.ItemData.ItemId.Length > 0)
                SpawnSatellite(placement, item.SlotId, item.ItemData.ItemId, pose);
        }

        return placement;
    }

    Placement SpawnShopShip(string modelId)
    {
        var placement = _Shop.Next(_Shown);
        var pose = new TransformData(placement.Point.Position, placement.Point.Rotation);
        var request = SpawnMainShip(placement, modelId, modelId, pose, _GenerateEquipService.GenerateDefaultEquip(modelId));
        _World.Add(request, new ShipAnchorData { ShipFixPosition = pose.Position.XZ(), ShipYRotation = pose.Forward.Heading() });
        return placement;
    }

    Entity SpawnMainShip(Placement placement, string key, string modelId, TransformData pose, Equipment equipment)
    {
        Clear(placement);
        placement.Key = key;
        placement.ModelId = modelId;
        foreach (var item in equipment.EquipmentItems)
            placement.Fitted[item.SlotId] = item.ItemData.ItemId;

        _MenuPawnService.RegisterPawn(placement.GameId, PawnType.Ship, modelId);
        return RequestPawn(placement, Placement.ShipGroup, modelId, mergeTier: 0, pose, equipment);
    }

    Entity RequestPawn(Placement placement, byte group, string modelId, int mergeTier, TransformData pose, Equipment equipment)
    {
        var (sockets, abilities, camouflage) = SpawnHelper.GenerateFakeSocketData(
            _ShipSlotsEquipmentService, equipment, placement.PlayerId, group, numberInGroup: 1, slotIdFilter: null,
            StatsOf(modelId, mergeTier));
        _CamouflageService.SetShipCamouflage(placement.PawnId(group), camouflage);

        var request = _World.Create(new SpawnIntention
        {
            GameId = placement.PawnId(group),
            ItemId = modelId,
            MergeTier = mergeTier,
            SpawnPosition = pose.Position,
            SpawnRotation = pose.Rotation,
            IsLocalPlayer = true,
            PlayerID = _AccountInfoService.PlayerId,
            ShortPlayerId = placement.PlayerId,
            EquippedSockets = sockets,
            EquippedAbilities = abilities,
        });
        _World.Add(request, placement.Place);
        return request;
    }

    StatsController StatsOf(string modelId, int mergeTier) => _StatControllerService.GetStatsController(modelId, mergeTier)
        ?? throw new PlainException($"The item '{modelId}' has no stats.");

    void Clear(Placement placement)
    {
        if (placement.Key is null)
            return;

        foreach (uint satellite in placement.Satellites.Values)
            RemovePawn(satellite);
        RemovePawn(placement.GameId);
        placement.Satellites.Clear();
        placement.Fitted.Clear();
    }

    void RemovePawn(uint gameId)
    {
        _MenuPawnService.UnregisterPawn(gameId);

        // The next pawn at this place gets the same id, so no request for the old one may be left.
        CancelRequests<SpawnIntention>(request => request.GameId == gameId);
        CancelRequests<SpawnWeaponIntention>(request => request.PawnGameId == gameId);
        CancelRequests<SpawnAbilityIntention>(request => request.PawnGameId == gameId);

        var pawn = PawnOf(gameId);
        if (pawn.IsNull)
            return;
        if (_World.Has<SatelliteTag>(pawn))
            _World.Destroy(_World.OwnerOf(pawn));
        _World.Destroy(pawn);
        _SignalBus.FireSignal(new MenuRemoveShipSignal(pawn, gameId));
    }

    void CancelRequests<TRequest>(Predicate<TRequest> which) where TRequest : IComponent =>
        _World.GetEntitiesDataRequest<TRequest>().WithCheck(which).GetEntities().ForEach(_World.Destroy);

    /// <summary>The null entity until the end of the frame in which the pawn was requested.</summary>
    Entity PawnOf(uint gameId) => _World.FindAmong(Query.All<GameEntityId, PawnTypeData>(), gameId);

    void PointCameraAt(uint gameId, float waitSeconds) =>
        _SignalBus.FireSignal(new ChangeCameraTargetIntentionSignal(gameId, Delay: 0, waitSeconds));
}
