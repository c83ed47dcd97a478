using Quill.Services;
using Vantor.Interface;
using Zeph.UI;

namespace Zeph.Profile.Tutorials;

/// <summary>
/// Darkens the screens of the port and lifts what a lesson points at out of the dark. Neither pointer nor focus reaches what lies
/// under the shade. Windows stand above it, so that one that nobody expected can always be answered.
/// </summary>
public sealed class TutorialHighlighterService : ILoadableService, IUnloadableService
{
    /// <summary>Each with its settings from before. A canvas without an order changes nothing, so one that was added may stay.</summary>
    readonly List<(Canvas Canvas, int? Order, bool TakesPointer)> _Lifted = [];

    HighlighterBackgroundView _View = null!;

    public bool IsShaded => _View.IsAlive() && _View.IsShown;

    public void Load() => _View = Templates.Get(HighlighterBackgroundView.TemplatePath).Instantiate<HighlighterBackgroundView>();

    public void Unload()
    {
        ClearHighlights(hideFade: false);
        _View.IfAlive()?.Object.Destroy();
    }

    public void ShowFade(bool instant, bool show) => _View.IfAlive()?.Fade(show, instant);

    /// <summary>Lifts a control, and draws the signal outline round it.</summary>
    public void HighlightElement(IElement control)
    {
        Lift(control, ScreenOrder.LessonControls, takesPointer: true);
        _View.AddOutline(control.RectTransform);
    }

    /// <summary>Lifts what is only to be read, onto a lighter ground that reaches so far beyond it.</summary>
    public void HighlightSoftly(IElement element, Insets margins = default)
    {
        Lift(element, ScreenOrder.LessonReading, takesPointer: false);
        _View.AddGround(element.RectTransform, margins);
    }

    public void ClearHighlights(bool hideFade)
    {
        // Backwards, so that what was lifted twice ends as it began.
        foreach (var (canvas, order, takesPointer) in Enumerable.Reverse(_Lifted).Where(each => each.Canvas.IsAlive()))
            (canvas.Order, canvas.TakesPointer) = (order, takesPointer);
        _Lifted.Clear();
        _View.IfAlive()?.ClearMarks();
        if (hideFade)
            ShowFade(instant: false, show: false);
    }

    void Lift(IElement element, int order, bool takesPointer)
    {
        ShowFade(instant: false, show: true);
        var place = element.RectTransform.Object;
        if (place.FindAll<Canvas>(Scope.Ancestors).Exists(canvas => canvas.Order > ScreenOrder.LessonControls))
            return;

        var own = place.GetOrAdd<Canvas>();
        _Lifted.Add((own, own.Order, own.TakesPointer));
        own.Order = order;
        own.TakesPointer = takesPointer;
    }
}
