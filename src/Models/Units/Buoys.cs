/*
 * Builds a buoy upwards from a float that reaches 0.4 below y = 0, over four leaning legs, to a
 * lamp and a mark on top; the side of the channel sets the paint, the colour of the lamp and the
 * shape of the mark.
 */
namespace Zeph.Models.Units;

/// <summary>The buoys on either side of a channel: a red one with a can on top to port, a green one with a cone to starboard.</summary>
static class Buoys
{
    const float FloatRadius = 0.62f, Deck = 0.36f, TowerTop = 1.75f, TopRadius = 0.2f;
    const int Legs = 4, Sides = 14;

    static readonly Finish _Red = new(new(0.46f, 0.03f, 0.02f)), _Green = new(new(0.02f, 0.3f, 0.08f));

    public static Geometry Build(bool starboard)
    {
        var mesh = new MeshBuilder();
        var paint = starboard ? _Green : _Red;
        var up = Vector3.UnitY;
        mesh.Post(paint, -0.4f * up, 0.4f + Deck, FloatRadius, sides: Sides);
        mesh.Post(Finish.Rubber, 0.12f * up, 0.1f, FloatRadius + 0.04f, sides: Sides);
        for (int leg = 0; leg < Legs; leg++)
        {
            var (sin, cos) = MathF.SinCos(leg * MathF.Tau / Legs);
            var outwards = new Vector3(sin, 0, cos);
            mesh.Rod(paint, outwards * (FloatRadius - 0.14f) + Deck * up, outwards * TopRadius + TowerTop * up, 0.035f);
        }

        mesh.Post(Finish.White, 1 * up, 0.26f, 0.38f, 0.33f, Sides);
        mesh.Post(paint, 1.26f * up, TowerTop - 1.26f, 0.33f, TopRadius + 0.04f, Sides);
        // The centre lies 0.12 above the tower and the radius is 0.13, so the lamp sinks in by
        // 0.01 and leaves no gap.
        mesh.Ball((starboard ? Finish.GreenLamp : Finish.RedLamp).Flashing, (TowerTop + 0.12f) * up, 0.13f);
        // Narrowing to 0.01 makes the cone, and equal radii make the can.
        mesh.Post(paint, (TowerTop + 0.3f) * up, 0.42f, starboard ? 0.27f : 0.21f, starboard ? 0.01f : 0.21f, Sides);
        return mesh.Build();
    }
}
