using Quill.UI.Windows;
using Vantor.Controls;
using Vantor.Interface;
using Zeph.Tests.Port;
using Zeph.UI;

namespace Zeph.Tests;

/// <summary>
/// Plays like a person: with the mouse and the keys, and only on what is visible. Only Open, Visit and CloseWindows take a short
/// cut to what a test is about.
/// </summary>
public static class HumanPlayer
{
    /// <summary>Longer than any panel or window needs to come or go.</summary>
    const double TransitionSeconds = 0.4;

    /// <summary>More than ever open one after another.</summary>
    const int MaxWindows = 30;

    extension(BootedGame game)
    {
        public UIState? Screen => game.Get<UIPanelService>().CurrentState;

        /// <summary>Every control that a click could reach now.</summary>
        public List<Selectable> Controls => [.. game.App.Interface.Focus.Reachable()];

        /// <summary>All texts that can be read on the screen now.</summary>
        public List<string> Words =>
            [.. game.App.Stage.FindAll<Text>().Where(text => text.IsRunning && text.RectTransform.Opacity > 0).Select(text => text.Value)];

        /// <summary>The open window of a class, if any; a closed window that still fades does not count.</summary>
        public T? Window<T>() where T : WindowBase => game.App.Stage.FindAll<T>()
            .Find(window => window.Id.Length > 0 && window is { IsRunning: true, WindowIsClosing: false });

        /// <summary>The window that takes the keys, which must be of this class.</summary>
        public T InFront<T>() where T : WindowBase
        {
            game.App.Step(2);
            return Assert.IsType<T>(game.Get<IWindowsService>().GetActiveWindow());
        }

        public void Wait(double seconds = TransitionSeconds) => game.App.RunFor(seconds);

        /// <summary>Goes straight to a screen.</summary>
        public void Open<TState>() where TState : UIState
        {
            game.Get<UIPanelService>().SwitchToState<TState>(needSaveHistory: true);
            game.Wait();
        }

        /// <summary>Goes to a screen or window of the port that the tests can reach.</summary>
        public void Visit(PortStop stop)
        {
            var visit = game.App.Routines.Start(stop.Visit());
            game.RunUntil(() => !visit.IsPending, awaited: stop.Name);
        }

        /// <summary>Clicks the one reachable control that shows this text or whose object has this name.</summary>
        public void Click(string textOrName) => game.Click(Assert.Single(game.Controls, control =>
            control.Object.Name == textOrName || control.Object.FindAll<Text>(Scope.Descendants).Exists(text => text.Value == textOrName)));

        /// <summary>Scrolls to the element and clicks its middle; fails if something covers it.</summary>
        public void Click(IElement element, double thenWait = TransitionSeconds)
        {
            var target = element.RectTransform;
            target.Object.Find<ScrollView>(Scope.Ancestors)?.Reveal(target, atOnce: true);
            game.App.Step();
            var hit = game.App.Interface.HitAt(target.WorldRect.Center);
            Assert.True(hit?.Object.IsWithin(target.Object), $"A click on {target} reaches {hit?.ToString() ?? "nothing"}");
            game.App.Input.MoveMouse(target.WorldRect.Center);
            game.Tap(MouseButton.Left, thenWait);
        }

        /// <summary>Presses a key for a frame.</summary>
        public void Tap(Key key, double thenWait = TransitionSeconds) => game.Tap(game.App.Input[key], thenWait);

        public void Tap(PadButton button, double thenWait = TransitionSeconds) => game.Tap(game.App.Input[button], thenWait);

        public void Tap(MouseButton button, double thenWait = TransitionSeconds) => game.Tap(game.App.Input[button], thenWait);

        public void Tap(Control control, double thenWait = TransitionSeconds)
        {
            control.Tap();
            game.App.Step(2);
            game.Wait(thenWait);
        }

        /// <summary>Keeps a key down for some time.</summary>
        public void Hold(Key key, double seconds) => game.Hold(game.App.Input[key], seconds);

        public void Hold(Control control, double seconds)
        {
            control.Press();
            game.Wait(seconds);
            control.Release();
        }

        /// <summary>Closes every window, also those that open after others.</summary>
        public BootedGame CloseWindows()
        {
            var windows = game.Get<IWindowsService>();
            game.Wait();
            for (int closed = 0; windows.AnyWindow; closed++)
            {
                Assert.True(closed < MaxWindows, $"{windows.GetActiveWindow()?.ToString() ?? "A waiting window"} does not close");
                windows.GetActiveWindow()?.CloseWindow();
                game.Wait();
            }

            return game;
        }

        /// <summary>Presses Escape until no window is left.</summary>
        public void EscapeFromWindows()
        {
            game.Wait();
            for (int presses = 0; game.Get<IWindowsService>().AnyWindow; presses++)
            {
                Assert.True(presses < MaxWindows, "A window does not close");
                game.Tap(Key.Escape);
            }
        }
    }
}
