/*
 * Builds small aerials into a mesh handed in by the caller, so that any section can place them.
 * Bar, Plate and Dish each set a fixed post on the foot point and a turning part on top of it;
 * Dome is fixed throughout. The turning parts have equal idle and full speeds, so their pace
 * doesn't depend on the ship's. They are drawn around their own pivot, whose height must match
 * that of the post.
 */
namespace Zeph.Models.Ships;

/// <summary>Aerials that stand on a foot point; most of them turn.</summary>
static class Radars
{
    /// <summary>The fast-turning bar of a navigation radar.</summary>
    public static void Bar(MeshBuilder mesh, PaintScheme paint, Vector3 foot, float halfWidth)
    {
        mesh.Post(paint.Plain, foot, 0.08f, 0.045f, 0.035f, 6);
        mesh.Turning("Radar", foot + Vector3.UnitY * 0.08f, Vector3.UnitY, 130, 130,
            part => part.Block(Finish.White, new Prism(Vector3.Zero, new Vector3(2 * halfWidth, 0.045f, 0.055f), Cut: 0.012f)));
    }

    /// <summary>The leaning plate of an air search radar.</summary>
    public static void Plate(MeshBuilder mesh, PaintScheme paint, Vector3 foot, float halfWidth)
    {
        mesh.Post(paint.Plain, foot, 0.1f, 0.08f, 0.06f);
        mesh.Turning("Radar", foot + Vector3.UnitY * 0.1f, Vector3.UnitY, 70, 70, part =>
        {
            part.Box(paint.Plain, new Vector3(0, 0, -0.04f), new Vector3(halfWidth * 0.7f, halfWidth * 0.55f, 0.14f));
            using var leaning = part.At(new Vector3(0, 0, 0.08f), pitch: -16);
            part.Block(paint.Light, new Prism(Vector3.Zero, new Vector3(2 * halfWidth, halfWidth * 1.1f, 0.05f), Cut: 0.01f));
            // Centred at half the plate's height of 1.1 half-widths. It leaves a rim of a tenth of
            // the half-width all round and lies just in front of the face.
            part.Panel(paint.Slats.Shade(0.5f), new Vector3(0, halfWidth * 0.55f, 0.032f), halfWidth * 1.8f, halfWidth * 0.9f);
        });
    }

    /// <summary>A curved reflector of ribs with its feed horn.</summary>
    public static void Dish(MeshBuilder mesh, PaintScheme paint, Vector3 foot, float halfWidth)
    {
        mesh.Post(paint.Plain, foot, 0.08f, 0.05f, sides: 6);
        mesh.Turning("Radar", foot + Vector3.UnitY * 0.08f, Vector3.UnitY, 55, 55, part =>
        {
            // Six strips between seven ribs; step i + 1 reaches 3, the other tip.
            for (int i = -3; i < 3; i++)
                part.Sheet(paint.Slats, Rim(i, -1), Rim(i + 1, -1), Rim(i + 1, 1), Rim(i, 1));
            part.Rod(paint.Dark, Vector3.Zero, new Vector3(0, 0.2f, 0.8f) * halfWidth, 0.012f);
        });

        Vector3 Rim(int step, int edge)
        {
            // Half the reflector's height: 0.36 in the middle and 0.36 * 0.45 = 0.162 at the tips.
            // The tips also bend forward by 0.32, towards the feed horn.
            float across = step / 3f, height = 0.36f * (1 - 0.55f * across * across);
            return new Vector3(across, 0.36f + edge * height, 0.32f * across * across - 0.1f * edge) * halfWidth;
        }
    }

    public static void Dome(MeshBuilder mesh, PaintScheme paint, Vector3 foot, float radius)
    {
        mesh.Post(paint.Plain, foot, radius * 0.9f, radius * 0.55f, radius * 0.66f);
        // The ball's underside is at 0.5 radii and the post reaches 0.9, so they overlap. A radius
        // of exactly 0.1 still gets the coarser ball.
        mesh.Ball(Finish.White, foot + Vector3.UnitY * radius * 1.5f, radius, radius > 0.1f ? 14 : 8);
    }
}
