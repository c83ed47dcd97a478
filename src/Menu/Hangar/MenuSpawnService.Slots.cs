using Quill.Protocol;
using TamberLib.Fleet.Equipment;
using TamberLib.Remote.Matchmaking;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Core.Lookup;
using Zeph.Hangar.Bay;
using Zeph.Lifecycle;
using Zeph.Lifecycle.Spawning;
using Zeph.Weapons;

namespace Zeph.Hangar;

// What the hangar does when a slot of an owned ship is selected, or another item is tried in it.
public sealed partial class MenuSpawnService
{
    const int NoGroup = -1;

    /// <summary>Real seconds after which a removed weapon has faded and the camera has left it.</summary>
    const float SwapSeconds = 1;

    /// <summary>Metres behind and beside its ship at which an escort appears.</summary>
    const float SatelliteBehind = 10, SatelliteBeside = 10;

    /// <summary>The hidden groups that are still to be destroyed.</summary>
    readonly Dictionary<Entity, IDisposable> _Removals = [];

    IDisposable? _SelectSlotDelayCall;

    void OnSlotSelected(SlotSelectedSignal selection)
    {
        if (ShowOwnedShip(selection.ShipId, showCamera: false) is null)
            return;

        // There is no slot if the ship herself is selected. A camouflage or an empty slot has no weapon to look at either.
        ShowSlot(_Shown!, _ShipSlotsEquipmentService.ShipEquipmentSlotDefsDict.GetValueOrDefault(selection.SlotId));
    }

    void ShowSlot(Placement placement, EquipmentSlotDef? slot)
    {
        // By its id, since a weapon that has just been requested has no entity yet.
        var weapon = slot is null ? null : SocketsOf(placement, slot).Find(socket => socket.ItemId.Length > 0);
        if (weapon is not null)
            PointCameraAt(weapon.GameId, ShortWait);
        else
            PointCameraAt(placement.Satellites.GetValueOrDefault(slot?.Id ?? "", placement.GameId), LongWait);

        if (!PawnOf(placement.GameId).IsNull)
            _World.CreateSelectedSocketGroupEntity(weapon?.GroupId ?? NoGroup, placement.GameId);
    }

    void ResetGroupSelection()
    {
        foreach (var placement in _Owned.Occupied.Where(placement => !PawnOf(placement.GameId).IsNull))
            _World.CreateSelectedSocketGroupEntity(NoGroup, placement.GameId);
    }

    void OnEquipItemToSlot(EquipItemToSlotSignal change)
    {
        string modelId = change.ItemModelId ?? "";
        if (_Owned.Find(change.ShipId) is not { } placement || placement.Fitted.GetValueOrDefault(change.SlotId) == modelId)
            return;

        placement.Fitted[change.SlotId] = modelId;
        var slot = _ShipSlotsEquipmentService.ShipEquipmentSlotDefsDict[change.SlotId];
        if (slot.SlotType == EquipmentSlotType.Camouflage)
            Repaint(placement, modelId);
        else if (slot.SlotType == EquipmentSlotType.Satellite)
            ReplaceSatellite(placement, slot, modelId);
        else
            ReplaceWeapons(placement, slot);
    }

    void Repaint(Placement placement, string camouflage)
    {
        _CamouflageService.SetShipCamouflage(placement.GameId, camouflage);
        _SignalBus.FireSignal(new RefreshCamouflageSignal(placement.GameId));
    }

    void ReplaceSatellite(Placement placement, EquipmentSlotDef slot, string modelId)
    {
        if (placement.Satellites.Remove(slot.Id, out uint old))
            RemovePawn(old);
        if (modelId.Length > 0)
            SpawnSatellite(placement, slot.Id, modelId, PoseOfShip(placement));
        ShowSlot(placement, slot);
    }

    TransformData PoseOfShip(Placement placement) => _World.TryGet(PawnOf(placement.GameId), out TransformData pose)
        ? new TransformData(pose.Position.WithY(0), Rotations.Euler(0, pose.Forward.Heading(), 0))
        : BerthOf(placement);

    void SpawnSatellite(Placement placement, string slotId, string modelId, TransformData ship)
    {
        int index = _ShipSlotsEquipmentService.GetPawnStateByModelId(placement.ModelId, tryGetState: false)
            .TakeWhile(entry => entry.Slot.Id != slotId)
            .Count(entry => entry.Slot.SlotType == EquipmentSlotType.Satellite);
        float side = index == 0 ? 1 : -1;
        var position = ship.Position - ship.Forward * SatelliteBehind + ship.Right * (side * SatelliteBeside);

        var weapons = _StatsService.GetPawnWeaponSlots(modelId)
            .ConvertAll(slot => new EquipmentItem { SlotId = slot.Id, ItemData = new() { ItemId = slot.EquipItemModel } });
        byte group = Placement.SatelliteGroup(index);
        var pose = new TransformData(position, ship.Rotation);
        RequestPawn(placement, group, modelId, mergeTier: 1, pose, new Equipment { EquipmentItems = weapons });
        placement.Satellites[slotId] = placement.PawnId(group);
        _MenuPawnService.RegisterPawn(placement.PawnId(group), PawnType.Satellite, modelId);
    }

    void ReplaceWeapons(Placement placement, EquipmentSlotDef slot)
    {
        var sockets = SocketsOf(placement, slot);
        var ship = PawnOf(placement.GameId);
        if (ship.IsNull)
        {
            AmendRequest(placement, slot, sockets);
            return;
        }

        // Two choices in one frame must not leave two groups in the slot.
        CancelRequests<SpawnWeaponIntention>(request => request.PawnEntity == ship && request.EquippedSockets.Exists(IsOfSlot));
        Hide(ship, _World.GroupOf(ship, slot.Index));
        _World.Create(new SpawnWeaponIntention
        {
            PawnGameId = placement.GameId,
            PawnEntity = ship,
            IsLocalPlayer = true,
            ShortPlayerId = placement.PlayerId,
            EquippedSockets = sockets,
        });

        ShowSlot(placement, slot);
        _SelectSlotDelayCall = Clock.Current.After(SwapSeconds, () => ShowSlot(placement, slot));

        bool IsOfSlot(SocketSpawnData socket) => socket.GroupId == slot.Index;
    }

    /// <summary>The sockets of one slot, numbered as they are among all sockets of the ship.</summary>
    List<SocketSpawnData> SocketsOf(Placement placement, EquipmentSlotDef slot)
    {
        var fitted = _ShipSlotsEquipmentService.GetPawnStateByModelId(placement.ModelId, tryGetState: false)
            .Select(entry => entry.Slot.Id)
            .Select(slotId => new EquipmentItem { SlotId = slotId, ItemData = new() { ItemId = placement.Fitted[slotId] } })
            .ToList();
        return SpawnHelper.GenerateFakeSocketData(
            _ShipSlotsEquipmentService, new Equipment { EquipmentItems = fitted }, placement.PlayerId, Placement.ShipGroup,
            numberInGroup: 1, slot.Id, StatsOf(placement.ModelId, mergeTier: 0)).Sockets;
    }

    void AmendRequest(Placement placement, EquipmentSlotDef slot, List<SocketSpawnData> sockets)
    {
        if (_World.GetEntitiesData<SpawnIntention>().Find(request => request.GameId == placement.GameId) is not { } request)
            return;
        request.EquippedSockets.RemoveAll(socket => socket.GroupId == slot.Index);
        request.EquippedSockets.AddRange(sockets);
    }

    /// <summary>Takes a group off its ship at once, and destroys it when its weapons have faded.</summary>
    void Hide(Entity ship, Entity group)
    {
        if (group.IsNull)
            return;

        var groups = _World.Buffer<SocketGroupElementData>(ship);
        groups.RemoveAt(groups.ToList().FindIndex(element => element.Entity == group));
        _World.Add<HideSocketGroupTag>(group);

        var weapons = _World.Buffer<SocketItemElementData>(group).ToList().ConvertAll(element => element.Entity);
        foreach (var weapon in weapons)
        {
            _VisionService.SetWeaponHide(weapon);
            _World.Add<HideWeaponViewTag>(weapon);
            _World.Remove<CameraTargetTag>(weapon);
            _World.Remove<GameEntityId>(weapon);
        }

        _Removals[group] = Clock.Current.After(SwapSeconds, () =>
        {
            _Removals.Remove(group);
            if (!_World.Exists(ship))
                return;
            weapons.ForEach(_World.Destroy);
            _World.Destroy(group);
            _World.Add<RecalculateLinkedEntityGroupTag>(ship);
        });
    }
}
