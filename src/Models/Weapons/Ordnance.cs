/*
 * Builds the geometry of a projectile by its form. Most forms are a call of Body with their own
 * colours and proportions, to which some add wings or a propeller, while a mine is drawn by
 * itself. Body and Mine draw into the mesh builder they are given, in its current frame, which
 * lets Vehicles lay the same body on its launcher.
 */
namespace Zeph.Models.Weapons;

/// <summary>The bodies of shells, missiles, torpedoes, bombs and mines: around their middle, nose to +z.</summary>
public static class Ordnance
{
    static readonly Finish _Olive = new(new Vector3(0.07f, 0.085f, 0.04f));

    public static Geometry Build(ProjectileForm form)
    {
        var mesh = new MeshBuilder();
        switch (form)
        {
            case ProjectileForm.Shell:
                Body(mesh, Finish.Steel, Finish.Bronze, 0.2f, 0.03f, nose: 0.45f, fin: 0);
                break;
            case ProjectileForm.Missile:
                Body(mesh, Finish.White, Finish.Steel, 0.8f, 0.045f, nose: 0.16f, fin: 0.11f);
                // These wings come on top of the tail fins that Body adds.
                Fins(mesh, Finish.White, 0.08f, 0.18f, 0.15f);
                break;
            case ProjectileForm.LightMissile:
                Body(mesh, Finish.White, Finish.Red, 0.45f, 0.022f, nose: 0.14f, fin: 0.065f);
                break;
            case ProjectileForm.HeavyMissile:
                Body(mesh, Finish.White, Finish.Red, 1.6f, 0.12f, nose: 0.24f, fin: 0.28f);
                break;
            case ProjectileForm.Torpedo:
                Body(mesh, _Olive.As(Surface.Metal), Finish.Orange, 0.85f, 0.048f, nose: 0.07f, fin: 0.07f);
                // The body ends at -0.425, so the propeller turns 0.015 behind it, at the same
                // speed idle or not.
                mesh.Turning("Propeller", -Vector3.UnitZ * 0.44f, Vector3.UnitZ, 1400, 1400, part =>
                    part.Propeller(Finish.Bronze, 0.05f, 4, 0.6f));
                break;
            case ProjectileForm.Bomb:
                Body(mesh, _Olive, Finish.Yellow, 0.42f, 0.052f, nose: 0.25f, fin: 0.085f);
                break;
            case ProjectileForm.Mine:
                Mine(mesh, Vector3.Zero, 0.26f);
                break;
        }

        return mesh.Build();
    }

    internal static void Mine(MeshBuilder mesh, Vector3 centre, float radius)
    {
        mesh.Ball(Finish.Rubber.Shade(1.6f), centre, radius, 14);
        // Starting 0.08 radii below the centre and 0.16 high, the red band lies evenly about the
        // middle, and stands out by 4%.
        mesh.Post(Finish.Red, centre - Vector3.UnitY * radius * 0.08f, radius * 0.16f, radius * 1.04f, sides: 14);
        for (int i = 0; i < 6; i++)
        {
            // Horns 0 to 4 stand 72 degrees apart and slant up by about 39 degrees; the sixth
            // points straight up. They start at 0.9 radii, inside the ball, so no gap shows.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            var outward = i == 5 ? Vector3.UnitY : Vector3.Normalize(new Vector3(cos, 0.8f, sin));
            mesh.Tube(Finish.Bronze, centre + outward * radius * 0.9f, centre + outward * radius * 1.35f, radius * 0.09f, radius * 0.06f,
                5);
        }
    }

    /// <summary>A pointed body with four tail fins; the nose is a share of its length.</summary>
    internal static void Body(MeshBuilder mesh, Finish finish, Finish tip, float length, float radius, float nose, float fin)
    {
        // A shell of 0.2 with a nose of 0.45 has its shoulder at 0.1 - 0.09 = 0.01. The nose must
        // stay below 0.85, or the shoulder falls behind the point where the tail reaches full
        // width.
        float half = length / 2, shoulder = half - length * nose;
        mesh.Lathe(finish, Vector3.Zero, Vector3.UnitZ, 8, new(-half, radius * 0.65f), new(-half * 0.7f, radius), new(shoulder, radius));
        mesh.Lathe(tip, Vector3.Zero, Vector3.UnitZ, 8, new(shoulder, radius), new(float.Lerp(shoulder, half, 0.6f), radius * 0.66f),
            new(half, 0));
        mesh.Disc(Finish.Soot, -Vector3.UnitZ * half, -Vector3.UnitZ, radius * 0.65f);
        // The fins begin at 0.62 of the half length and are 0.38 of it long, so they end level
        // with the stern.
        if (fin > 0)
            Fins(mesh, finish, -half * 0.62f, half * 0.38f, fin);
    }

    static void Fins(MeshBuilder mesh, Finish finish, float front, float chord, float span)
    {
        for (int i = 0; i < 4; i++)
        {
            // Starting at 45 degrees sets the fins in an X. The span counts from the axis, not the
            // skin: 0.11 on a radius of 0.045 shows 0.065.
            using var turned = mesh.At(Vector3.UnitZ * front, roll: 45 + 90 * i);
            mesh.Sheet(finish, Vector3.Zero, new(0, span, -chord * 0.6f), new(0, span, -chord), new(0, 0, -chord));
        }
    }
}
