using Vantor.Drawing.Outdoors;

namespace Zeph.Physics;

/// <summary>The sea of a scene, made of all wave drivers below it.</summary>
public sealed class OceanAuthoring : Authoring
{
    public float AmplitudeScale = 1;
    public float LengthScale = 1;
    public float SpeedScale = 1;
    public float SteepnessScale = 1;

    /// <summary>A whole sea as a new object, with one child for each wave of a weather's <see cref="Mood"/>.</summary>
    public static SceneObject Build(IEnumerable<Wave> waves, SceneObject? parent = null)
    {
        // The waves come first: in a running scene the sea is converted as soon as it is added.
        var ocean = new SceneObject("Ocean", parent);
        foreach (var wave in waves)
        {
            new SceneObject("Wave", ocean) { Transform = { LocalRotation = Rotations.Euler(0, wave.Heading, 0) } }
                .Add(new OceanWaveDriver
                {
                    Amplitude = wave.Amplitude,
                    Length = wave.Length,
                    Speed = wave.Speed,
                    Steepness = wave.Steepness,
                });
        }

        return ocean.Add(new OceanAuthoring()).Object;
    }

    public override void Bake(Baker baker)
    {
        baker.Add(new Ocean
        {
            AmplitudeScale = AmplitudeScale,
            LengthScale = LengthScale,
            SpeedScale = SpeedScale,
            SteepnessScale = SteepnessScale,
        });
        baker.AddBuffer(Object.FindAll<OceanWaveDriver>(Scope.Descendants).Select(wave => new WaveDriver
        {
            Amplitude = wave.Amplitude * AmplitudeScale,
            Length = wave.Length * LengthScale,
            Speed = wave.Speed * SpeedScale,
            Steepness = wave.Steepness * SteepnessScale,
            Direction = wave.Transform.Forward,
        }));
    }
}

/// <summary>One wave, which travels the way its object faces.</summary>
public sealed class OceanWaveDriver : Component
{
    public float Amplitude;
    public float Length;
    public float Speed;
    public float Steepness;
}
