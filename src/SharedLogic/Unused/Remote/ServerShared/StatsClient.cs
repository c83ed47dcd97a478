namespace TamberLib.Remote.ServerShared;

/// <summary>Sends the named statistics of a server somewhere. Thread-safe.</summary>
[UnusedByGame]
public abstract class StatsClient
{
    /// <param name="ts">Seconds since 1970.</param>
    public abstract void SendStat(string counter, object value, long ts);

    public void SendStat(string counter, object value) => SendStat(counter, value, TimeUtils.ConvertToUnixTimestamp(Clock.ThreadUtcNow));
}

[UnusedByGame]
public sealed class ConsoleStatsClient : StatsClient
{
    public override void SendStat(string counter, object value, long ts) => Console.WriteLine($"'{counter}': '{value}' ({ts})");
}

[UnusedByGame]
public interface IStatsProvider<out T>
{
    T GetStats();
}

/// <summary>Takes a sample once in every period, on a worker thread, until it is disposed.</summary>
[UnusedByGame]
public abstract class StatsGathererBase<T> : IDisposable
{
    readonly StatsClient _StatsClient;
    readonly IStatsProvider<T> _StatsProvider;
    readonly System.Timers.Timer _Timer;

    protected StatsGathererBase(TimeSpan gatherPeriod, StatsClient statsClient, IStatsProvider<T> statsProvider)
    {
        _StatsClient = statsClient;
        _StatsProvider = statsProvider;
        _Timer = new System.Timers.Timer(gatherPeriod);
        _Timer.Elapsed += (_, _) => GatherOrLog();
        _Timer.Start();
    }

    public void Gather() => PrepareAndSend(_StatsClient, _StatsProvider.GetStats());

    public void Dispose() => _Timer.Dispose();

    protected abstract void PrepareAndSend(StatsClient statsClient, T stat);

    /// <summary>Logs an exception, which the timer would swallow.</summary>
    void GatherOrLog()
    {
        try
        {
            Gather();
        }
        catch (Exception exception)
        {
            Log.Once(GetType().Name, exception);
        }
    }
}
