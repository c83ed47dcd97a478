namespace Zeph.Shell;

/// <summary>A stopwatch for whoever hunts a slow load of the port. It logs as an error, so that no filter hides the line.</summary>
public sealed class LongLoadMenuTestService
{
    double _Time;

    public void StartTime() => _Time = App.Current.Clock.RealTime;

    public void FinishTime() => Log.Error($"LongLoadMenuTestService Time {App.Current.Clock.RealTime - _Time}");
}
