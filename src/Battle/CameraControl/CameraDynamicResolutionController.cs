namespace Zeph.CameraControl;

/// <summary>Heights in pixels at which a camera may draw.</summary>
public enum DynamicResolutionLevel { px_240 = 240, px_360 = 360, px_480 = 480, px_720 = 720, px_1080 = 1080 }

/// <summary>Holds the height at which the camera on its object is meant to draw.</summary>
public sealed class CameraDynamicResolutionController : Component
{
    public DynamicResolutionLevel CurrentLevel { get; set; } = DynamicResolutionLevel.px_1080;

    public float GetResolutionScale() => (float)CurrentLevel / (float)DynamicResolutionLevel.px_1080;
}
