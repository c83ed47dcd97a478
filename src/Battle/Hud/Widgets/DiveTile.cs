using Vantor.Interface;

namespace Zeph.Hud.Widgets;

/// <summary>The button that takes a submarine down and up again, with the wait until it answers once more.</summary>
public sealed class DiveTile : IElement
{
    readonly (string Dive, string Surface) _Words;
    readonly Shape _Plate;
    readonly Icon _Symbol;
    readonly Text _Word;
    readonly Bar _Wait;

    public DiveTile(IElement parent, string dive, string surface, string key)
    {
        _Words = (dive, surface);
        _Plate = parent.HudPlate(14).Sized(84, 108).AsColumn(2, new Insets(0, 14, 0, 0), across: Align.Center).Named("dive");
        _Symbol = _Plate.Icon("dive", 44);
        _Word = _Plate.Label(dive);
        _Wait = _Plate.Bar(Palette.Info, 4).Along(Anchor.Bottom, 4, 20, margin: 12).Shown(false);
        Button = _Plate.AsHudButton();
        _Plate.KeyCap(key).At(Anchor.Bottom, 0, -5);
    }

    public RectTransform RectTransform => _Plate.RectTransform;
    public Button Button { get; }

    /// <param name="wait">The share of the wait that is left.</param>
    /// <param name="locked">There is too little air to dive.</param>
    public void Show(bool diving, float wait, bool locked)
    {
        Button.Interactable = wait <= 0 && !locked;
        _Symbol.IconName = locked ? "lock" : diving ? "surface" : "dive";
        _Word.Value = diving ? _Words.Surface : _Words.Dive;
        _Symbol.Color = _Word.Color = (diving ? Palette.Signal : Color.White).WithAlpha(Button.Interactable ? 1 : 0.45f);
        _Plate.Bordered(diving ? Palette.Signal : HudKit.White(0.26f), diving ? 2 : 1.5f);
        _Wait.Shown(wait > 0).Value = wait;
    }
}
