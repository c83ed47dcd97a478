using Zeph.Startup;

namespace Zeph.Tests.Port;

public sealed class EveryScreenTests
{
    static readonly Vector2[] _Sizes = [new(1280, 720), new(1920, 1080), new(2560, 1080)];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Nothing_is_cut_off_or_overlaps_at_any_size(bool ownsEverything)
    {
        var options = new AppOptions { Date = PortStops.Date };
        using var game = new BootedGame(new StartOptions(FirstContext.Menu), ownsEverything ? FilledProfile.Fill : null, options);
        List<string> faults = [];
        foreach (var stop in PortStops.All)
        {
            var visit = game.App.Routines.Start(stop.Visit());
            Assert.True(game.App.RunUntil(() => !visit.IsPending), $"A window does not close before {stop.Name}");
            foreach (var size in _Sizes)
            {
                game.App.ScreenSize = size;
                game.Wait(1.5f);
                faults.AddRange(game.App.Interface.LayoutFaults().Select(fault => $"{stop.Name} at {size.X}x{size.Y}: {fault}"));
            }
        }
        Findings.AssertNone(faults);
    }
}
