/*
 * Sets up a log, an app and a canvas, in that order, and offers helpers that use the canvas as a
 * player would. The helpers act on App.Input without the queue and step the app themselves, so
 * their effect can be checked on return.
 */
using Vantor.Controls;
using Vantor.Interface;

namespace Vantor.Tests.Interface;

/// <summary>
/// A screen of 1920 by 1080 without a window, used through the same input as a player's. Nothing may be logged as an error.
/// </summary>
public abstract class ScreenTest : IDisposable
{
    protected ScreenTest() => Screen = Ui.Screen("Screen");

    protected StrictLog Logged { get; } = new();
    protected App App { get; } = new();
    protected Canvas Screen { get; }

    public void Dispose()
    {
        // The app goes first, so that the log is still there while the app closes down.
        App.Dispose();
        Logged.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static Vector2 Middle(IElement element) => element.RectTransform.WorldRect.Center;

    protected void MoveTo(Vector2 pixel)
    {
        App.Input.MoveMouse(pixel);
        App.Step();
    }

    protected void Press(IElement element)
    {
        // A frame runs before Middle reads the element's rectangle, which may have been changed
        // since the last one.
        App.Step();
        MoveTo(Middle(element));
        App.Input[MouseButton.Left].Press();
        App.Step();
    }

    protected void Lift()
    {
        App.Input[MouseButton.Left].Release();
        App.Step();
    }

    protected void Click(IElement element)
    {
        Press(element);
        Lift();
    }

    protected void Tap(Key key, Key? with = null)
    {
        // The held key goes down first and stays down through the three frames of the inner Tap,
        // until ReleaseAll.
        if (with is { } held)
            App.Input[held].Press();
        Tap(App.Input[key]);
        App.Input.ReleaseAll();
    }

    protected void Tap(Control control)
    {
        App.Step();
        control.Tap();
        App.Step(2);
    }

    protected void Type(string text)
    {
        App.Input.Type(text);
        App.Step();
    }
}
