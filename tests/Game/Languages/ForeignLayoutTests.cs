using Quill.Localization;
using TamberLib.Localization;
using Zeph.Startup;
using Zeph.Tests.Port;

namespace Zeph.Tests.Languages;

public sealed class ForeignLayoutTests
{
    const float SecondsToFollow = 0.1f;

    /// <summary>In the smallest window, where words are tightest.</summary>
    [Fact]
    public void Every_language_fits_every_screen_of_the_port()
    {
        string[] locales = [.. Enum.GetValues<Language>().Select(LocalizationService.GetLanguageName)];
        using var game = new BootedGame(new StartOptions(FirstContext.Menu), FilledProfile.Fill, new AppOptions { Date = PortStops.Date });
        game.App.ScreenSize = new Vector2(1280, 720);
        List<string> faults = [];
        foreach (var stop in PortStops.All)
        {
            var visit = game.App.Routines.Start(stop.Visit());
            Assert.True(game.App.RunUntil(() => !visit.IsPending), $"A window does not close before {stop.Name}");
            game.Wait(1.5f);
            foreach (string locale in locales)
            {
                LocalizationService.Current.CurrentLocale = locale;
                game.Wait(SecondsToFollow);
                faults.AddRange(game.App.Interface.LayoutFaults().Select(fault => $"{stop.Name} in {locale}: {fault}"));
            }
        }

        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }
}
