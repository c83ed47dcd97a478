namespace Zeph.Projectiles;

/// <summary>Firing solutions under constant gravity without drag; gravity is positive and pulls down.</summary>
public static partial class BallisticTrajectory
{
    /// <summary>How far a shot at 45 degrees carries over flat ground.</summary>
    [UnusedByGame]
    public static float ballistic_range(float speed, float gravity, float initial_height)
    {
        var part = speed * 0.70710677f;
        return part / gravity * (part + MathF.Sqrt(part * part + 2 * gravity * initial_height));
    }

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

    /// <summary>The launch velocities that meet a target in steady motion, the earliest meeting first.</summary>
    /// <returns>The number of solutions; the other outputs are zero.</returns>
    [UnusedByGame]
    public static int solve_ballistic_arc(
        Vector3 proj_pos, float proj_speed, Vector3 target_pos, Vector3 target_velocity, float gravity, out Vector3 s0, out Vector3 s1)
    {
        double x = (double)target_pos.X - proj_pos.X;
        double y = (double)target_pos.Y - proj_pos.Y;
        double z = (double)target_pos.Z - proj_pos.Z;
        double vx = target_velocity.X, vy = target_velocity.Y, vz = target_velocity.Z, speed = proj_speed;
        var fall = -0.5 * gravity;

        Span<double> times = stackalloc double[4];
        SolveQuartic(
            fall * fall,
            -2 * vy * fall,
            vy * vy - 2 * y * fall - speed * speed + vx * vx + vz * vz,
            2 * y * vy + 2 * x * vx + 2 * z * vz,
            y * y + x * x + z * z,
            out times[0], out times[1], out times[2], out times[3]);
        times.Sort();

        Span<Vector3> solutions = stackalloc Vector3[2];
        var count = 0;
        foreach (var t in times)
        {
            if (t > 0 && count < 2)
                solutions[count++] = new Vector3((float)(x / t + vx), (float)(y / t + vy - fall * t), (float)(z / t + vz));
        }

        s0 = solutions[0];
        s1 = solutions[1];
        return count;
    }

    /// <summary>For a given speed over ground: the launch velocity and the gravity with which the arc is this high half way.</summary>
    [UnusedByGame]
    public static bool solve_ballistic_arc_lateral(
        Vector3 proj_pos, float lateral_speed, Vector3 target_pos, float max_height, out Vector3 fire_velocity, out float gravity)
    {
        var distance = (target_pos - proj_pos).XZ().Length();
        (fire_velocity, gravity) = distance == 0
            ? (Vector3.Zero, float.NaN)
            : FitArc(proj_pos, target_pos, lateral_speed, distance / lateral_speed, max_height);
        return distance != 0;
    }

    /// <summary>
    /// For a given speed over ground: the launch velocity and the gravity with which the arc meets a target in steady motion, and is this
    /// far above its higher end half way.
    /// </summary>
    [UnusedByGame]
    public static bool solve_ballistic_arc_lateral(
        Vector3 proj_pos, float lateral_speed, Vector3 target, Vector3 target_velocity, float max_height_offset,
        out Vector3 fire_velocity, out float gravity, out Vector3 impact_point)
    {
        fire_velocity = impact_point = Vector3.Zero;
        gravity = 0;
        var way = (target - proj_pos).XZ();
        var drift = target_velocity.XZ();
        var closing = drift.LengthSquared() - lateral_speed * lateral_speed;
        SolveQuadric(closing, 2 * Vector2.Dot(way, drift), way.LengthSquared(), out var later, out var sooner);
        var time = (float)(sooner > 0 ? sooner : later);
        if (time is not (> 0 and < float.PositiveInfinity))
            return false;

        impact_point = target + target_velocity * time;
        var peak = MathF.Max(proj_pos.Y, impact_point.Y) + max_height_offset;
        (fire_velocity, gravity) = FitArc(proj_pos, impact_point, lateral_speed, time, peak);
        return true;
    }

    static (Vector3 Velocity, float Gravity) FitArc(Vector3 from, Vector3 to, float lateralSpeed, float time, float peak)
    {
        var overGround = (to - from).WithY(0).Normalized() * lateralSpeed;
        return (overGround.WithY((4 * peak - 3 * from.Y - to.Y) / time), -4 * (from.Y - 2 * peak + to.Y) / (time * time));
    }
}
