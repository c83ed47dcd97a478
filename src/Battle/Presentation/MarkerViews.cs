namespace Zeph.Presentation;

/// <summary>Marks the view of a ship.</summary>
public sealed class ShipView : ViewPart;

/// <summary>Marks the view of a beach for landing craft.</summary>
public sealed class StraightLandingZoneView : ViewPart
{
    /// <summary>Its outline.</summary>
    public List<Vector3> _ZoneVertices = [];
}
