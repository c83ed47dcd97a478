using Vantor.Drawing.Outdoors;

namespace Zeph.Physics.Waves;

/// <summary>Copies the waves of the drawn sea into the world, so that hulls ride what is seen. Without one the baked waves stay.</summary>
public sealed class UpdateWavesSystem : EntitySystem
{
    protected override void OnUpdate()
    {
        if (Sea.Current is null)
            return;

        var drawn = SampleManager.ReadWaves(stackalloc WaveDriver[Wave.MaxCount]);
        foreach (var ocean in World.Each<WaveDriver>())
        {
            var waves = World.Buffer<WaveDriver>(ocean);
            waves.Clear();
            waves.AddRange(drawn);
        }
    }
}
