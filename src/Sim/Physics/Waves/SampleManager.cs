using Vantor.Drawing.Outdoors;

namespace Zeph.Physics.Waves;

/// <summary>Hands out waves and clock of the sea that is being drawn, in the form in which they are sampled.</summary>
static class SampleManager
{
    public static float Time => (float)(Sea.Current?.Time ?? 0);

    /// <summary>Fills the beginning of <paramref name="room"/> and returns that part.</summary>
    public static ReadOnlySpan<WaveDriver> ReadWaves(Span<WaveDriver> room)
    {
        var waves = Sea.Current?.Waves ?? [];
        for (int i = 0; i < waves.Count; i++)
        {
            var wave = waves[i];
            room[i] = new WaveDriver
            {
                Amplitude = wave.Amplitude,
                Length = wave.Length,
                Speed = wave.Speed,
                Steepness = wave.Steepness,
                Direction = wave.Direction(),
            };
        }

        return room[..waves.Count];
    }
}
