using System.Runtime.CompilerServices;
using System.Threading.Tasks;

namespace Vantor.Drawing.Outdoors;

/// <summary>The colour of clear air: sunlight scattered once by gas and dust, minus what ozone absorbs. Lengths are real metres.</summary>
static class Atmosphere
{
    public const int TableWidth = 128, TableHeight = 48;

    const float EarthRadius = 6360e3f, AirRadius = 6420e3f, Dust = 12e-6f;

    static readonly Vector3 _Gas = new(5.8e-6f, 13.5e-6f, 33.1e-6f), _Ozone = new(0.65e-6f, 1.88e-6f, 0.085e-6f);
    static readonly Vector3 _Eye = new(0, EarthRadius + 10, 0);

    /// <summary>What reaches the sea when no cloud is in the way.</summary>
    public static Vector3 Sunlight(SkyLook look) =>
        Vector3.Exp(-Thickness(_Eye, look.TowardsSun, 32, look.Haze)) * look.Tint * look.SunIntensity / MathF.PI;

    /// <summary>
    /// The colours of the sky behind its clouds. Columns go once round from +z; rows follow <see cref="SkyPicture.Direction"/>.
    /// </summary>
    public static Vector4[] Table(SkyLook look)
    {
        var table = new Vector4[TableWidth * TableHeight];
        var sun = look.TowardsSun;
        Parallel.For(0, table.Length, index =>
        {
            var direction = SkyPicture.Direction((index % TableWidth + 0.5f) / TableWidth, (index / TableWidth + 0.5f) / TableHeight);
            var clear = Scattered(direction, sun, look.Haze) * look.Tint * look.SunIntensity;
            float grey = 0.16f + 0.3f * MathF.Pow(direction.Y, 0.6f) + 0.15f * Vector3.Dot(clear, new Vector3(0.3f, 0.59f, 0.11f));
            table[index] = new Vector4(Vector3.Lerp(clear, look.OvercastTint * grey, look.Overcast), 1);
        });
        return table;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static Vector3 Scattered(Vector3 direction, Vector3 sun, float haze)
    {
        const int Steps = 28;
        const float Forward = 0.78f, Squared = Forward * Forward;
        float cosine = Vector3.Dot(direction, sun), lobe = 1 + cosine * cosine;
        float gasPhase = 3 / (16 * MathF.PI) * lobe;
        float dustPhase = 3 / (8 * MathF.PI) * (1 - Squared) * lobe / ((2 + Squared) * MathF.Pow(1 + Squared - 2 * Forward * cosine, 1.5f));

        float length = WayOut(_Eye, direction), done = 0;
        Vector3 byGas = default, byDust = default, thickness = default;
        for (int i = 1; i <= Steps; i++)
        {
            float step = length * Maths.Square((float)i / Steps) - done;
            var point = _Eye + direction * (done + step / 2);
            var amounts = Amounts(point) * step;
            done += step;
            thickness += Extinction(amounts, haze);

            var direct = Vector3.Exp(-(thickness + Thickness(point, sun, 8, haze)));

            // A cheap stand-in for light that is scattered more than once.
            var indirect = Vector3.Exp(-thickness * 0.6f) * 0.11f * Math.Max(0.05f, sun.Y + 0.1f);
            byGas += (direct * gasPhase + indirect * 0.6f) * amounts.X;
            byDust += (direct * dustPhase + indirect * 0.3f) * amounts.Y;
        }

        return _Gas * byGas + Dust * haze * byDust;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    static Vector3 Thickness(Vector3 from, Vector3 direction, int steps, float haze)
    {
        float step = WayOut(from, direction) / steps;
        Vector3 amounts = default;
        for (int i = 0; i < steps; i++)
            amounts += Amounts(from + direction * (step * (i + 0.5f)));
        return Extinction(amounts * step, haze);
    }

    /// <summary>Gas, dust and ozone at a point, each 1 where it is densest.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector3 Amounts(Vector3 point)
    {
        float height = Math.Max(0, point.Length() - EarthRadius);
        return new Vector3(MathF.Exp(-height / 8000), MathF.Exp(-height / 1200), Math.Max(0, 1 - Math.Abs(height - 25000) / 15000));
    }

    static Vector3 Extinction(Vector3 amounts, float haze) =>
        _Gas * amounts.X + new Vector3(Dust * haze * 1.1f * amounts.Y) + _Ozone * amounts.Z;

    static float WayOut(Vector3 from, Vector3 direction)
    {
        float along = Vector3.Dot(from, direction);
        return MathF.Sqrt(Math.Max(0, along * along - from.LengthSquared() + AirRadius * AirRadius)) - along;
    }
}
