/*
 * Hovering starts a timer that ends in Show, which builds the plate afresh; Hide cancels the timer
 * and destroys the plate. OnHover hides first, so repeated calls leave at most one of each.
 */
namespace Vantor.Interface;

/// <summary>
/// A sentence that appears above a rectangle while pointer or focus rest on it. It also works on a disabled control, to say why it is
/// disabled.
/// </summary>
public sealed class Tooltip : Widget, IHoverHandler
{
    const float MaxWidth = 368;
    const float Distance = 12;
    static readonly Insets _Padding = new(16, 10);

    IDisposable? _Waiting;
    Shape? _Plate;

    /// <summary>Empty shows nothing.</summary>
    public string Sentence { get; set; } = "";

    public bool IsShown => _Plate is not null;

    public void OnHover(bool inside)
    {
        Hide();
        if (inside)
            _Waiting = App.Clock.After(Motion.TooltipDelay, Show);
    }

    protected override void OnCreated() => RectTransform.CatchesPointer = true;

    protected override void OnDisabled() => Hide();

    void Show()
    {
        // Read only once the delay is over, so a sentence set while waiting still counts.
        if (Sentence.Length == 0)
            return;

        _Plate = this.Plate(Color.Lerp(Palette.Ink700, Palette.Ink800, 0.35f), Metrics.IconButtonCorner)
            .Bordered(Palette.Line.WithAlpha(0.3f)).Shadowed(Shadow.Menu).AsColumn(padding: _Padding)
            .At(Anchor.Top, 0, -Distance, pivot: Anchor.Bottom);
        _Plate.Object.Add(new Canvas { Order = Ui.TooltipOrder, TakesPointer = false });
        var text = _Plate.Paragraph(Sentence, color: Palette.TextHi);
        // The layout is rebuilt at once because the placement below reads the plate's WorldRect.
        _Plate.Sized(Math.Min(MaxWidth, text.PreferredWidth + _Padding.Both(Axis.Horizontal)), 0).RectTransform.RebuildLayoutNow();

        var window = new Rect(default, App.ScreenSize).Grown(-Distance);
        if (_Plate.RectTransform.WorldRect.Max.Y > window.Max.Y)
            _Plate.At(Anchor.Bottom, 0, -Distance, pivot: Anchor.Top);
        var place = _Plate.RectTransform.WorldRect;
        // Shifts the plate sideways into the window: on a screen 1000 wide, a plate 200 wide at
        // 850 may start at 788 at most, so it moves by -62.
        _Plate.Transform.Position += Vector3.UnitX * (Maths.Clamp(place.X, window.X, window.Max.X - place.Width) - place.X);
    }

    void Hide()
    {
        _Waiting?.Dispose();
        _Plate?.Object.Destroy();
        _Waiting = null;
        _Plate = null;
    }
}
