/*
 * Gives the menu screens their camera arms. Most differ only in the mode that they pass to
 * PortCameraArm, which uses it as the key into Config.PortViews, so such a mode needs an entry
 * there. The two weapon arms also take angles from a socket, which RotatedOverviewCameraArm reads
 * when it sets the start direction for a target.
 */
using Zeph.Rendering.Cameras;

namespace Zeph.CameraControl;

public sealed class HomeMenuCameraArm() : PortCameraArm(CameraMode.HomeMenu);

public sealed class ShopMenuCameraArm() : PortCameraArm(CameraMode.ShopMenu);

public sealed class InventoryMenuCameraArm() : PortCameraArm(CameraMode.InventoryMenu);

/// <summary>Looks at a socket from the angle that the socket names.</summary>
public sealed class WeaponMenuCameraArm() : PortCameraArm(CameraMode.WeaponMenu)
{
    /// <summary>
    /// A target that is null or no socket view falls back to the angles of the mode's port view.
    /// </summary>
    protected override float StartAngleX => (Target as CameraSocketItemView)?.CameraAngleX ?? base.StartAngleX;
    protected override float StartAngleY => (Target as CameraSocketItemView)?.CameraAngleY ?? base.StartAngleY;
}

/// <summary>Adds the angle that a socket names to the arm's own angle.</summary>
public sealed class WeaponChangeMenuCameraArm : OffsetedCameraArm
{
    public override CameraMode Mode => CameraMode.OffsetedWeaponMenu;

    /// <summary>
    /// The base angles come from Config.MenuView: 30 there and 90 on the socket begin the orbit at
    /// 120.
    /// </summary>
    protected override float StartAngleX => base.StartAngleX + ((Target as CameraSocketItemView)?.CameraAngleX ?? 0);
    protected override float StartAngleY => base.StartAngleY + ((Target as CameraSocketItemView)?.CameraAngleY ?? 0);
}

public sealed class CamouflageMenuCameraArm() : PortCameraArm(CameraMode.CamouflageMenu);

public sealed class CamouflageChangeMenuCameraArm() : PortCameraArm(CameraMode.OffsetedCamouflageMenu);

public sealed class SatelliteMenuCameraArm() : PortCameraArm(CameraMode.SatelliteMenu);

public sealed class StartShipsGroupCameraArm() : PortCameraArm(CameraMode.StartShipsGroup);

public sealed class SelectedShipCameraArm() : PortCameraArm(CameraMode.StartShipSelectedShip);
