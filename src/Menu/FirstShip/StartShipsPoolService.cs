using TamberLib.Fleet.Ships;

namespace Zeph.FirstShip;

/// <summary>The ships of which a new player chooses one.</summary>
public sealed class StartShipsPoolService
{
    [Dependency] readonly List<StartShipDef> _StartShipPoolDefs = null!;

    public IReadOnlyList<StartShipDef> FirstShipsPool => _StartShipPoolDefs;
}
