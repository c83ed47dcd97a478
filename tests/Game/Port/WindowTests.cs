/*
 * Checks the windows service, the gates in front of it and the keys that reach windows, all on a
 * booted game. Most tests open dialogs under short names with Open, and the constructor's handlers
 * write each opening (+) and closing (-) to a story, where a result adds the name with an
 * exclamation mark. Comparing the story with a string therefore checks the order of events and not
 * only the final state. The gate tests use a list of asked requests in the same way.
 */
using Quill.Composition;
using Quill.Tasks;
using Quill.UI.Windows;
using Vantor.Controls;
using Vantor.Interface;
using Zeph.Shop;
using Zeph.UI;
using Zeph.UI.Windows;
using static Zeph.UI.Windows.DialogWindow;

namespace Zeph.Tests.Port;

public sealed class WindowTests : IDisposable
{
    readonly BootedGame _Game = new BootedGame().CloseWindows();
    readonly IWindowsService _Windows;
    /// <summary>
    /// From window id to the short name used in a test. While Open is scheduling, a placeholder key
    /// holds the name of the window whose id is not known yet.
    /// </summary>
    readonly Dictionary<string, string> _Names = [];
    readonly List<string> _Story = [];

    public WindowTests()
    {
        // The fields are set up before this body runs, so the greeting windows are gone by now and
        // leave no trace in the story.
        _Windows = _Game.Get<IWindowsService>();
        _Windows.WindowOpened += (id, _) => _Story.Add("+" + NameOf(id));
        _Windows.WindowClosed += (id, _) => _Story.Add("-" + NameOf(id));
    }

    string Story => string.Join(' ', _Story);

    public void Dispose() => _Game.Dispose();

    /// <summary>
    /// A step opens a window (lower case ordinary, upper case modal, with a priority), closes one (-) or goes back (&lt;).
    /// </summary>
    [Theory]
    [InlineData("c a50 b99 -c -b", "+c -c c! +b -b b! +a")]
    [InlineData("c a b -c", "+c -c c! +a")]
    [InlineData("a b M -a -M", "+a +M -a a! -M M! +b")]
    [InlineData("M N O -N -O -M", "+M +N +O -N -O O! -M M!")]
    [InlineData("a b c -b -a", "+a -b -a a! +c")]
    [InlineData("M a < < <", "+M +a -a a! -M M!")]
    public void Windows_open_and_close_in_their_order(string steps, string story)
    {
        // In the first case c opens at once while a (50) and b (99) wait. Closing c gives "-c c!"
        // and then "+b", as the higher priority goes first, and a follows when b closes. With
        // equal priorities the older one goes first. In "a b c -b -a" the window b is closed while
        // it waits: that is reported as "-b", but its result is not called, so there is no "b!".
        foreach (string step in steps.Split(' '))
        {
            if (step == "<")
                _Game.Tap(Key.Escape, thenWait: 0);
            else if (step[0] == '-')
                _Windows.CloseWindow(IdOf(step[1..]));
            else
                Open(step[..1], WindowsParameters.Default with { Modal = char.IsUpper(step[0]), Priority = int.Parse("0" + step[1..]) });
        }

        Assert.Equal(story, Story);
    }

    [Theory, InlineData(ButtonType.Green, WindowResult.Ok), InlineData(ButtonType.Red, WindowResult.Cancel)]
    public void Enter_agrees_unless_that_cannot_be_undone(ButtonType ok, WindowResult expected)
    {
        WindowResult? answer = null;
        _Windows.ScheduleWindowOpening<DialogWindow, WindowResult, SetupData>(
            WindowsParameters.Default, new SetupData("", "?", OkButtonType: ok), result => answer = result);
        _Game.App.Step(3);
        _Game.Tap(Key.Enter, thenWait: 0);
        // The answer starts as null, so an Enter that does nothing fails as well. A red OK button
        // makes Enter answer Cancel.
        Assert.Equal(expected, answer);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Keys_reach_nothing_below_a_message(bool coversWindow)
    {
        _Game.Open<ShopUIState>();
        if (coversWindow)
            Open("a", WindowsParameters.Default);
        _Game.Wait();
        MessageScreen.Show("", "", "", new Choice("Aye"));
        foreach (var key in (ReadOnlySpan<Key>)[Key.Escape, Key.E, Key.Space])
            _Game.Tap(key);
        // None of the three keys may close the window or leave the shop while the message is up.
        Assert.Equal((true, coversWindow), (_Game.Screen is ShopUIState, _Windows.AnyWindow));

        // The first Enter takes away only the message. The second reaches the window below it, if
        // there is one.
        _Game.Tap(Key.NumpadEnter);
        Assert.Equal((null, coversWindow), (_Game.Message, _Windows.AnyWindow));
        _Game.Tap(Key.NumpadEnter);
        Assert.False(_Windows.AnyWindow);
    }

    [Fact]
    public void A_dialog_has_the_usual_words_where_it_is_given_none()
    {
        _Windows.ScheduleWindowOpening(typeof(DialogWindow), WindowsParameters.Default, new SetupData("", "Sink her?"));
        var texts = _Windows.GetActiveWindow()!.Object.FindAll<Text>(Scope.Descendants).Select(text => text.Value);
        Assert.Equal(["Warning", "Sink her?", "Cancel", "OK"], texts.Where(text => text.Length > 0));
    }

    [Fact]
    public void The_back_key_stops_at_a_window_that_refuses_it()
    {
        Open("a", WindowsParameters.Default);
        Open("C", WindowsParameters.DefaultCritical);
        _Game.Tap(Key.Escape);
        // The refused Escape must not fall through either: a, which lies below and would accept
        // it, stays open.
        Assert.Equal("+a +C", Story);
    }

    [Fact]
    public void The_back_key_also_closes_windows_that_are_older_than_the_port()
    {
        using var game = new BootedGame(beforeTask: task =>
        {
            // The hook sees each startup task, and the condition lets only the one for
            // EscapeUIService into the loop. Two windows are thus scheduled before that service
            // exists, and it must find them without having seen them open.
            for (int windows = 0; task is RegisterAndLoadService<EscapeUIService> && windows < 2; windows++)
                CompositionRoot.Container.Require<IWindowsService>().ScheduleWindowOpening(
                    typeof(ForceWarningWindow), WindowsParameters.DefaultModal,
                    new ForceWarningWindow.SetupData("", "", "", ButtonType.Blue, ""));
        });
        Assert.NotNull(game.Window<ForceWarningWindow>());
        game.EscapeFromWindows();
    }

    [Fact]
    public void A_failing_result_or_setup_holds_up_no_other_window()
    {
        Open("a", WindowsParameters.Default, _ => throw new InvalidOperationException());
        // The number 7 is no SetupData, so the setup fails once this window's turn comes. It waits
        // behind a, which leaves time to enter its name by hand.
        _Names[_Windows.ScheduleWindowOpening(typeof(DialogWindow), WindowsParameters.Default, setupData: 7)!] = "broken";
        Open("c", WindowsParameters.Default);

        Assert.ThrowsAny<Exception>(() => _Windows.CloseWindow(IdOf("a")));

        // The exception reaches the caller of CloseWindow, yet the queue moves on: the broken
        // window is reported closed without ever being reported open, and c follows.
        Assert.Equal("+a -a -broken +c", Story);
    }

    [Fact]
    public void A_kept_window_is_used_again_with_a_fresh_result()
    {
        List<WindowResult> results = [];
        Open("a", WindowParameters.Default with { Only = true }, results.Add);
        // With Only set, a second window of the class is refused while the first is there, and the
        // returned id is null.
        Assert.Null(_Windows.ScheduleWindowOpening(typeof(DialogWindow), WindowParameters.Default with { Only = true }, null));
        var window = (DialogWindow)_Windows.GetActiveWindow()!;
        _Game.App.Step(26);
        Assert.Equal(1, window.CanvasGroup.Alpha);
        window.OkButton!.Click();
        // The second click comes while the window is closing and must not add another result.
        window.OkButton.Click();
        _Game.App.Step(30);

        Open("b", WindowParameters.Default, results.Add);
        // The same instance comes back, so a state left from the first use, such as the Ok or the
        // closing, would show up in the results below.
        Assert.Same(window, _Windows.GetActiveWindow());
        _Game.Tap(Key.Escape);

        Assert.Equal([WindowResult.Ok, WindowResult.Cancel], results);
    }

    [Fact]
    public void A_gate_shows_the_lowest_priority_first_when_nothing_else_is_open_and_outlives_a_refused_window()
    {
        var gates = _Game.Get<UIWindowGatesService>();
        gates.AddGate("gate");
        List<int> asked = [];
        // Registered out of order on purpose: the gate has to ask 49, then 50, then 51.
        foreach (int priority in (int[])[51, 49, 50])
            RequestAtGate(() => Ask(priority), WindowsParameters.Default with { Priority = priority, Only = priority == 49 });

        Open("a", WindowsParameters.Default);
        gates.ActivateGate("gate");
        // Activating twice while a is open asks nothing yet, and must not ask any request twice
        // later.
        gates.ActivateGate("gate");
        _Game.App.Step(3);
        Assert.Empty(asked);

        // Closing a lets 49 be asked. Its Ask opens "in the way", so the gate's own window, which
        // is marked Only, is refused. The next Escape closes the one in the way, and the gate must
        // still go on to 50.
        _Game.Tap(Key.Escape);
        Assert.Equal([49], asked);
        _Game.Tap(Key.Escape);
        Assert.Equal([49, 50], asked);
        _Game.Tap(Key.Escape);
        Assert.Equal([49, 50, 51], asked);

        bool Ask(int priority)
        {
            asked.Add(priority);
            if (priority == 49)
                Open("in the way", WindowsParameters.Default);
            return true;
        }
    }

    [Fact]
    public void A_gate_that_must_wait_lets_only_urgent_windows_through()
    {
        var gates = _Game.Get<UIWindowGatesService>();
        bool mustWait = true;
        gates.AddGate("gate", () => mustWait);
        List<bool> asked = [];
        foreach (bool isUrgent in (bool[])[false, true])
            RequestAtGate(() => Ask(isUrgent), WindowsParameters.Default, isUrgent);

        gates.ActivateGate("gate");
        _Game.App.Step(3);
        // Closes the urgent request's window, so that from here only the gate's condition holds
        // back the other request.
        _Game.Tap(Key.Escape);
        Assert.Equal([true], asked);

        // The gate is not activated again: the earlier activation must outlast the wait.
        mustWait = false;
        _Game.App.Step(3);
        Assert.Equal([true, false], asked);

        bool Ask(bool isUrgent)
        {
            asked.Add(isUrgent);
            return true;
        }
    }

    [Fact]
    public void An_awaited_window_resumes_its_routine_once()
    {
        var waiter = new WindowWaiterWrapper();
        int resumed = 0;
        Open("a", WindowsParameters.Default, _ => waiter.Invoke());
        Await();
        _Game.App.Step(5);
        Assert.Equal(0, resumed);

        _Game.Tap(Key.Escape);
        // Invoked once by the result of a and once more here, but the routine may resume only
        // once.
        waiter.Invoke();

        Assert.Equal(1, resumed);

        async void Await()
        {
            await waiter;
            resumed++;
        }
    }

    void RequestAtGate(Func<bool> ask, WindowParameters parameters, bool isUrgent = false) =>
        _Game.Get<UIWindowGatesService>().RegisterWindowRequest("gate", new UIWindowGateRequest(
            typeof(DialogWindow), _ => ask(), parameters, new SetupData("", ""), _ => { }, isUrgent));

    /// <summary>
    /// Throws if no window or more than one has the name, so names within a test must be unique.
    /// </summary>
    string IdOf(string name) => _Names.Single(each => each.Value == name).Key;

    /// <summary>A window that opens at once does so before its id is known here.</summary>
    string NameOf(string id) => _Names.GetValueOrDefault(id) ?? _Names.GetValueOrDefault("", "?");

    void Open(string name, WindowParameters parameters, Action<WindowResult>? result = null)
    {
        // The opening event can fire inside the call below, before the id is returned, and NameOf
        // then falls back to this entry. A refused window returns a null id, which the dictionary
        // rejects with an exception, so Open is only for windows that are accepted.
        _Names[""] = name;
        string id = _Windows.ScheduleWindowOpening<DialogWindow, WindowResult, SetupData>(
            parameters, new SetupData(name, "?"), result ?? (_ => _Story.Add(name + "!")))!;
        _Names.Remove("");
        _Names[id] = name;
    }
}
