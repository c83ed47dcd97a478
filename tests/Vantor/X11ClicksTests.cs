namespace Vantor.Tests;

public sealed unsafe class X11ClicksTests
{
    const int Mouse = 4, SharedPointer = 2;

    [Fact]
    public void The_second_report_of_a_press_passes_only_if_SDL_has_not_taken_the_first()
    {
        Assert.True(Passes(Mouse, 100));
        X11Clicks.MarkTaken();
        Assert.True(Passes(Mouse, 250));
        X11Clicks.MarkTaken();
        Assert.False(Passes(SharedPointer, 100));
        Assert.False(Passes(SharedPointer, 250));

        Assert.True(Passes(Mouse, 400));
        Assert.True(Passes(SharedPointer, 400));
    }

    static bool Passes(int device, nuint time)
    {
        var press = new X11Clicks.Press { Time = time, Device = device, Source = Mouse };
        return X11Clicks.Passes(new X11Clicks.Report { Type = 35, Kind = 4, Press = &press });
    }
}
