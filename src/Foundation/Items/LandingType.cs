namespace Zeph.Items;

/// <summary>How a slot brings its vehicles ashore.</summary>
public enum LandingType
{
    None,
    Straight,
    Helicopter,
}
