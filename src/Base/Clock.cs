using System.Threading.Tasks;

namespace Vantor;

/// <summary>The one source of time. It moves only when its owner advances it, so a run without a window is repeatable.</summary>
public sealed class Clock : TimeProvider
{
    public const float FixedDeltaTime = 1f / 30;
    public const int MaxFixedSteps = 8;

    /// <summary>Game time ignores the rest of a longer frame.</summary>
    public const double MaxFrameSeconds = MaxFixedSteps * FixedStepSeconds;

    const double FixedStepSeconds = 1.0 / 30;

    /// <summary>
    /// In seconds. Two frames of 1/60 s must make one fixed step, although their sum is slightly too small because of rounding.
    /// </summary>
    const double Tolerance = 1e-7;

    static readonly DateTimeOffset _DefaultStart = new(2026, 1, 1, 12, 0, 0, TimeSpan.Zero);
    [ThreadStatic] static Clock? _Current;

    readonly List<ClockTimer> _Timers = [];
    readonly DateTimeOffset _Start;
    TimeSpan _DateShift;
    double _UnsteppedSeconds;
    int _PauseSkippers;

    public Clock(DateTimeOffset? start = null) => _Start = start ?? _DefaultStart;

    /// <summary>The clock of this thread's frames. Throws on worker threads.</summary>
    public static Clock Current => _Current ?? throw new InvalidOperationException("This thread has no clock: it runs no frames.");

    /// <summary>The date according to this thread's clock, or the computer's on a thread that runs no frames, such as a server's.</summary>
    public static DateTime ThreadUtcNow => (_Current ?? System).GetUtcNow().UtcDateTime;

    /// <summary>Whether the date is the computer's, in place of the start date plus real time.</summary>
    public bool UsesSystemDate { get; init; }

    /// <summary>Game seconds per real second; 0 freezes game time while frames continue.</summary>
    public float TimeScale { get; set => field = Maths.AtLeast(value, 0); } = 1;

    public long Frame { get; private set; }
    public double GameTime { get; private set; }
    public double RealTime { get; private set; }

    /// <summary>Game seconds of this frame, or the length of a fixed step inside one.</summary>
    public float DeltaTime => InFixedStep ? FixedDeltaTime : FrameDeltaTime;
    public float FrameDeltaTime { get; private set; }
    public float RealDeltaTime { get; private set; }
    public bool InFixedStep { get; private set; }

    /// <summary>How far game time is past the last fixed step, as a share of a step, to smooth what is drawn.</summary>
    public float FixedStepFraction => Maths.Clamp01((float)(_UnsteppedSeconds / FixedStepSeconds));

    /// <summary>Real milliseconds that wrap around; compare them with <see cref="Maths.TicksBetween"/>.</summary>
    public int TickCount => unchecked((int)(long)Math.Round(RealTime * 1000));
    public DateTime UtcNow => GetUtcNow().UtcDateTime;
    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    /// <summary>Makes a clock the current one of this thread and returns the previous one.</summary>
    public static Clock? Use(Clock? clock)
    {
        var before = _Current;
        _Current = clock;
        return before;
    }

    /// <summary>
    /// When a repeating timer is due again. It skips missed beats but keeps its rhythm: otherwise all timers delayed by the same stall
    /// would be due at the same moments ever after.
    /// </summary>
    public static double NextBeat(double due, double period, double now) => due + period * Math.Max(Math.Ceiling((now - due) / period), 1);

    public override long GetTimestamp() => (long)Math.Round(RealTime * TimeSpan.TicksPerSecond);

    public override DateTimeOffset GetUtcNow() => (UsesSystemDate ? System.GetUtcNow() : _Start.AddTicks(GetTimestamp())) + _DateShift;

    /// <summary>Sets the current date in UTC, from which it runs on. Game time, real time and the timers are not affected.</summary>
    public void SetDate(DateTime date) => _DateShift += date - UtcNow;

    /// <summary>Starts a frame. Game time advances at most as far as the fixed steps can catch up.</summary>
    public void Advance(double realSeconds)
    {
        if (_PauseSkippers > 0)
            realSeconds = Math.Min(realSeconds, MaxFrameSeconds);
        double gameSeconds = Math.Min(realSeconds * TimeScale, MaxFrameSeconds);
        Frame++;
        RealTime += realSeconds;
        GameTime += gameSeconds;
        RealDeltaTime = (float)realSeconds;
        FrameDeltaTime = (float)gameSeconds;
        _UnsteppedSeconds += gameSeconds;
    }

    /// <summary>
    /// Until the result is disposed, real time also skips what game time cannot catch up with, such as the computer's sleep.
    /// </summary>
    public IDisposable SkipPauses()
    {
        _PauseSkippers++;
        return new PauseSkipper(this);
    }

    /// <summary>Starts the next fixed step that is due, or leaves the last one and returns false.</summary>
    public bool NextFixedStep()
    {
        InFixedStep = _UnsteppedSeconds >= FixedStepSeconds - Tolerance;
        if (InFixedStep)
            _UnsteppedSeconds -= FixedStepSeconds;
        return InFixedStep;
    }

    /// <summary>Calls back once after this many real seconds, unless the result is disposed earlier.</summary>
    public IDisposable After(double realSeconds, Action callback) =>
        CreateTimer(_ => callback(), null, TimeSpan.FromSeconds(realSeconds), Timeout.InfiniteTimeSpan);

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new ClockTimer(this, callback, state);
        timer.Change(dueTime, period);
        return timer;
    }

    /// <summary>Calls the timers that are due, earliest first, each at most once a frame.</summary>
    public void RunTimers()
    {
        while (TakeDueTimer() is { } timer)
        {
            try
            {
                timer.Callback(timer.State);
            }
            catch (Exception exception)
            {
                Log.Once("A timer", exception);
            }
        }
    }

    ClockTimer? TakeDueTimer()
    {
        lock (_Timers)
        {
            ClockTimer? first = null;
            foreach (var timer in _Timers)
            {
                if (timer.Due <= RealTime + Tolerance && timer.SetInFrame < Frame && (first is null || timer.Due < first.Due))
                    first = timer;
            }

            if (first is { Period: > 0 })
            {
                first.Due = NextBeat(first.Due, first.Period, RealTime);
                first.SetInFrame = Frame;
            }
            else if (first is not null)
                _Timers.Remove(first);
            return first;
        }
    }

    sealed class PauseSkipper(Clock clock) : IDisposable
    {
        bool _IsDisposed;

        public void Dispose()
        {
            if (!_IsDisposed)
                clock._PauseSkippers--;
            _IsDisposed = true;
        }
    }

    sealed class ClockTimer(Clock clock, TimerCallback callback, object? state) : ITimer
    {
        public TimerCallback Callback => callback;
        public object? State => state;
        public double Due { get; set; }
        public double Period { get; private set; }
        public long SetInFrame { get; set; }

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (clock._Timers)
            {
                clock._Timers.Remove(this);
                Due = clock.RealTime + dueTime.TotalSeconds;
                Period = period.TotalSeconds;
                SetInFrame = clock.Frame;
                if (dueTime != Timeout.InfiniteTimeSpan)
                    clock._Timers.Add(this);
            }

            return true;
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
