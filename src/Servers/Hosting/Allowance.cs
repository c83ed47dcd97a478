using System.Diagnostics;

namespace Quill.Hosting;

/// <summary>How much one player may ask of a server: so much a second, of which so much can be saved up.</summary>
public sealed class Allowance(double perSecond, double atOnce)
{
    readonly Lock _Sync = new();
    double _Spent;
    long _LastAsked = Stopwatch.GetTimestamp();

    /// <summary>False, with nothing taken, when there is not enough left.</summary>
    public bool TryTake(double cost = 1)
    {
        lock (_Sync)
        {
            long now = Stopwatch.GetTimestamp();
            _Spent = Math.Max(0, _Spent - perSecond * Stopwatch.GetElapsedTime(_LastAsked, now).TotalSeconds);
            _LastAsked = now;
            if (_Spent + cost > atOnce)
                return false;
            _Spent += cost;
            return true;
        }
    }
}
