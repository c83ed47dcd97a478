using Vantor.Controls;

namespace Zeph.TestSail;

/// <summary>The keys of the sailing screen. Those of engine and rudder belong to the action map.</summary>
static class SailKeys
{
    public const Key Dive = Key.C, HitTarget = Key.F, HitOwnShip = Key.G, NewShip = Key.R;
}
