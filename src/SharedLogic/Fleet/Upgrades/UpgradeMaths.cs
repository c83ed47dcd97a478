/*
 * Computes powers as Exp(exponent * Ln(value)), with decimal arithmetic throughout. Ln first
 * brings its argument near 1 by halving or doubling, sums a series there, and then adds Ln2 once
 * for each halving. Pow inherits the limit of Exp, so the exponent times the logarithm must stay
 * between -9 and 9.
 */
namespace TamberLib.Fleet.Upgrades;

/// <summary>Powers of decimals, computed by series because every machine must get the same digits.</summary>
public static class UpgradeMaths
{
    public const decimal Ln2 = 0.6931471805599453094172321215m;

    const int MaxIterations = 40;
    const decimal Negligible = 1e-28m;

    public static decimal Pow(decimal value, decimal exponent) => value switch
    {
        0 => 0,
        < 0 => throw new ArgumentException("Основание должно быть неотрицательным."),
        _ => Exp(exponent * Ln(value)),
    };

    public static decimal Ln(decimal x)
    {
        if (x <= 0)
            throw new ArgumentException("Ln определен только для положительных чисел.");
        if (x == 1)
            return 0;

        // The series converges quickly only near 1.
        int halvings = 0;
        // At most one of the two loops runs. For 6 the steps are 3 and 1.5, so halvings is 2; for
        // 0.2 they are 0.4 and 0.8, so it is -2.
        while (x > 1.5m)
        {
            x /= 2;
            halvings++;
        }

        while (x < 0.5m)
        {
            x *= 2;
            halvings--;
        }

        // The logarithm is 2 * (t + t^3/3 + t^5/5 + ...) for this t, which is at most 1/3 in size
        // after the loops.
        decimal term = (x - 1) / (x + 1);
        decimal square = term * term;
        decimal sum = 0;
        for (int index = 0; index < MaxIterations; index++)
        {
            sum += term / (2 * index + 1);
            term *= square;
            // The term has already moved on, so this weighs the next addend.
            if (Math.Abs(term / (2 * index + 3)) < Negligible)
                break;
        }

        return 2 * sum + halvings * Ln2;
    }

    /// <summary>Accurate between -9 and 9; beyond that the series is cut off too early.</summary>
    public static decimal Exp(decimal x)
    {
        decimal result = 1;
        decimal term = 1;
        for (int index = 1; index <= MaxIterations; index++)
        {
            term *= x / index;
            result += term;
            if (Math.Abs(term) < Negligible)
                break;
        }

        return result;
    }

    [UnusedByGame]
    public static decimal Lerp(decimal from, decimal to, decimal share) => from + Math.Clamp(share, 0, 1) * (to - from);
}
