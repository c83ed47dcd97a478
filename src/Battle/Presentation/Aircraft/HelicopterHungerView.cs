using Vantor.Drawing;

namespace Zeph.Presentation.Aircraft;

/// <summary>The load that hangs below a helicopter.</summary>
[NotBuilt]
public sealed class HelicopterHungerView : ViewPart
{
    public (SceneObject ViewRoot, Renderer Rope)? Load { get; set; }
}
