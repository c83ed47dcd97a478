/*
 * Derives a navy's paints from three base finishes. Of picks the colours by livery and Make gives
 * them their surfaces; the remaining paints are computed from Wall at each read, so they follow
 * its colour, while Deck and Accent stand alone.
 */
namespace Zeph.Models.Building;

/// <summary>The paints of one navy. Navy grey must stay below about 0.26, or ships look white in the sun.</summary>
public sealed record PaintScheme(Finish Wall, Finish Deck, Finish Accent)
{
    /// <summary>
    /// For Holm, the wall's red of 0.19 becomes 0.152 here.
    /// </summary>
    public Finish Hull => Wall.Shade(0.8f).As(Surface.Hull);
    public Finish Plain => Wall.As(Surface.Plain);
    public Finish Light => Plain.Shade(1.22f);
    public Finish Dark => Plain.Shade(0.42f);
    public Finish Metal => Wall.Shade(0.8f).As(Surface.Metal);
    public Finish Slats => Wall.Shade(0.6f).As(Surface.Slats);

    /// <summary>
    /// A livery without an arm of its own gets the last colours instead of an exception.
    /// </summary>
    public static PaintScheme Of(Livery livery) => livery switch
    {
        Livery.Holm => Make(new(0.19f, 0.232f, 0.258f), new(0.045f, 0.062f, 0.064f), new(0.26f, 0.02f, 0.02f)),
        Livery.Skarn => Make(new(0.135f, 0.172f, 0.188f), new(0.046f, 0.058f, 0.062f), new(0.36f, 0.23f, 0.02f)),
        Livery.Valmere => Make(new(0.14f, 0.182f, 0.24f), new(0.042f, 0.054f, 0.076f), new(0.44f, 0.45f, 0.47f)),
        Livery.Tarenna => Make(new(0.195f, 0.214f, 0.238f), new(0.072f, 0.052f, 0.048f), new(0.015f, 0.13f, 0.055f)),
        Livery.Oriel => Make(new(0.115f, 0.138f, 0.172f), new(0.052f, 0.052f, 0.056f), new(0.36f, 0.09f, 0.015f)),
        _ => Make(new(0.168f, 0.202f, 0.243f), new(0.05f, 0.06f, 0.074f), new(0.015f, 0.055f, 0.2f)),
    };

    /// <summary>
    /// The accent names no surface, so it falls back to Finish's default, Plain.
    /// </summary>
    static PaintScheme Make(Vector3 wall, Vector3 deck, Vector3 accent) =>
        new(new(wall, Surface.Plates), new(deck, Surface.Deck), new(accent));
}
