using Quill.Services;
using Vantor.Interface;
using Zeph.UI;

namespace Zeph.Profile.Tutorials;

/// <summary>
/// Darkens the screens of the port and highlights what a lesson points at. Neither pointer nor focus can reach anything under the shade.
/// Windows are above it, so that the player can always answer an unexpected one.
/// </summary>
public sealed class TutorialHighlighterService : ILoadableService, IUnloadableService
{
    /// <summary>
    /// The highlighted canvases with their previous settings. A canvas without an order has no effect, so one that was added may stay.
    /// </summary>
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

    /// <summary>Highlights a control with an outline in the signal colour.</summary>
    public void HighlightElement(IElement control)
    {
        Lift(control, ScreenOrder.LessonControls, takesPointer: true);
        _View.AddOutline(control.RectTransform);
    }

    /// <summary>Highlights something that is only to be read, on a lighter background that extends beyond it by the margins.</summary>
    public void HighlightSoftly(IElement element, Insets margins = default)
    {
        Lift(element, ScreenOrder.LessonReading, takesPointer: false);
        _View.AddGround(element.RectTransform, margins);
    }

    public void ClearHighlights(bool hideFade)
    {
        // In reverse order, so that an element highlighted twice gets its original settings back.
        foreach (var (canvas, order, takesPointer) in Enumerable.Reverse(_Lifted).Where(each => each.Canvas.IsAlive()))
        {
            canvas.Order = order;
            canvas.TakesPointer = takesPointer;
        }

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
