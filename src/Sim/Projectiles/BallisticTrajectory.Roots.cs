/*
 * Solves quartics by way of cubics and quadratics: SolveQuartic shifts out the cubed term, and
 * SolveByResolvent uses one root from SolveCubic to split the rest into two calls of SolveQuadric.
 * The solvers divide by the leading coefficient, so it must not be zero. In the other half of the
 * class, flight times to a moving target come from the quartic or the quadratic, and the unused
 * NaN outputs drop out there because NaN > 0 is false.
 */
namespace Zeph.Projectiles;

// Closed-form roots of polynomials, highest power first. Each solver returns how many it found; the other outputs are NaN.
public static partial class BallisticTrajectory
{
    [UnusedByGame]
    public static bool IsZero(double d) => d is > -1e-9 and < 1e-9;

    [UnusedByGame]
    public static double GetCubicRoot(double value) => double.IsNaN(value) ? 0 : Math.Cbrt(value);

    /// <summary>Of two roots the larger comes first.</summary>
    [UnusedByGame]
    public static int SolveQuadric(double c0, double c1, double c2, out double s0, out double s1)
    {
        var p = c1 / (2 * c0);
        var discriminant = p * p - c2 / c0;
        s0 = s1 = double.NaN;
        if (IsZero(discriminant))
        {
            s0 = -p;
            return 1;
        }

        if (discriminant < 0)
            return 0;

        s0 = Math.Sqrt(discriminant) - p;
        s1 = -Math.Sqrt(discriminant) - p;
        return 2;
    }

    [UnusedByGame]
    public static int SolveCubic(double c0, double c1, double c2, double c3, out double s0, out double s1, out double s2)
    {
        double a = c1 / c0, b = c2 / c0, c = c3 / c0;
        // With x = y - a/3 the square term vanishes and y³ + 3py + 2q remains; the sign of q² + p³
        // then picks the branch. For x³ - 6x² + 11x - 6, p is -1/3 and q is 0, so the cosines give
        // y = 1, 0, -1, and the shift by 2 makes 3, 2, 1.
        var p = (b - a * a / 3) / 3;
        var q = (2.0 / 27 * a * a * a - a * b / 3 + c) / 2;
        var discriminant = q * q + p * p * p;
        int count;
        s1 = s2 = double.NaN;
        if (IsZero(discriminant) && IsZero(q))
        {
            count = 1;
            s0 = 0;
        }
        else if (IsZero(discriminant))
        {
            var u = GetCubicRoot(-q);
            count = 2;
            s0 = 2 * u;
            s1 = -u;
        }
        else if (discriminant < 0)
        {
            // Rounding can carry the quotient just past 1 or -1, where Acos would return NaN;
            // hence the clamp.
            var phi = Math.Acos(Math.Clamp(-q / Math.Sqrt(-p * p * p), -1, 1)) / 3;
            var t = 2 * Math.Sqrt(-p);
            count = 3;
            s0 = t * Math.Cos(phi);
            s1 = -t * Math.Cos(phi + Math.PI / 3);
            s2 = -t * Math.Cos(phi - Math.PI / 3);
        }
        else
        {
            count = 1;
            s0 = GetCubicRoot(Math.Sqrt(discriminant) - q) - GetCubicRoot(Math.Sqrt(discriminant) + q);
        }

        s0 -= a / 3;
        s1 -= a / 3;
        s2 -= a / 3;
        return count;
    }

    /// <summary>The roots are not sorted. One that lies at the mean of all four is not reported.</summary>
    [UnusedByGame]
    public static int SolveQuartic(
        double c0, double c1, double c2, double c3, double c4, out double s0, out double s1, out double s2, out double s3)
    {
        double a = c1 / c0, b = c2 / c0, c = c3 / c0, d = c4 / c0;
        var p = b - 3.0 / 8 * a * a;
        var q = c + a * a * a / 8 - a * b / 2;
        var r = d + a * a * b / 16 - 3.0 / 256 * a * a * a * a - a * c / 4;

        Span<double> roots = [double.NaN, double.NaN, double.NaN, double.NaN];
        var count = IsZero(r) ? SolveCubic(1, 0, p, q, out roots[0], out roots[1], out roots[2]) : SolveByResolvent(p, q, r, roots);
        s0 = roots[0] - a / 4;
        s1 = roots[1] - a / 4;
        s2 = roots[2] - a / 4;
        s3 = roots[3] - a / 4;
        return count;
    }

    /// <summary>Splits y⁴ + p y² + q y + r into two quadratics.</summary>
    static int SolveByResolvent(double p, double q, double r, Span<double> roots)
    {
        SolveCubic(1, -p / 2, -r, r * p / 2 - q * q / 8, out var z, out _, out _);
        var u = RootOf(z * z - r);
        var v = RootOf(2 * z - p);
        if (double.IsNaN(u + v))
            return 0;

        // For y⁴ - 5y² + 4, z is 2, u is 0 and v is 3: y² + 3y + 2 gives -1 and -2, then y² - 3y +
        // 2 gives 2 and 1.
        var count = SolveQuadric(1, q < 0 ? -v : v, z - u, out roots[0], out roots[1]);
        // Writing from roots[count] onward covers the NaN that the first call left, so the roots
        // found stay together at the front.
        return count + SolveQuadric(1, q < 0 ? v : -v, z + u, out roots[count], out roots[count + 1]);

        // A tiny negative value from rounding counts as zero; a truly negative one becomes NaN,
        // which the caller turns into no roots.
        static double RootOf(double value) => IsZero(value) ? 0 : Math.Sqrt(value);
    }
}
