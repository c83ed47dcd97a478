using Quill.Composition;
using Quill.Tasks;
using Quill.UI.Windows;
using TamberLib.State.Commands;
using Vantor.Controls;
using Vantor.Devices;
using Zeph.Contexts;
using Zeph.Hangar;
using Zeph.Localization;
using Zeph.Online.Backend;
using Zeph.Profile.Tutorials;
using Zeph.Shell;
using Zeph.Shell.ChangeLog;
using Zeph.Shell.Port;
using Zeph.Shell.Review;
using Zeph.Shell.Settings;

namespace Zeph.Tests.Port;

/// <summary>What the port opens without being asked: news, the question for a rating, and gestures.</summary>
public sealed class PromptTests
{
    [Fact]
    public void The_news_opens_once_for_a_version_and_never_for_a_new_player()
    {
        using var folder = DataFolder.Temporary();
        string path = folder.PathOf("profile");
        Assert.False(SeesNews());
        Assert.False(SeesNews());
        Assert.True(SeesNews(lastVersion: "0.1.0"));
        Assert.False(SeesNews());

        bool SeesNews(string? lastVersion = null)
        {
            using var game = new BootedGame(options: new AppOptions { DataPath = path }, beforeTask: task =>
            {
                if (lastVersion is not null && task is RegisterAndLoadService<ChangeLogService>)
                    App.Current.Preferences.SetString(GameVersionService.LastAppVersionKey, lastVersion);
            });
            bool isSeen = false;
            for (int presses = 0; presses < 10; presses++)
            {
                isSeen |= game.Window<ChangeLogWindow>() is not null;
                game.Tap(Key.Escape);
            }

            return isSeen;
        }
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Nobody_is_asked_for_a_rating_without_a_store_or_after_a_defeat(bool hasStore, bool hasWon)
    {
        using var game = BackFromThirdBattle(hasStore ? new Store() : null, hasWon);
        Assert.Null(game.Window<RateWindow>());
    }

    [Theory]
    [InlineData(4, 0)]
    [InlineData(5, 1)]
    public void Only_five_stars_lead_to_the_store_and_all_are_thanked_and_not_asked_again(int stars, int launches)
    {
        var store = new Store();
        using var game = BackFromThirdBattle(store, hasWon: true);
        var window = game.InFront<RateWindow>();
        game.Tap(Key.Enter);
        Assert.False(window.WindowIsClosing);

        game.Click(window.StarController.Stars[stars - 1]);
        game.Tap(Key.Enter);
        if (game.Window<RateConfirmWindow>() is { WindowIsClosing: false })
            game.Tap(Key.Enter);

        Assert.IsType<RateThanksWindow>(game.Get<IWindowsService>().GetActiveWindow());
        Assert.Equal(launches, store.Launches);
        Assert.False(game.Get<StoreReviewService>().CheckReviewWindowOpenConditions());
    }

    [Theory]
    [InlineData(4, true)]
    [InlineData(5, false)]
    public void A_prompt_points_at_its_button_for_a_new_player_and_leaves_with_the_screen(int battles, bool points)
    {
        using var game = new BootedGame().CloseWindows();
        CountBattles(battles);
        using var prompt = new MenuToBattlePromptController();
        CompositionRoot.Container.Inject(prompt);
        prompt.Load();

        game.Wait(2);
        Assert.Equal(points, prompt.GestureHint is not null);
        if (prompt.GestureHint is not { } hint)
            return;
        Assert.True(game.Get<MainPanel>().PlayButton.RectTransform.Covers(hint.Transform.Position.AsVector2()));
        game.Open<SettingsUIState>();
        Assert.False(hint.Object.Active);
    }

    [Fact]
    public void Gestures_hide_and_return_with_the_interface_and_are_used_again()
    {
        using var game = new BootedGame().CloseWindows();
        var manager = game.Get<GestureHintManager>();
        game.Open<ShipChooseUIState>();
        var first = manager.ShowGesture(Constants.Gestures.HandClickHint, Vector3.Zero);

        game.Click(game.Get<MenuHideUIService>().Button);
        var second = manager.ShowGesture(Constants.Gestures.HandClickHint, Vector3.Zero);
        Assert.Equal((false, false, 1), (first.Object.Active, second.Object.Active, game.Controls.Count));
        Assert.NotSame(first, second);

        first.Hide();
        game.Tap(Key.Escape);
        Assert.IsType<ShipChooseUIState>(game.Screen);
        Assert.Equal((false, true), (first.Object.Active, second.Object.Active));
        Assert.Same(first, manager.GetGesture(Constants.Gestures.HandClickHint));
    }

    static void CountBattles(int battles)
    {
        for (int i = 0; i < battles; i++)
            SharedLogicCommand.ZephPlayerInfoModule.IncrementPlayersBattles();
    }

    static BootedGame BackFromThirdBattle(Store? store, bool hasWon)
    {
        var game = new BootedGame().CloseWindows();
        game.App.Device.Reviews = store ?? game.App.Device.Reviews;
        CountBattles(3);
        game.Get<BattlesInfoService>().BattleEnd(hasWon);
        game.ReturnToPort();
        game.Wait();
        return game;
    }

    sealed class Store : IReviews
    {
        public int Launches { get; private set; }

        public Operation<string?> RequestFlow() => Done<string?>("flow");

        public Operation<bool> Launch(string flow)
        {
            Launches++;
            return Done(true);
        }

        static Operation<T> Done<T>(T result)
        {
            var operation = new Operation<T>();
            operation.Complete(result);
            return operation;
        }
    }
}
