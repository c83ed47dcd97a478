namespace Zeph.UI;

/// <summary>
/// A screen that comes up under a finger still at work is deaf to it: presses mean nothing there until none has come for so many seconds.
/// </summary>
public sealed class Deafness(float seconds)
{
    double _QuietSince = double.NegativeInfinity;

    public bool IsOn => Clock.Current.RealTime <= _QuietSince + seconds;

    /// <summary>As the screen comes up, and at each press that comes too early.</summary>
    public void Renew() => _QuietSince = Clock.Current.RealTime;

    /// <summary>Answers whether a press counts; one that does not renews the deafness.</summary>
    public bool Hears()
    {
        bool isOn = IsOn;
        if (isOn)
            Renew();
        return !isOn;
    }
}
