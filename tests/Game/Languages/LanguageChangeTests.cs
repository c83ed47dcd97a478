/*
 * Changes a running game to the marked locale and looks for texts that still hold words outside
 * the marks. Each game is booted with the content files of the marked language, because the locale
 * has texts only there. The screens are brought up before the change, so that what they wrote in
 * the earlier language has a chance to remain. Names that are rightly left unmarked are handed to
 * the search as allowed.
 */
using Quill.Localization;
using Quill.Protocol.Configs;
using Vantor.Controls;
using Zeph.Bots;
using Zeph.Hud;
using Zeph.Online.Backend;
using Zeph.Startup;
using Zeph.Tests.Port;

namespace Zeph.Tests.Languages;

/// <summary>The language is changed in the middle of a game, to one that reveals words from outside the texts.</summary>
public sealed class LanguageChangeTests : IDisposable
{
    /// <summary>
    /// The test framework makes a new instance for each test, so each has its own copy of the
    /// content. The copy is disposed after the test method ends, when its game is already gone.
    /// </summary>
    readonly MarkedLanguage _Language = new();

    [Fact]
    public void No_screen_of_the_port_keeps_words_of_the_language_before()
    {
        var options = new AppOptions { Date = PortStops.Date, Content = _Language.Files };
        using var game = new BootedGame(new StartOptions(FirstContext.Menu), FilledProfile.Fill, options);
        // This first round lets every screen write its texts in the earlier language. Without it
        // the screens would open for the first time after the change and could keep nothing.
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

    [Theory]
    [InlineData(FirstContext.TestDrive)]
    [InlineData(FirstContext.Tutorial)]
    public void The_screen_of_a_battle_changes_its_language_at_once_with_the_names_of_bots(FirstContext context)
    {
        using var battle = new BootedGame(new StartOptions(context), options: new AppOptions { Content = _Language.Files });
        battle.Wait(8);
        // Pressed before the change, so whatever the key brings up is already there and has to
        // change in place.
        battle.App.Input[Key.Tab].Press();
        battle.Wait(0.5);

        LocalizationService.Current.CurrentLocale = MarkedLanguage.Locale;
        battle.Wait(2);

        var strays = MarkedLanguage.Strays(battle.App, battle.Get<AccountInfoService>().Nickname);
        Assert.True(strays.Count == 0, string.Join('\n', strays.Distinct()));
        // The names are checked in the configs as well as on the screen, since a bot's name is a
        // text of the language and so begins with the mark.
        var bots = battle.Get<PlayerConfigs>().Players.FindAll(player => player.IsBot);
        Assert.All(bots, bot => Assert.StartsWith("«", bot.Nickname));
    }

    /// <summary>The result is filled when the ship is lost, and may be opened much later.</summary>
    [Fact]
    public void The_result_is_in_the_language_that_was_chosen_while_watching()
    {
        using var battle = new TestBattle(new StartOptions(FirstContext.TeamBattle), new AppOptions { Content = _Language.Files });
        battle.Get<AIService>().BlockAttack = true;
        battle.Hurt(battle.OwnPlayer);
        battle.RunUntil(() => battle.Screen is ObserverUIState, limitSeconds: 15);

        // The change must fall between the loss of the ship, which fills the result, and the click
        // that opens it.
        LocalizationService.Current.CurrentLocale = MarkedLanguage.Locale;
        battle.Wait(1);
        // The button is sought by its marked label, so the click also needs the button to have
        // changed its language.
        battle.Click("«View result»");
        battle.Wait(4);

        // Read after the change, because bots have other names by then. Only strays with the
        // result in their path count, as the rest of the battle's screen has its own test.
        string[] captains = [.. battle.Get<PlayerConfigs>().Players.Select(player => player.Nickname)];
        var strays = MarkedLanguage.Strays(battle.App, captains).FindAll(stray => stray.Contains("/Result/", StringComparison.Ordinal));
        Assert.True(strays.Count == 0, string.Join('\n', strays));
    }

    public void Dispose() => _Language.Dispose();

    static void Visit(BootedGame game, PortStop stop)
    {
        game.Visit(stop);
        game.Wait(1);
    }
}
