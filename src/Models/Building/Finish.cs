/*
 * Pairs a colour with a kind of surface, as the immutable value that each mesh corner carries.
 * MeshBuilder puts Railing triangles in a list of their own, and Occlusion skips Metal as too thin
 * to shade. Shade and As return copies, so calls can be chained without changing the shared
 * finishes.
 */
namespace Zeph.Models.Building;

/// <summary>What a surface is made of. The shader "Solid" branches on these numbers.</summary>
public enum Surface : byte
{
    /// <summary>
    /// The order sets the numbers, from Plates = 0 to Numeral = 20, so a name inserted midway would
    /// shift all later ones away from the shader's branches.
    /// </summary>
    Plates, Hull, Deck, Glass, Metal, Slats, Railing, Planks, Plain, Leaves, Stone, Rubber, Tiles, Lamp, Masonry, Cloth, Beacon, Skin, Belt,
    Crown, Numeral,
}

/// <summary>A linear colour on a kind of surface.</summary>
public readonly record struct Finish(Vector3 Color, Surface Surface = Surface.Plain)
{
    public static readonly Finish Glass = new(new(0.012f, 0.022f, 0.03f), Surface.Glass);
    public static readonly Finish Soot = new(new(0.018f, 0.018f, 0.02f));
    public static readonly Finish Steel = new(new(0.07f, 0.075f, 0.082f), Surface.Metal);
    public static readonly Finish Bronze = new(new(0.2f, 0.125f, 0.045f), Surface.Metal);
    public static readonly Finish Rubber = new(new(0.022f, 0.023f, 0.025f), Surface.Rubber);
    public static readonly Finish White = new(new(0.56f, 0.57f, 0.56f));
    public static readonly Finish Yellow = new(new(0.44f, 0.27f, 0.025f));
    public static readonly Finish Orange = new(new(0.5f, 0.11f, 0.02f));
    public static readonly Finish Red = new(new(0.24f, 0.018f, 0.015f));
    public static readonly Finish RedLamp = new(new(0.9f, 0.04f, 0.02f), Surface.Lamp);
    public static readonly Finish GreenLamp = new(new(0.03f, 0.7f, 0.15f), Surface.Lamp);
    public static readonly Finish WarmLamp = new(new(1, 0.72f, 0.36f), Surface.Lamp);

    /// <summary>Flashes every few seconds, as on buoys and masts.</summary>
    public Finish Flashing => As(Surface.Beacon);

    /// <summary>
    /// Keeps the surface and does not clamp: a factor of 1.22 takes a channel of 1 to 1.22.
    /// </summary>
    public Finish Shade(float factor) => this with { Color = Color * factor };

    public Finish As(Surface surface) => this with { Surface = surface };
}
