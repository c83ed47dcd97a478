using System.Runtime.CompilerServices;

namespace TamberLib.Toolbox.Components;

/// <summary>Sets the clock's time scale to the product of independent factors, so that a pause does not undo a slow motion.</summary>
public static class TimeSwitcher
{
    static readonly ConditionalWeakTable<Clock, Dictionary<TimeType, float>> _ScalesOfClocks = [];

    public enum TimeType { Game, Pause, System }

    static Dictionary<TimeType, float> Scales => _ScalesOfClocks.GetOrCreateValue(Clock.Current);

    public static void SetTimescale(TimeType type, float scale)
    {
        Scales[type] = scale;
        Clock.Current.TimeScale = Scales.Values.Aggregate((product, factor) => product * factor);
    }

    /// <summary>Throws for a type that was never set.</summary>
    [UnusedByGame]
    public static float GetTimescale(TimeType type) => Scales[type];
}
