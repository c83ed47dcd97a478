using Vantor.Drawing.Outdoors;

namespace Zeph.Physics;

/// <summary>The sea of a scene, both as it is drawn and as it carries hulls: the waves of a weather, scaled for a map.</summary>
[ExecutionOrder(-500)]
public sealed class OceanController : Component
{
    Mood? _ScaledMood;

    public required Seascape Seascape { get; init; }

    /// <summary>A change shows after <see cref="RefreshWaveData"/>.</summary>
    public OceanSettings Settings { get; set; } = new();

    /// <summary>Sky, light and sea in a weather; in a scene its waves join the current world.</summary>
    public static OceanController Build(Mood mood, SceneObject? parent = null)
    {
        var sea = new SceneObject("Sea", parent);
        OceanAuthoring.Build(mood.Waves, sea);
        return sea.Add(new OceanController { Seascape = sea.Add(new Seascape { Mood = mood }) });
    }

    /// <summary>Sets the drawn waves; the hulls feel them from the next frame on.</summary>
    public void RefreshWaveData()
    {
        _ScaledMood = Seascape.Mood;
        Seascape.Sea.Waves = [.. _ScaledMood.Waves.Select(Settings.Scale)];
    }

    /// <summary>Gives the water another look than its weather's, until the weather changes.</summary>
    [UnusedByGame]
    public void SetMaterial(WaterLook material)
    {
        Seascape.Sea.Look = material;
        RefreshWaveData();
    }

    /// <summary>Scales the waves of a new weather.</summary>
    protected override void OnFrame()
    {
        if (!ReferenceEquals(_ScaledMood, Seascape.Mood))
            RefreshWaveData();
    }
}

/// <summary>Factors on every wave of a sea.</summary>
public sealed record OceanSettings(float AmplitudeScale = 1, float LengthScale = 1, float SpeedScale = 1, float SteepnessScale = 1)
{
    public Wave Scale(Wave wave) => new(
        wave.Amplitude * AmplitudeScale, wave.Length * LengthScale, wave.Speed * SpeedScale, wave.Steepness * SteepnessScale, wave.Heading);
}
