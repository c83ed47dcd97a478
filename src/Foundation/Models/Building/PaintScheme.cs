using Zeph.Models.Shapes;

namespace Zeph.Models.Building;

/// <summary>The paints of one navy. Navy grey must lie between 0.15 and 0.31, or a ship turns white in the sun.</summary>
public sealed record PaintScheme(Finish Wall, Finish Deck, Finish Accent)
{
    public Finish Hull => Wall.Shade(0.9f).As(Surface.Hull);
    public Finish Plain => Wall.As(Surface.Plain);
    public Finish Light => Plain.Shade(1.22f);
    public Finish Dark => Plain.Shade(0.42f);
    public Finish Metal => Wall.Shade(0.8f).As(Surface.Metal);
    public Finish Slats => Wall.Shade(0.6f).As(Surface.Slats);

    public static PaintScheme Of(Livery livery) => livery switch
    {
        Livery.Holm => Make(new(0.245f, 0.285f, 0.295f), new(0.062f, 0.082f, 0.078f), new(0.34f, 0.03f, 0.03f)),
        Livery.Skarn => Make(new(0.175f, 0.212f, 0.215f), new(0.066f, 0.078f, 0.078f), new(0.5f, 0.34f, 0.03f)),
        Livery.Valmere => Make(new(0.185f, 0.228f, 0.285f), new(0.06f, 0.072f, 0.094f), new(0.5f, 0.51f, 0.52f)),
        Livery.Tarenna => Make(new(0.25f, 0.262f, 0.272f), new(0.098f, 0.07f, 0.062f), new(0.02f, 0.2f, 0.08f)),
        Livery.Oriel => Make(new(0.15f, 0.172f, 0.2f), new(0.075f, 0.07f, 0.068f), new(0.48f, 0.14f, 0.02f)),
        _ => Make(new(0.215f, 0.247f, 0.278f), new(0.072f, 0.081f, 0.092f), new(0.02f, 0.08f, 0.3f)),
    };

    static PaintScheme Make(Vector3 wall, Vector3 deck, Vector3 accent) => new(new(wall, Surface.Plates), new(deck, Surface.Deck), new(accent));
}
