namespace Zeph.Items;

/// <summary>How a rocket leaves its tube: under its own motor, or thrown out before the motor lights.</summary>
public enum RocketLaunchType : byte
{
    GasDynamic = 0,
    Mortar = 2,
}
