namespace Vantor.Tests;

public sealed class FramePaceTests
{
    const int Pictures = 5000;
    const double MinWork = 0.002, MaxWork = 0.005, MaxOversleep = 0.0001;

    /// <summary>A wanted rate below 1 stands for as many pictures as the screen can show.</summary>
    [Theory]
    [InlineData(50, 60, 50)]
    [InlineData(59.94, 60, 59.94)]
    [InlineData(60, 60, 60)]
    [InlineData(75, 60, 75)]
    [InlineData(100, 60, 100)]
    [InlineData(119.88, 60, 59.94)]
    [InlineData(143.98, 60, 71.99)]
    [InlineData(165, 60, 82.5)]
    [InlineData(240, 60, 60)]
    [InlineData(143.98, -1, 143.98)]
    [InlineData(30, 30, 30)]
    public void A_screen_shows_nearly_all_pictures_for_the_same_time(double screenRate, int wantedRate, double rate)
    {
        foreach (int picturesAhead in new[] { 0, 1, 2 })
        {
            var pace = new FramePace { WantedRate = wantedRate, ScreenRate = screenRate, WaitsForScreen = true };
            var screen = new Screen(screenRate, picturesAhead);
            Assert.Equal(rate, MeasureRate(pace, screen.Show), 0.02 * rate);
            Assert.InRange(screen.ShareOfUnevenPictures, 0, 0.03);
        }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_slow_picture_does_not_show_if_others_were_made_ahead(int picturesAhead)
    {
        const double ScreenRate = 60, SlowWork = 0.018;
        var pace = new FramePace { WantedRate = 60, ScreenRate = ScreenRate, WaitsForScreen = true };
        var screen = new Screen(ScreenRate, picturesAhead);
        MeasureRate(pace, screen.Show, SlowWork);
        Assert.InRange(screen.ShareOfUnevenPictures, 0, 0.001);
    }

    [Theory]
    [InlineData(60, 143.98, false, 60)]
    [InlineData(60, 50, false, 50)]
    [InlineData(-1, 75, false, 75)]
    [InlineData(60, 0, true, 60)]
    [InlineData(24, 60, true, 24)]
    [InlineData(30, 143.98, true, 30)]
    [InlineData(-1, 0, true, 2 / (MinWork + MaxWork))]
    public void The_clock_sets_the_pace_where_the_screen_cannot(int wantedRate, double screenRate, bool waitsForScreen, double rate)
    {
        var pace = new FramePace { WantedRate = wantedRate, ScreenRate = screenRate, WaitsForScreen = waitsForScreen };
        Assert.Equal(rate, MeasureRate(pace, show: now => now), 0.02 * rate);
    }

    /// <param name="show">Gets the time at which a picture is ready, and returns when the game can go on.</param>
    /// <param name="slowWork">What every tenth picture takes longer than the others.</param>
    static double MeasureRate(FramePace pace, Func<double, double> show, double slowWork = 0)
    {
        var random = new Random(1);
        double now = 0;
        for (int i = 0; i < Pictures; i++)
        {
            now += MinWork + random.NextDouble() * (MaxWork - MinWork) + (i % 10 == 9 ? slowWork : 0);
            Sleep(pace.BeforeShowing(now));
            now = show(now);
            Sleep(pace.AfterShowing(now));
        }

        return Pictures / now;

        void Sleep(double seconds) => now += seconds > 0 ? seconds + random.NextDouble() * MaxOversleep : 0;
    }

    /// <summary>Shows a new picture with each refresh, if there is one.</summary>
    /// <param name="picturesAhead">How many pictures may wait for their refresh while the game goes on.</param>
    sealed class Screen(double rate, int picturesAhead)
    {
        readonly List<int> _Refreshes = [];

        /// <summary>The share of the pictures that stay for more or fewer refreshes than most.</summary>
        public double ShareOfUnevenPictures
        {
            get
            {
                var durations = _Refreshes.Zip(_Refreshes.Skip(1), (shown, replaced) => replaced - shown).ToList();
                return 1 - (double)durations.CountBy(duration => duration).Max(group => group.Value) / durations.Count;
            }
        }

        public double Show(double now)
        {
            int next = (int)Math.Ceiling(now * rate);
            _Refreshes.Add(_Refreshes.Count > 0 ? Math.Max(next, _Refreshes[^1] + 1) : next);
            return _Refreshes.Count > picturesAhead ? Math.Max(now, _Refreshes[^(1 + picturesAhead)] / rate) : now;
        }
    }
}
