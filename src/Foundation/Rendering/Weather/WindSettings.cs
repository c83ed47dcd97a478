using Vantor.Drawing.Outdoors;

namespace Quill.Rendering.Weather;

/// <summary>One train of gusts, which runs along its object's forward axis.</summary>
public sealed class WindWaveSettings : Component
{
    /// <summary>Metres by which a plant of one metre's height leans.</summary>
    public required float Amplitude { get; init; }

    /// <summary>Metres from gust to gust.</summary>
    public required float Length { get; init; }

    /// <summary>Metres a second.</summary>
    public required float Speed { get; init; }

    /// <summary>How far things lean between the gusts, as a share of the amplitude.</summary>
    public required float Steepness { get; init; }
}

/// <summary>The waves of the wind, which bend trees and flags and carry smoke. They blow in the direction of the weather's wind.</summary>
public sealed class WindSettings : Component, ISceneSetting
{
    const int MaxWaveDrivers = 4;

    /// <summary>The wind, in metres a second, at which the waves have their own strength.</summary>
    const float Breeze = 0.36f;

    [ThreadStatic] static WindSettings? _Current;

    List<WindWaveSettings> _WaveDrivers = [];
    Vector3 _Wind;

    public WindSettings(SceneObject parent)
    {
        var root = new SceneObject("Wind", parent);
        AddWave(heading: 0, amplitude: 0.05f, length: 14, speed: 4, steepness: 0.5f);
        AddWave(heading: 27, amplitude: 0.03f, length: 4.5f, speed: 2.2f, steepness: 0.2f);
        AddWave(heading: -18, amplitude: 0.035f, length: 41, speed: 6, steepness: 0.6f);
        root.Add(this);

        void AddWave(float heading, float amplitude, float length, float speed, float steepness) =>
            new SceneObject("Wave", root) { Transform = { LocalRotation = Rotations.Euler(0, heading, 0) } }
                .Add(new WindWaveSettings { Amplitude = amplitude, Length = length, Speed = speed, Steepness = steepness });
    }

    /// <summary>When off, everything stands still.</summary>
    public bool Blows
    {
        get;
        set
        {
            field = value;
            RefreshWaveData();
        }
    } = true;

    static Vector3 WeathersWind => Seascape.Current?.Wind ?? Vector3.Zero;

    /// <summary>How strong the wind is at a place just now, against its mean of 1.</summary>
    public static float GustAt(Vector3 place) => _Current is { Blows: true } wind ? wind.Gust(place) : 1;

    /// <summary>Passes the waves to the shaders; a slot without one has no strength.</summary>
    public void RefreshWaveData()
    {
        _Wind = WeathersWind;
        if (_Wind != Vector3.Zero)
            Transform.Rotation = Rotations.Look(_Wind.WithY(0));
        _WaveDrivers = Object.FindAll<WindWaveSettings>(Scope.Descendants);

        Span<float> amplitudes = [1, 1, 1, 1], lengths = [1, 1, 1, 1], speeds = [1, 1, 1, 1], steepnesses = [0, 0, 0, 0];
        Span<Vector4> directions = [Vector4.UnitZ, Vector4.UnitZ, Vector4.UnitZ, Vector4.UnitZ];
        for (int i = 0; i < Math.Min(_WaveDrivers.Count, MaxWaveDrivers); i++)
        {
            var wave = _WaveDrivers[i];
            amplitudes[i] = wave.Amplitude * _Wind.Length() / Breeze;
            lengths[i] = wave.Length;
            speeds[i] = -wave.Speed;
            steepnesses[i] = wave.Steepness;
            directions[i] = new Vector4(wave.Transform.Forward.WithY(0).Normalized(), 0);
        }

        var globals = App.Graphics.Globals;
        globals.Set("_WindWaveCount", Blows ? _WaveDrivers.Count : 0);
        globals.Set("_WindWaveAmplitude", amplitudes);
        globals.Set("_WindWaveLength", lengths);
        globals.Set("_WindWaveSpeed", speeds);
        globals.Set("_WindWaveSteepness", steepnesses);
        globals.Set("_WindWaveDir", directions);
    }

    protected override void OnEnabled() => _Current = this;

    protected override void OnDisabled()
    {
        if (_Current == this)
            _Current = null;
    }

    protected override void OnFirstFrame() => RefreshWaveData();

    protected override void OnFrame()
    {
        if (_Wind != WeathersWind)
            RefreshWaveData();
    }

    float Gust(Vector3 place)
    {
        float gust = 1;
        foreach (var wave in _WaveDrivers)
        {
            float way = Vector3.Dot(wave.Transform.Forward, place) - wave.Speed * (float)App.Clock.GameTime;
            gust += 0.3f * MathF.Sin(MathF.Tau * way / wave.Length);
        }

        return gust;
    }
}
