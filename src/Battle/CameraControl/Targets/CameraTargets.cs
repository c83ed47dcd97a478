using Quill.Protocol;
using Zeph.Models.Shapes;

namespace Zeph.CameraControl;

/// <summary>Gives the root of an entity's view the parts that let the camera follow it.</summary>
public static class CameraTargets
{
    static CameraFramings Framings => CameraConfig.Shipped.Framings;

    public static CameraTargetView AddShip(SceneObject root, ShipShape shape) =>
        (CameraTargetView)AddUnit(root, PawnType.Ship, shape.Length);

    public static UnitCameraTargetView AddUnit(SceneObject root, PawnType type, float length)
    {
        var shares = type switch
        {
            PawnType.Airplane => Framings.Aircraft,
            PawnType.Helicopter => Framings.Helicopter,
            PawnType.Landing => Framings.Landing,
            _ => Framings.Ship,
        };
        var framing = shares.For(length);
        var rail = new ViewRail(root, framing.Rail);
        return root.Add<UnitCameraTargetView>(type switch
        {
            PawnType.Airplane => new AirplaneCameraTargetView { Framing = framing, ViewRail = rail },
            PawnType.Landing => new LandingVehicleCameraTargetView { Framing = framing, ViewRail = rail },
            _ => new CameraTargetView { Framing = framing, ViewRail = rail },
        });
    }

    /// <summary>For a weapon's socket, which the port shows from close up.</summary>
    public static CameraSocketItemView AddSocket(SceneObject root) =>
        root.Add(new CameraSocketItemView { Framing = Framings.Socket.For(length: 1) });

    /// <summary>For what the first-ship scene looks at: one ship, or the row of all ships.</summary>
    public static StartShipCameraTargetView AddStartShip(SceneObject root, float length) =>
        root.Add(new StartShipCameraTargetView { Framing = Framings.Ship.For(length) });
}
