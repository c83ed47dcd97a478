using Quill.Services;
using Quill.Signals;
using TamberLib.Fleet.Equipment;
using Vantor.Entities;
using Zeph.Core;
using Zeph.Profile.Inventory;
using Zeph.Rendering.Cameras;
using Zeph.Shell.Port;

namespace Zeph.Hangar;

/// <summary>Chooses the camera's mode for the open screen and the selected slot.</summary>
public sealed class MenuCameraService : ILoadableService
{
    [Dependency] readonly IDefaultCameraModeProvider _DefaultCameraModeProvider = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;
    [Dependency] readonly UIPanelService _UIPanelService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly World _World = null!;

    CameraMode _LastSelectedSlotMode = CameraMode.InventoryMenu;

    public void Load()
    {
        On<ShipsUIState>(UIPanelService.CallbackType.Enter, () => SetCameraMode(CameraMode.ShopMenu));
        On<ShipChooseUIState>(UIPanelService.CallbackType.Enter, () => SetCameraMode(CameraMode.InventoryMenu));
        On<PortUIState>(UIPanelService.CallbackType.Enter, () => SetCameraMode(CameraMode.HomeMenu));
        On<ChangeSlotUIState>(UIPanelService.CallbackType.Enter, OnEnterChangeSlot);
        On<ChangeSlotUIState>(UIPanelService.CallbackType.Exit, () => SetCameraMode(_LastSelectedSlotMode));
        _SignalBus.Subscribe<SlotSelectedSignal>(OnSlotSelected, this);
    }

    public void SetCameraMode(CameraMode mode)
    {
        _DefaultCameraModeProvider.SetDefaultCameraMode(mode);

        // The weapon mode begins when the camera moves to the weapon.
        if (mode != CameraMode.WeaponMenu && _World.First<CameraTargetTag>() is { IsNull: false } target)
            _World.Add<CameraTargetResetTag>(target);
    }

    void On<TState>(UIPanelService.CallbackType when, Action action) where TState : UIState =>
        _UIPanelService.AddCallbackToState<TState>(when, action);

    void OnSlotSelected(SlotSelectedSignal selection)
    {
        if (selection.ShipId == selection.CurrentItemId)
        {
            SetCameraMode(CameraMode.InventoryMenu);
            return;
        }

        if (!_ShipSlotsEquipmentService.ShipEquipmentSlotDefsDict.TryGetValue(selection.SlotId, out var slot))
            return;
        _LastSelectedSlotMode = slot.SlotType switch
        {
            EquipmentSlotType.Satellite => CameraMode.SatelliteMenu,
            EquipmentSlotType.Camouflage => CameraMode.CamouflageMenu,
            EquipmentSlotType.Consumable => CameraMode.InventoryMenu,
            _ => string.IsNullOrEmpty(selection.CurrentItemId) ? CameraMode.InventoryMenu : CameraMode.WeaponMenu,
        };
        SetCameraMode(_LastSelectedSlotMode);
    }

    void OnEnterChangeSlot() => SetCameraMode(_LastSelectedSlotMode switch
    {
        CameraMode.CamouflageMenu => CameraMode.OffsetedCamouflageMenu,
        CameraMode.SatelliteMenu => CameraMode.SatelliteMenu,
        _ => CameraMode.WeaponMenu,
    });
}
