using Zeph.Presentation.VFX;

namespace Zeph.Presentation.Aircraft;

/// <summary>Flames and sound of an airplane's engines.</summary>
[NotBuilt]
public sealed class AirplaneEnginesView : ViewPart
{
    public List<AirplaneEngineEffect> Engines { get; set; } = [];
}
