namespace Vantor.Drawing.Post;

/// <summary>
/// The weight of each sample of a blur, and its distance from the middle in texels. Every sample but the first is taken on both sides, and
/// most lie between two texels, so that the card blends the pair.
/// </summary>
public sealed record BlurKernel(float[] Weights, float[] Offsets)
{
    /// <summary>The largest radius for which shaders have room.</summary>
    public const int MaxRadius = 12;

    /// <summary>Samples on one side: the middle, the texel beside it if the radius is odd, and then pairs.</summary>
    public int Iterations => Weights.Length;

    /// <summary>A bell curve that ends at the radius. A radius of 0 leaves each texel as it is.</summary>
    public static BlurKernel GenerateKernel(int radius)
    {
        if (radius <= 0)
            return new BlurKernel([1], [0]);

        float[] bell = [.. Enumerable.Range(0, radius + 1).Select(away => MathF.Exp(-4.5f * away * away / (radius * radius)))];
        float sum = 2 * bell.Sum() - bell[0];
        return OptimizeKernel(Array.ConvertAll(bell, weight => weight / sum));
    }

    static BlurKernel OptimizeKernel(float[] texels)
    {
        List<float> weights = [texels[0]], offsets = [0];
        int firstPair = 1;
        if (texels.Length % 2 == 0)
        {
            weights.Add(texels[1]);
            offsets.Add(1);
            firstPair = 2;
        }

        for (int i = firstPair; i < texels.Length; i += 2)
        {
            float pair = texels[i] + texels[i + 1];
            weights.Add(pair);
            offsets.Add(i + texels[i + 1] / pair);
        }

        return new BlurKernel([.. weights], [.. offsets]);
    }
}
