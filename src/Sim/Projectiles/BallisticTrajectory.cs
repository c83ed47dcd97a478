namespace Zeph.Projectiles;

/// <summary>Firing solutions under constant gravity without drag; gravity is positive and pulls down.</summary>
public static partial class BallisticTrajectory
{
    /// <summary>The launch velocities that reach a fixed target, the flat arc first; without gravity, the unit direction to it.</summary>
    /// <returns>The number of solutions; the other outputs are zero.</returns>
    public static int solve_ballistic_arc(Vector3 proj_pos, float proj_speed, Vector3 target, float gravity, out Vector3 s0, out Vector3 s1)
    {
        s0 = s1 = Vector3.Zero;
        var way = target - proj_pos;
        if (gravity == 0)
        {
            s0 = way.Normalized();
            return 1;
        }

        var distance = way.XZ().Length();
        var squared = proj_speed * proj_speed;
        var root = squared * proj_speed * proj_speed - gravity * (2 * way.Y * squared + gravity * distance * distance);
        if (root < 0)
            return 0;

        var low = MathF.Atan2(squared - MathF.Sqrt(root), gravity * distance);
        var high = MathF.Atan2(squared + MathF.Sqrt(root), gravity * distance);
        var ground = way.WithY(0).Normalized();
        s0 = Launch(low);
        if (low == high)
            return 1;

        s1 = Launch(high);
        return 2;

        Vector3 Launch(float angle) => (ground * MathF.Cos(angle) + Vectors.Up * MathF.Sin(angle)) * proj_speed;
    }
}
