using Vantor.Entities;

namespace Zeph.Hud;

/// <summary>The pawn shown in the zoom view.</summary>
[NotBuilt]
public sealed class ZoomPawnOrientationService
{
    public Entity ActiveZoomPawn { get; set; }
}
