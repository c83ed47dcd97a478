using Quill.Composition;
using Quill.UI.Windows;
using Vantor.Controls;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.Profile.Inventory;
using Zeph.Shell.Port;
using Zeph.Startup;
using Zeph.UI;

namespace Zeph.Tests.Port;

/// <summary>
/// Presses whatever can be seen in the port, too fast and twice over. It does not know the screens, so new ones need no preparation. A
/// control that has led out of the port once is not pressed again.
/// </summary>
sealed class Monkey(int seed, bool ownsEverything) : IDisposable
{
    const int PressesBetweenWalksHome = 250, PressesBetweenDates = 60, RememberedPresses = 25, FramesOfDoubleClick = 5;

    static readonly int[] _FramesAfterPress = [0, 0, 1, 2, 3, 6, 18];

    /// <summary>Long enough to end gifts' waits, shops, offers, seasons and holidays under whatever is open.</summary>
    static readonly int[] _HoursAhead = [1, 4, 22, 24, 24 * 4, 24 * 15];

    static readonly Key[] _Keys = [Key.Escape, Key.Escape, Key.Escape, Key.Escape, Key.Tab, Key.DownArrow, Key.RightArrow, Key.Q, Key.E];

    readonly Random _Dice = new(seed);
    readonly HashSet<string> _WaysOut = [];
    readonly Queue<string> _Trail = [];
    BootedGame _Game = Boot(seed, ownsEverything);

    /// <summary>The classes of all screens and windows that it has been on.</summary>
    public SortedSet<string> Visited { get; } = [];

    Input Input => _Game.App.Input;
    IWindowsService Windows => _Game.Get<IWindowsService>();

    public void Press(int times)
    {
        for (int press = 1; press <= times; press++)
        {
            string what = PressSomething();
            _Trail.Enqueue(what);
            if (_Trail.Count > RememberedPresses)
                _Trail.Dequeue();
            _Game.App.Step(Pick(_FramesAfterPress));
            ComeBackIfGone(what);
            Check(_Game.Log.Errors.Count == 0, string.Join('\n', _Game.Log.Entries.Where(entry => entry.Level == LogLevel.Error)));
            Visited.Add(((object?)Windows.GetActiveWindow() ?? _Game.Screen!).GetType().Name);
            if (press % PressesBetweenWalksHome == 0)
                WalkHome();
        }
    }

    public void Dispose() => _Game.Dispose();

    static BootedGame Boot(int seed, bool ownsEverything) => new(
        new StartOptions(FirstContext.Menu), ownsEverything ? FilledProfile.Fill : null,
        new AppOptions { Seed = seed, Date = PortStops.Date });

    static string NameOf(Selectable control) =>
        $"{control.Object.Find<ScreenWidget>(Scope.Ancestors)?.GetType().Name} {control.Object.Name} {(control as Button)?.Caption?.Value}";

    T Pick<T>(IReadOnlyList<T> options) => options[_Dice.Next(options.Count)];

    string PressSomething()
    {
        if (_Dice.Next(PressesBetweenDates) == 0)
        {
            int hours = Pick(_HoursAhead);
            _Game.AdvanceDate(TimeSpan.FromHours(hours));
            return $"{hours} hours pass, to {_Game.App.Clock.UtcNow:d}";
        }

        var controls = _Game.Controls.FindAll(control => !_WaysOut.Contains(NameOf(control)));
        if (controls.Count == 0 || _Dice.Next(8) == 0)
        {
            var key = Pick(_Keys);
            _Game.Tap(key, thenWait: 0);
            return $"the key {key}";
        }

        var target = Pick(controls);
        string name = NameOf(target);
        target.Object.Find<ScrollView>(Scope.Ancestors)?.Reveal(target.RectTransform, atOnce: true);
        Input.MoveMouse(target.RectTransform.WorldRect.Center);
        if (_Dice.Next(4) == 0)
            ClickTwice(name);
        else
            _Game.Tap(MouseButton.Left, thenWait: 0);
        return name;
    }

    void ClickTwice(string name)
    {
        var inventory = _Game.Get<InventoryService>();
        bool first = Pays();
        _Game.App.Step(_Dice.Next(FramesOfDoubleClick));
        Check(!(Pays() && first), $"A double click on {name} was paid twice.");

        bool Pays()
        {
            long[] before = Purse();
            _Game.Tap(MouseButton.Left, thenWait: 0);
            return Purse().Zip(before).Any(amount => amount.First < amount.Second);
        }

        long[] Purse() => [.. Constants.Currency.AnalyticCurrencies.Select(inventory.GetInventoryItemCount)];
    }

    void ComeBackIfGone(string by)
    {
        if (!_Game.App.IsQuitting && !_Game.Get<CompositionRoot>().SwitchInProgress)
            return;
        _WaysOut.Add(by);
        if (!_Game.App.IsQuitting)
        {
            _Game.Settle();
            _Game.ReturnToPort();
            return;
        }

        _Game.Dispose();
        _Game = Boot(seed, ownsEverything);
    }

    /// <summary>A window that Escape does not close must have a button that does.</summary>
    void WalkHome()
    {
        for (int step = 0; Windows.AnyWindow || _Game.Screen is not PortUIState; step++)
        {
            Check(step < 60, $"There is no way home from {Windows.GetActiveWindow()} on {_Game.Screen}.");
            _Game.Tap(Key.Escape);
            if (step % 4 == 3 && Windows.AnyWindow)
                ComeBackIfGone(PressSomething());
        }

        // A store that is set to be slow covers the port until it delivers, and no longer.
        if (_Game.Get<Quill.Shop.IAPService>().IsPurchasing)
            _Game.Wait((float)Zeph.Shop.TestStore.SlowSeconds);
        _Game.Wait();
        Check(Windows.AnyWindow || _Game.Get<Shell.Port.MainPanel>().PlayButton.IsReachable, "Something is left covering the port.");
    }

    void Check(bool holds, string otherwise) => Assert.True(holds, holds ? "" : $"{otherwise}\nAfter:\n  {string.Join("\n  ", _Trail)}");
}
