using System.Runtime.InteropServices;

namespace Vantor.Drawing.Outdoors;

/// <summary>The endless water around y = 0. Its picture and <see cref="HeightAt"/> use the same waves.</summary>
public sealed class Sea : Component
{
    readonly SeaPasses _Passes;
    readonly List<WaveMoment> _Moments = [];
    double _MomentsTime;
    double? _Time;

    public Sea() => _Passes = new SeaPasses(this);

    /// <summary>The sea that was enabled last.</summary>
    public static Sea? Current => Graphics.Current.Seas.LastOrDefault();

    /// <summary>Setting copies the first six that have length and height.</summary>
    public IReadOnlyList<Wave> Waves
    {
        get;
        set
        {
            field = [.. value.Where(wave => !wave.IsEmpty).Take(Wave.MaxCount)];
            _Moments.Clear();
        }
    } = [];

    public WaterLook Look { get; set; } = new();

    /// <summary>The waves' clock in seconds: game time, unless it is set, which must then happen every frame.</summary>
    public double Time
    {
        get => _Time ?? App.Clock.GameTime;
        set => _Time = value;
    }

    internal SeaFeatures Features { get; } = new();

    /// <summary>Builds the mesh of a quality level in the background; null where there is no scenery.</summary>
    public static Operation? Prepare(Quality quality) =>
        App.Current.HasScenery ? App.Current.Workers.Run(() => SeaGrid.Of(quality.SeaCells)) : null;

    /// <summary>The height of the water above or below a point.</summary>
    public float HeightAt(Vector3 point)
    {
        UpdateWaves();

        var rest = point;
        for (int step = 0; step < Wave.CompensationSteps; step++)
            rest -= Wave.CompensationShare * (rest + OffsetAt(rest) - point).WithY(0);
        return OffsetAt(rest).Y;
    }

    /// <summary>A patch of foam with rings, which spreads to the radius and fades.</summary>
    public void Splash(Vector3 position, float radius) => Features.AddSplash(position, radius, App.Clock.GameTime);

    protected override void OnCreated() => Prepare(App.Graphics.Quality);

    protected override void OnEnabled()
    {
        App.Graphics.Seas.Add(this);
        App.Graphics.Passes.AddRange(_Passes.All);
    }

    protected override void OnDisabled()
    {
        App.Graphics.Seas.Remove(this);
        App.Graphics.Passes.RemoveAll(_Passes.All.Contains);
    }

    void UpdateWaves()
    {
        if (_Moments.Count == Waves.Count && _MomentsTime == Time)
            return;
        _MomentsTime = Time;
        _Moments.Clear();
        for (int i = 0; i < Waves.Count; i++)
            _Moments.Add(Waves[i].At(_MomentsTime));
    }

    Vector3 OffsetAt(Vector3 rest)
    {
        var sum = Vector3.Zero;
        foreach (ref readonly var moment in CollectionsMarshal.AsSpan(_Moments))
            sum += moment.Offset(rest);
        return sum;
    }
}
