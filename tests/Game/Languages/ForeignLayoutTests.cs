/*
 * Takes a booted game with a filled profile through its screens in each language, and gathers the
 * layout faults that the interface reports at windows with little room. After each change of
 * screen, language or window the game runs on for a while before it is asked for faults, since the
 * layout needs frames to follow. The faults of a whole run go into one list that is asserted at
 * the end, so a single run shows them all, each with the language in which it arose.
 */
using Quill.Localization;
using Quill.Signals;
using TamberLib;
using TamberLib.Fleet.Upgrades;
using TamberLib.Tables.Defs;
using Zeph.Hangar;
using Zeph.Items;
using Zeph.Profile.Challenges;
using Zeph.Profile.Inventory;
using Zeph.Signals;
using Zeph.Startup;
using Zeph.Tests.Port;
using Zeph.UI;

namespace Zeph.Tests.Languages;

public sealed class ForeignLayoutTests
{
    /// <summary>
    /// The first is waited once for each opened screen. The second is waited after each resize, in
    /// the innermost loop, so raising it lengthens the run by languages times windows times
    /// screens.
    /// </summary>
    const float SecondsToOpen = 1.5f, SecondsToFollow = 0.1f;

    /// <summary>
    /// The windows with the least room for words: low ones have larger letters, and those of 4 to 3 the narrowest screens.
    /// </summary>
    static readonly Vector2[] _Windows = [new(1280, 720), new(1024, 768)];

    [Fact]
    public void Every_language_fits_every_screen_of_the_port()
    {
        // Taken from the enum, so a new language is covered here without a change.
        string[] locales = [.. Enum.GetValues<Language>().Select(LocalizationService.GetLanguageName)];
        using var game = new BootedGame(new StartOptions(FirstContext.Menu), FilledProfile.Fill, new AppOptions { Date = PortStops.Date });
        List<string> faults = [];
        foreach (string locale in locales)
        {
            LocalizationService.Current.CurrentLocale = locale;
            game.TellOfMaintenance();
            foreach (var stop in PortStops.All)
            {
                // Many texts are written only when their screen opens.
                game.Visit(stop);
                game.Wait(SecondsToOpen);
                // The screen stays open while the window changes, so each stop is visited once in
                // a language and measured at both sizes.
                foreach (var window in _Windows)
                {
                    game.App.ScreenSize = window;
                    game.Wait(SecondsToFollow);
                    faults.AddRange(game.App.Interface.LayoutFaults().Select(fault => $"{stop.Name} at {window.X:0} in {locale}: {fault}"));
                }
            }
        }

        Findings.AssertNone(faults);
    }

    [Fact]
    public void Every_language_fits_the_slots_of_every_ship_when_all_is_upgraded()
    {
        using var game = new BootedGame(new StartOptions(FirstContext.Menu), FilledProfile.Fill, new AppOptions { Date = PortStops.Date });
        var inventory = game.Get<InventoryService>();
        // The states are filled in place before a screen opens, so that the slots are drawn with
        // full upgrades from the start.
        foreach (var (itemId, state) in game.Get<UpgradeItemModule>().State.States)
        {
            // Upgrades are defined for a subtype and not for a single item, so the item is led
            // back to its template and from there to its subtype. The level is left out of the
            // stats that get upgrades.
            var family = inventory.GetItemSubtype(inventory.GetTemplateId(itemId));
            var stats = game.Get<List<UpgradeDef>>().Where(def => def.ItemSubtype == family && def.StatId != ItemMergeModule.LevelStatId);
            foreach (var def in stats)
                state.FindOrAdd(def.StatId).Upgrades = [.. Enumerable.Repeat(UpgradeType.Normal, UpgradeItemModule.DefaultMaxUpgradeCount)];
        }

        List<string> faults = [];
        foreach (var ship in ShipRoster.ByRank)
        {
            string shipId = inventory.GetFirstOrDefaultItemId(ship.Id)!;
            // The ship must stand in a slot before the screen opens. The first slot that the
            // service gives for it is taken, so the list must have an entry, and the profile must
            // own every ship of the roster.
            game.Get<ShipManageService>().SetShipItem(shipId, game.Get<ShipSlotsEquipmentService>().GetPawnStateByItemId(shipId)[0].Slot.Id);
            Check<ShipManageUIState>(ship.Name);
        }

        // Its cards are lower.
        Check<ShipChooseUIState>("the fleet");
        Findings.AssertNone(faults);

        // Opens the screen once and then changes the language under it, so here the texts must
        // follow while they are shown. The first test opens its screens after the change instead.
        void Check<TScreen>(string shown) where TScreen : UIState
        {
            game.Get<UIPanelService>().SwitchToState<TScreen>(needSaveHistory: false);
            game.Wait(SecondsToOpen);
            foreach (string locale in Enum.GetValues<Language>().Select(LocalizationService.GetLanguageName))
            {
                LocalizationService.Current.CurrentLocale = locale;
                foreach (var window in _Windows)
                {
                    game.App.ScreenSize = window;
                    game.Wait(SecondsToFollow);
                    faults.AddRange(game.App.Interface.LayoutFaults().Select(fault => $"{shown} at {window.X:0} in {locale}: {fault}"));
                }
            }
        }
    }

    [Fact]
    public void The_banner_of_the_highest_count_fits_in_every_language()
    {
        using var game = new BootedGame(new StartOptions(FirstContext.Menu), FilledProfile.Fill, new AppOptions { Date = PortStops.Date });
        // This is the low window, 1280 by 720, where letters are larger. The index ties this test
        // to the order of the array.
        game.App.ScreenSize = _Windows[0];

        // This closes what opens by itself, which the banner may cover.
        game.Visit(PortStops.All[0]);
        game.Wait(1.5f);
        // The challenge with the greatest amount has the widest count. The signal reports that
        // same amount as progress, so both numbers of the count are at their longest.
        var highest = game.Get<Definitions>().BattlePassDailyChallenges.MaxBy(challenge => challenge.CollectAmount)!;
        game.Get<SignalBus>().FireSignal(new ChallengeUpdatedSignal(highest.Id, highest.CollectAmount, true));
        var banner = game.App.Stage.Find<ChallengeNotificationWidget>()!;
        // Another challenge may be shown first, so the wait is for this one by its id.
        game.RunUntil(() => banner.Current?.Def.Id == highest.Id);
        game.Wait(1.2f);

        List<string> faults = [];
        foreach (string locale in Enum.GetValues<Language>().Select(LocalizationService.GetLanguageName))
        {
            LocalizationService.Current.CurrentLocale = locale;
            // Two frames are enough for the labels to follow, and cost far less of the banner's
            // time than a wait in seconds for each language.
            game.App.Step(2);
            faults.AddRange(game.App.Interface.LayoutFaults().Select(fault => $"{locale}: {fault}"));
        }

        // Proves that the banner was still there after the last language. Had it gone, the list of
        // faults could be empty for want of anything to measure.
        Assert.Equal(highest.Id, banner.Current?.Def.Id);
        Findings.AssertNone(faults);
    }
}
