namespace Vantor.Drawing.Outdoors;

/// <summary>The endless water around y = 0. What it draws and what <see cref="HeightAt"/> answers come from the same waves.</summary>
public sealed class Sea : Component
{
    [ThreadStatic] static List<Sea>? _Enabled;

    readonly SeaPasses _Passes;
    double? _Time;

    public Sea() => _Passes = new SeaPasses(this);

    /// <summary>The one enabled last on this thread.</summary>
    public static Sea? Current => _Enabled?.LastOrDefault();

    /// <summary>Setting takes a copy of the first six that have length and height.</summary>
    public IReadOnlyList<Wave> Waves
    {
        get;
        set => field = [.. value.Where(wave => !wave.IsEmpty).Take(Wave.Most)];
    } = [];

    public WaterLook Look { get; set; } = new();

    /// <summary>The waves' clock in seconds: game time until somebody sets it, who must then do so every frame.</summary>
    public double Time
    {
        get => _Time ?? App.Clock.GameTime;
        set => _Time = value;
    }

    internal SeaMarks Marks { get; } = new();

    /// <summary>The height of the water above or below a point.</summary>
    public float HeightAt(Vector3 point)
    {
        // Waves carry water sideways too; three steps find the water that ends up here.
        var rest = point;
        for (int i = 0; i < 3; i++)
            rest -= 0.8414f * (rest + OffsetAt(rest) - point).WithY(0);
        return OffsetAt(rest).Y;
    }

    /// <summary>A patch of foam with rings, which spreads to the radius and fades within so many seconds.</summary>
    public void Splash(Vector3 position, float radius, float seconds = 5) => Marks.AddSplash(position, radius, seconds, App.Clock.GameTime);

    protected override void OnCreated()
    {
        int cells = App.Graphics.Quality.SeaCells;
        if (App.HasScenery)
            App.Workers.Run(() => SeaGrid.Of(cells));
    }

    protected override void OnEnabled()
    {
        (_Enabled ??= []).Add(this);
        App.Graphics.Passes.AddRange(_Passes.All);
    }

    protected override void OnDisabled()
    {
        _Enabled!.Remove(this);
        App.Graphics.Passes.RemoveAll(_Passes.All.Contains);
    }

    Vector3 OffsetAt(Vector3 rest)
    {
        var (sum, time) = (Vector3.Zero, Time);
        for (int i = 0; i < Waves.Count; i++)
            sum += Waves[i].Offset(rest, time);
        return sum;
    }
}
