using Vantor.Drawing;

namespace Zeph.Presentation;

/// <summary>Paints a model in its ship's camouflage.</summary>
[NotBuilt]
public sealed class CamouflageView : ViewPart
{
    public List<Renderer> Renderers { get; set; } = [];
}
