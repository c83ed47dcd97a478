using Quill.Toolbox;
using Quill.UI.Interpolators;

namespace Zeph.Shell.Header;

/// <summary>A counter of the header. It counts up or down to a new amount, and a click on it leads to more.</summary>
public sealed class CurrencyWidget : Widget
{
    const float CountingSeconds = 0.6f;

    long _From;
    float _Counted = 1;

    public CurrencyWidget(IElement row, string currencyId, string icon)
    {
        row.Box(currencyId).Sized(0, 44).AsRow(10, new Insets(12, 0, 7, 0)).Add(this);
        Theme = this.Plate(Color.Clear, Contour.Round).Stretch().DrivenBy(
            new UICurveInterpolatorDriver { TransitionTime = Motion.Screen },
            new UIGraphicColorInterpolator { StartColor = Palette.Ink900.WithAlpha(0.84f), FinishColor = Palette.Ink700.WithAlpha(0.84f) });
        var plate = this.Plate(Color.Clear, Contour.Round).Stretch();
        Symbol = this.Icon(icon, 24);
        CountText = this.Label("", TextStyle.Figure(18));
        var plus = this.Disc(Color.Clear, 30);
        plus.Icon("plus", 16);
        Button = this.Add(new Button()).WithFocusRing(Contour.Round).WithHint("Port/Currency/" + currencyId);
        Button.Look += state =>
        {
            plate.Bordered(Palette.Line.WithAlpha(0.18f + 0.42f * state.Hover)).Color =
                Palette.Line.WithAlpha(0.12f * state.Hover * (1 - state.Press));
            plus.Color = Palette.Line.WithAlpha(0.16f + 0.16f * state.Hover);
        };
    }

    public Button Button { get; }
    public Icon Symbol { get; }
    public Text CountText { get; }

    /// <summary>Brightens the plate on dark pages, where the one for the harbour would be hard to see.</summary>
    public UIInterpolatorDriver Theme { get; }

    public long Count { get; private set; }

    long Shown => _From + (long)Math.Round((Count - _From) * (double)Motion.EaseOut(_Counted));

    public void RefreshValue(long count, bool atOnce = false)
    {
        _From = Shown;
        Count = count;
        _Counted = atOnce || !Object.ActiveInHierarchy ? 1 : 0;
        Write();
    }

    protected override void OnFrame()
    {
        if (_Counted >= 1)
            return;
        _Counted = Math.Min(1, _Counted + FrameSeconds / CountingSeconds);
        Write();
    }

    void Write() => CountText.Value = Shown.ToSpacedString();
}
