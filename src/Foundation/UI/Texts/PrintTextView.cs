using System.Collections;
using System.Globalization;
using Quill.Toolbox;
using Vantor.Interface;

namespace Zeph.UI.Texts;

/// <summary>Reveals the text on its object letter by letter. The whole text is laid out from the start, so no word jumps.</summary>
public sealed class PrintTextView : Widget
{
    Routine? _PrintFiber;
    Action? _OnComplete;
    bool _IsPreloaded;

    /// <summary>Raised when the text is complete, even if the animation was skipped.</summary>
    public event Action<PrintTextView>? OnComplete;

    /// <summary>Seconds of game time from one letter to the next.</summary>
    public float PrintDelay { get; set; } = 0.075f;
    public bool IsPrinting => _PrintFiber is { IsPending: true };

    Text Text => field ??= Object.Require<Text>();

    public void PrintText(string text, bool skipPrinting = false, Action? onComplete = null)
    {
        this.StopFiberSafe(ref _PrintFiber);
        _OnComplete = onComplete;
        Text.Value = text;
        if (skipPrinting || Markup.Strip(text).Length == 0 || !Object.ActiveInHierarchy)
            Complete();
        else
            _PrintFiber = Start(Print(Markup.Strip(text)));
    }

    /// <summary>Lets a text take its room before it is printed.</summary>
    public void PreloadText(string text)
    {
        if (_IsPreloaded)
            return;
        this.StopFiberSafe(ref _PrintFiber);
        Text.Value = text;
        Text.VisibleLetters = 0;
        _IsPreloaded = true;
    }

    public void Skip()
    {
        if (IsPrinting)
            Complete();
    }

    /// <summary>A running animation still ends at its time, but without its callback.</summary>
    public void Clear()
    {
        Text.Value = "";
        _OnComplete = null;
        _IsPreloaded = false;
    }

    IEnumerator Print(string letters)
    {
        // A letter appears together with its accents. Each has its own time, so that slow frames do not slow down the text.
        double due = App.Clock.GameTime;
        foreach (int start in StringInfo.ParseCombiningCharacters(letters))
        {
            Text.VisibleLetters = start + StringInfo.GetNextTextElementLength(letters, start);
            due += PrintDelay;
            if (due > App.Clock.GameTime)
                yield return Wait.Seconds(due - App.Clock.GameTime);
        }

        Complete();
    }

    /// <summary>Cleans everything up before it calls the listeners, because they often print the next line at once.</summary>
    void Complete()
    {
        var callback = _OnComplete;
        this.StopFiberSafe(ref _PrintFiber);
        _OnComplete = null;
        _IsPreloaded = false;
        Text.VisibleLetters = int.MaxValue;
        OnComplete.RaiseEach(this);
        callback?.Invoke();
    }
}
