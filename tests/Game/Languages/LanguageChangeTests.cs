using Quill.Localization;
using Quill.Protocol.Configs;
using Zeph.Online.Backend;
using Zeph.Startup;
using Zeph.Tests.Port;

namespace Zeph.Tests.Languages;

/// <summary>The language is changed in the middle of a game, to one that reveals words from outside the texts.</summary>
public sealed class LanguageChangeTests : IDisposable
{
    readonly MarkedLanguage _Language = new();

    [Fact]
    public void No_screen_of_the_port_keeps_words_of_the_language_before()
    {
        var options = new AppOptions { Date = PortStops.Date, Content = _Language.Files };
        using var game = new BootedGame(new StartOptions(FirstContext.Menu), FilledProfile.Fill, options);
        foreach (var stop in PortStops.All)
            Visit(game, stop);

        LocalizationService.Current.CurrentLocale = MarkedLanguage.Locale;
        string[] fromElsewhere = [game.Get<AccountInfoService>().Nickname, .. PortStops.OwnWords];
        List<string> strays = [];
        foreach (var stop in PortStops.All)
        {
            Visit(game, stop);
            strays.AddRange(MarkedLanguage.Strays(game.App, fromElsewhere).Select(stray => $"{stop.Name}: {stray}"));
        }

        Assert.True(strays.Count == 0, string.Join('\n', strays.Distinct()));
    }

    [Fact]
    public void The_screen_of_a_battle_changes_its_language_at_once()
    {
        var options = new AppOptions { Content = _Language.Files };
        using var battle = new TestBattle(new StartOptions(FirstContext.TestDrive), options);
        battle.Wait(2);

        LocalizationService.Current.CurrentLocale = MarkedLanguage.Locale;
        battle.Wait(2);

        var strays = MarkedLanguage.Strays(battle.App, [.. battle.Get<PlayerConfigs>().Players.Select(player => player.Nickname)]);
        Assert.True(strays.Count == 0, string.Join('\n', strays.Distinct()));
    }

    public void Dispose() => _Language.Dispose();

    static void Visit(BootedGame game, PortStop stop)
    {
        game.Visit(stop);
        game.Wait(1);
    }
}
