namespace Zeph.Online.Rooms;

/// <summary>Creates a table of directions, for developers who want to store a different one.</summary>
[UnusedByGame]
public static class SphereDistributionGenerator
{
    /// <summary>Creates rings at equal steps of latitude, each with as many points as the spacing on the equator allows.</summary>
    public static SphereDistributionConfig Generate(int n = 5, int k = 15)
    {
        List<SphereDistributionLayer> layers = [];
        List<Vector3> points = [];
        for (var layer = 0; layer <= n + 1; layer++)
        {
            var y = MathF.Sin((180f / (n + 1) * layer - 90) * Maths.ToRadians);
            var radius = Maths.Approximately(y, 1) ? 0 : MathF.Sqrt(1 - y * y);
            var count = Math.Max(Maths.RoundToInt(radius * MathF.Tau * k / MathF.Tau), 1);
            layers.Add(new SphereDistributionLayer(count, points.Count));
            for (var i = 0; i < count; i++)
            {
                var (sin, cos) = MathF.SinCos(360f / count * i * Maths.ToRadians);
                points.Add(new Vector3(sin * radius, y, cos * radius));
            }
        }

        return new SphereDistributionConfig { N = n, K = k, DistributionLayers = layers, GlobalPointArray = points };
    }
}
