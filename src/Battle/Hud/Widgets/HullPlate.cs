/*
 * Shows hull and oxygen through two separate calls. ShowHull colours the bar and the silhouette by
 * the share that is left, and rewrites the figures only when they change. ShowOxygen reveals a row
 * that starts hidden, and nothing here hides it again. The constructor calls neither, so the
 * figures stay blank until the owner does.
 */
using Quill.Toolbox;
using Vantor.Interface;

namespace Zeph.Hud.Widgets;

/// <summary>How the player's ship is doing: its hull, and for a submarine its oxygen.</summary>
public sealed class HullPlate : IElement
{
    /// <summary>The share of its air at which a submarine is warned.</summary>
    public const float LowOxygen = 0.3f;

    const int Compartments = 8;

    readonly Icon _Silhouette;
    readonly Text _Figure;
    readonly Text _Most;
    readonly Bar _Hull;
    readonly RectTransform _OxygenRow;
    readonly Bar _Oxygen;
    readonly Text _OxygenLeft;
    (float Health, float Most)? _Shown;

    public HullPlate(IElement parent, string icon, string name)
    {
        RectTransform = parent.Plate(Palette.Ink900.WithAlpha(0.72f), 14).BlendedTo(Palette.Ink900.WithAlpha(0.84f))
            .Bordered(HudKit.White(0.16f), 1.5f).Shadowed(Shadow.Button).Sized(556, 108).AsRow(15, new Insets(17, 0, 16, 0)).Named("hull")
            .RectTransform;
        _Silhouette = this.Icon(icon, 74);
        var column = this.Column(5).Grow();
        var head = column.Row(8);
        head.Label("", new TextStyle(20, FontWeight.SemiBold)).Literal = name;
        Marks = head.Row(8).Grow();
        _Figure = head.Label("", TextStyle.Figure(24));
        _Most = head.Row(padding: new Insets(0, 5, 0, 0)).Label("", TextStyle.Label with { LineHeight = 1 }, Palette.TextMid);

        _Hull = column.Bar(Palette.Good, 18, showsLoss: true);
        // Starts at 1, so seven bulkheads make eight parts; the first stands at 1 / 8 = 0.125 of
        // the bar. The cast keeps the division from giving 0.
        for (int i = 1; i < Compartments; i++)
        {
            var bulkhead = _Hull.Plate(Palette.Abyss.WithAlpha(0.4f)).Sized(1.5f, 18).RectTransform;
            bulkhead.AnchorMin = bulkhead.AnchorMax = new Vector2((float)i / Compartments, 0.5f);
        }

        _OxygenRow = column.Row(9, new Insets(0, 4, 0, 0)).Shown(false);
        _OxygenRow.Icon("oxygen", 22, Palette.Oxygen);
        _Oxygen = _OxygenRow.Bar(Palette.Oxygen, 10).Grow();
        _OxygenLeft = _OxygenRow.Label("", TextStyle.Figure(18)).Sized(68, 0).Aligned(TextAlign.Right);
    }

    public RectTransform RectTransform { get; }

    /// <summary>A row behind the name, for the icons of rank and bonuses.</summary>
    public RectTransform Marks { get; }

    /// <summary>
    /// The bounds belong to the better colour: 0.66 is still good, and 0.33 still warns.
    /// </summary>
    public static Color ColorOfHull(float share) => share >= 0.66f ? Palette.Good : share >= 0.33f ? Palette.Warn : Palette.Bad;

    public void ShowHull(float health, float most)
    {
        // Without a maximum the bar is empty, which avoids a division by zero.
        _Hull.Value = most > 0 ? health / most : 0;
        _Silhouette.Color = _Hull.Filling.Color = ColorOfHull(_Hull.Value);
        // The pair is compared exactly, so the texts are formatted only after a change. _Shown
        // starts as null, so the first call writes them even for 0 of 0.
        if (_Shown == (health, most))
            return;
        _Shown = (health, most);
        (_Figure.Value, _Most.Value) = (health.ToWholeString(), $"/ {most.ToWholeString()}");
    }

    /// <summary>The row appears with the first call.</summary>
    public void ShowOxygen(float share, float secondsLeft)
    {
        // Swings between 0.5 and 1 once a second while air is low, and is 0 otherwise. Since the
        // low case never reaches 0, the colour below can take any positive value as the sign for
        // red. The swing shows only while calls keep coming.
        float pulse = share <= LowOxygen ? 0.75f + 0.25f * (float)Math.Sin(Clock.Current.RealTime * Math.Tau) : 0;
        _OxygenRow.Shown(true);
        _Oxygen.Value = share;
        _OxygenLeft.Write($"{secondsLeft:0.0} s");
        _Oxygen.Filling.Color = pulse > 0 ? Palette.Bad.WithAlpha(pulse) : Palette.Oxygen;
    }
}
