using Quill.Toolbox;
using Quill.UI.Interpolators;

namespace Zeph.Shell.Header;

/// <summary>A counter of the header. It counts up or down to a new amount, and a click on it leads to more.</summary>
public sealed class CurrencyWidget : Widget
{
    const float CountingSeconds = 0.6f;

    long _From;
    float _Counted = 1;

    public required Button Button { get; init; }
    public required Icon Symbol { get; init; }
    public required Text CountText { get; init; }

    /// <summary>Brightens the plate on dark pages, where the one for the harbour would be hard to see.</summary>
    public required UIInterpolatorDriver Theme { get; init; }

    public long Count { get; private set; }

    long Shown => _From + (long)Math.Round((Count - _From) * (double)Motion.EaseOut(_Counted));

    public static CurrencyWidget Build(IElement row, string currencyId, string icon)
    {
        var pill = row.Box(currencyId).Sized(0, 44).AsRow(10, new Insets(12, 0, 7, 0));
        var theme = pill.Plate(Color.Clear, Contour.Round).Stretch().DrivenBy(
            new UICurveInterpolatorDriver { TransitionTime = Motion.Screen },
            new UIGraphicColorInterpolator { StartColor = Palette.Ink900.WithAlpha(0.84f), FinishColor = Palette.Ink700.WithAlpha(0.84f) });
        var plate = pill.Plate(Color.Clear, Contour.Round).Stretch();
        var symbol = pill.Icon(icon, 24);
        var count = pill.Label("", TextStyle.Figure(18));
        var plus = pill.Disc(Color.Clear, 30);
        plus.Icon("plus", 16);
        var button = pill.Add(new Button()).WithFocusRing(Contour.Round).WithHint("Port/Currency/" + currencyId);
        button.Look += state =>
        {
            plate.Bordered(Palette.Line.WithAlpha(0.18f + 0.42f * state.Hover)).Color =
                Palette.Line.WithAlpha(0.12f * state.Hover * (1 - state.Press));
            plus.Color = Palette.Line.WithAlpha(0.16f + 0.16f * state.Hover);
        };
        return pill.Add(new CurrencyWidget { Button = button, Symbol = symbol, CountText = count, Theme = theme });
    }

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
