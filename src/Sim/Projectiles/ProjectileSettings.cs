namespace Zeph.Projectiles;

/// <summary>The settings of all projectiles of a battle.</summary>
[ContentKind]
public sealed class ProjectileSettings : DataAsset
{
    public const string Path = "Config/ProjectileSettings";

    /// <summary>
    /// Gives each shot of this client an unseen twin that flies ahead of it. A twin meets no bodies and so finds no hit early;
    /// it doubles the work of flight, and a missile that is shot down dies twice.
    /// </summary>
    public bool VirtualTwins;
}
