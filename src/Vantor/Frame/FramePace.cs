namespace Vantor;

/// <summary>
/// How long to wait so that pictures come evenly. A screen shows each one for whole refreshes: at 144 Hz, 60 pictures a second would stay
/// for two refreshes or for three. So all of them stay for two, the most that leaves at least 60 a second. Times are in seconds of any
/// clock.
/// </summary>
sealed class FramePace
{
    /// <summary>Players choose less than this to save battery. They get no more than that, even if it makes pictures uneven.</summary>
    const int MinSmoothRate = 60;

    /// <summary>
    /// Pictures are this share of a refresh too early, and the screen waits for the rest. One that is too late would leave the picture
    /// before it on the screen for longer.
    /// </summary>
    const double ShareLeftToScreen = 0.01;

    double _Due;

    /// <summary>Pictures a second; below 1 the screen decides.</summary>
    public int WantedRate { get; set; }

    /// <summary>Refreshes a second, or 0 if unknown.</summary>
    public double ScreenRate { get; set; }

    /// <summary>Whether a new picture waits until the screen has shown the last one.</summary>
    public bool WaitsForScreen { get; set; }

    /// <summary>For how many refreshes the screen shows each picture, or 0 if the clock alone decides.</summary>
    int RefreshesPerPicture
    {
        get
        {
            // Screens of 59.94 Hz count as 60.
            int screenRate = (int)Math.Round(ScreenRate);
            if (!WaitsForScreen || screenRate == 0)
                return 0;
            if (WantedRate < 1 || WantedRate >= screenRate)
                return 1;
            return WantedRate >= MinSmoothRate ? screenRate / WantedRate : 0;
        }
    }

    /// <summary>The wait between drawing a picture and showing it. A wait before the drawing, whose time varies, would not do.</summary>
    public double BeforeShowing(double now)
    {
        int refreshes = RefreshesPerPicture;
        if (refreshes == 0)
            return 0;

        // A screen that gets a new picture at each refresh holds the game back by itself. Only drivers that ignore it need the wait, which
        // lets the game be a picture ahead, so that a slow one does not show.
        double lead = refreshes == 1 ? 1 / ScreenRate : 0;
        return Math.Max(UntilDue((refreshes - ShareLeftToScreen) / ScreenRate, now) - lead, 0);
    }

    /// <summary>The wait after a frame whose picture was shown.</summary>
    public double AfterShowing(double now)
    {
        double rate = WantedRate < 1 || (ScreenRate > 0 && ScreenRate < WantedRate) ? ScreenRate : WantedRate;
        return RefreshesPerPicture > 0 || rate <= 0 ? 0 : UntilDue(1 / rate, now);
    }

    /// <summary>The wait until an interval after the last frame was due. Counted from its end, the errors of waits would add up.</summary>
    public double UntilDue(double interval, double now)
    {
        _Due = Math.Max(_Due + interval, now);
        return _Due - now;
    }
}
