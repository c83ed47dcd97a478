using Quill.UI.Windows;
using Vantor.Controls;
using Vantor.Interface;
using Zeph.UI;

namespace Zeph.Tests;

/// <summary>Plays the port like a person: only with the mouse and the keys, and only on what is visible.</summary>
public static class PortPlayer
{
    /// <summary>Longer than any panel or window needs to come or go.</summary>
    const float TransitionSeconds = 0.4f;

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

        public void Wait(float seconds = TransitionSeconds) => game.App.RunFor(seconds);

        /// <summary>Goes straight to a screen.</summary>
        public void Open<TState>() where TState : UIState
        {
            game.Get<UIPanelService>().SwitchToState<TState>(needSaveHistory: true);
            game.Wait();
        }

        /// <summary>Clicks the one reachable control that shows this text or whose object has this name.</summary>
        public void Click(string textOrName) => game.Click(Assert.Single(game.Controls, control =>
            control.Object.Name == textOrName || control.Object.FindAll<Text>(Scope.Descendants).Exists(text => text.Value == textOrName)));

        /// <summary>Scrolls to the element and clicks its middle; fails if something covers it.</summary>
        public void Click(IElement element, float thenWait = TransitionSeconds)
        {
            var target = element.RectTransform;
            target.Object.Find<ScrollView>(Scope.Ancestors)?.Reveal(target, atOnce: true);
            game.App.Step();
            var hit = game.App.Interface.HitAt(target.WorldRect.Center);
            Assert.True(hit?.Object.IsWithin(target.Object), $"A click on {target} reaches {hit?.ToString() ?? "nothing"}");
            game.App.Input.MoveMouse(target.WorldRect.Center);
            game.Press(game.App.Input[MouseButton.Left], thenWait);
        }

        public void Press(Key key, float thenWait = TransitionSeconds) => game.Press(game.App.Input[key], thenWait);

        public void Press(Control button, float thenWait = TransitionSeconds)
        {
            button.Press();
            game.App.Step();
            button.Release();
            game.App.Step();
            game.Wait(thenWait);
        }

        /// <summary>Presses Escape until the windows that greet a player are gone.</summary>
        public void CloseWindows()
        {
            game.Wait();
            for (int presses = 0; game.Get<IWindowsService>().AnyWindow; presses++)
            {
                Assert.True(presses < 30, "A window does not close");
                game.Press(Key.Escape);
            }
        }
    }
}
