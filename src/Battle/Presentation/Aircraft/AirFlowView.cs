using Zeph.Presentation.VFX;

namespace Zeph.Presentation.Aircraft;

/// <summary>Vapour at the wings of an airplane that pulls hard.</summary>
[NotBuilt]
public sealed class AirFlowView : ViewPart
{
    public List<AirFlowEffect> Flows { get; set; } = [];
}
