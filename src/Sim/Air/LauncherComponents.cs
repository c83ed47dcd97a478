namespace Zeph.Air;

/// <summary>A socket item that launches pawns.</summary>
public struct PawnLauncher : IComponent;

/// <summary>A launcher for straight or helicopter landings.</summary>
public struct LandingLauncher : IComponent;

/// <summary>A launcher whose pawns carry a landing party themselves.</summary>
public struct LandingMotherShipPawnLauncher : IComponent;

/// <summary>The socket group of a <see cref="LandingMotherShipPawnLauncher"/>.</summary>
public struct LandingMotherShipPawnLauncherGroup : IComponent;

/// <summary>The launcher has launched a pawn since it was made.</summary>
public struct LaunchedPawnTag : IComponent, IEnableable;

/// <summary>All troops of this ramp, hoist or air lift are out. It reloads, but sends no others until those have been lost.</summary>
[LocalOnly]
public struct TroopsOutTag : IComponent;

/// <summary>A vehicle that this launcher has launched.</summary>
public struct LaunchedVehicleData : IBufferElement
{
    public Entity Entity;
}

/// <summary>The launcher's aircraft are shown on deck.</summary>
public struct ShowDeckStateData : IComponent;
