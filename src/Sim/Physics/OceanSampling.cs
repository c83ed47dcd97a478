using Vantor.Drawing.Outdoors;
using Zeph.Physics.Waves;

namespace Zeph.Physics;

/// <summary>The surface of the sea at any point: the same sum of Gerstner waves that is drawn.</summary>
public static class OceanSampling
{
    /// <summary>Only the first six waves that have length and height count.</summary>
    public static OceanSampleResult Sample(
        ReadOnlySpan<WaveDriver> waveDrivers, float currentTime, Vector3 inputPosition, OceanSampleOptions options)
    {
        var batch = new WaveBatch(waveDrivers, currentTime);
        batch.Add(inputPosition);
        batch.Sum(options);
        return batch.Result(0);
    }

    /// <summary>The sea that is drawn in this frame, for views; flat where none is.</summary>
    public static OceanSampleResult GetOceanSample(Vector3 position)
    {
        Span<WaveDriver> waves = stackalloc WaveDriver[Wave.MaxCount];
        return Sample(SampleManager.ReadWaves(waves), SampleManager.Time, position, OceanSampleOptions.RawPosition);
    }
}
