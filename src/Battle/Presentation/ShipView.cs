namespace Zeph.Presentation;

/// <summary>Marks the view of a ship.</summary>
public sealed class ShipView : ViewPart;
