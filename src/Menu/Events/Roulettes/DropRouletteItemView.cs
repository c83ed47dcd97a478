/*
 * Draws one prize of the wheel: rings for its sector, and a face with picture, caption and counter
 * above them. The constructor builds the parts empty, and Initialize places them and loads the
 * counts, so it has to run before the prize is drawn. Pass and Land merely store a Glow with its
 * start time; Draw works out from the clock how bright both are at that moment. The two counts are
 * copies of the slot's: Land raises the taken count itself, and UpdateView overwrites both from
 * the slot.
 */
using Quill.Toolbox;
using TamberLib.Trade.Roulettes;

namespace Zeph.Events.Roulettes;

/// <summary>One prize of a roulette: its sector, its picture, how often it can still be won, and the two lights of a spin.</summary>
public sealed class DropRouletteItemView : Widget
{
    const float GapDegrees = 0.5f, FaceRadius = 280, CaptionWidth = 140, MainMarkThickness = 10, LandingSwell = 0.22f;

    readonly Ring _Sector, _Light, _MainMark;
    readonly CanvasGroup _Face;
    readonly ItemPicture _Picture;
    readonly Text _Caption, _Counter;
    readonly Shape _CounterChip, _Completed;
    Color _Tint;
    Glow _Passing, _Landing;
    int _PickUpCount, _TakenCount;

    /// <param name="faces">Lies above all sectors and their shading.</param>
    public DropRouletteItemView(IElement sectors, IElement faces, UIIconsProviderService icons)
    {
        // Half the difference of the two diameters, so that a sector reaches from the rim of the
        // wheel to its hub.
        const float thickness = (RouletteWheel.Diameter - RouletteWheel.HubDiameter) / 2;
        faces.Box("prize").Sized(196, 170).CatchingPointer().Add(this);
        _Sector = sectors.Ring(RouletteWheel.Diameter, thickness, Color.Clear);
        _Light = sectors.Ring(RouletteWheel.Diameter, thickness, Color.Clear);
        _MainMark = sectors.Ring(RouletteWheel.Diameter, MainMarkThickness, Palette.Paid);
        _Face = this.Box("face").Stretch().Add(new CanvasGroup());
        _Picture = icons.Picture(_Face).Sized(148, 104).At(Anchor.Top, 0, 14);
        _Caption = _Face.Paragraph("", TextStyle.PanelTitle, Palette.TextHi).Rimmed().Aligned(TextAlign.Center)
            .Sized(CaptionWidth, 56).At(Anchor.Bottom, 0, -6);
        _CounterChip = _Face.Plate(Palette.Ink900.WithAlpha(0.82f), Contour.Round).Sized(0, 24)
            .AsRow(padding: new Insets(10, 0)).At(Anchor.Top, 0, -10);
        _Counter = _CounterChip.Label("", TextStyle.Figure(14));
        _Completed = this.Disc(Palette.Good, 48).Shadowed(Shadow.Button).At(Anchor.Center, 0, 20);
        _Completed.Icon("check", 28, Palette.Ink900);
    }

    public string RewardId { get; private set; } = "";

    /// <summary>How often the prize can still be won, as far as the player has been shown; negative for no limit.</summary>
    public int Left => _PickUpCount < 0 ? -1 : Math.Max(0, _PickUpCount - _TakenCount);

    /// <summary>
    /// A prize without limit has -1 left and passes too; exactly 0 means used up.
    /// </summary>
    public bool CanHighlight => Left != 0;

    /// <param name="middle">The middle of its sector, in degrees clockwise from the top of the wheel.</param>
    public void Initialize(DropRouletteSlotState slot, Color tint, float middle, float sweep)
    {
        RewardId = slot.Id;
        _Tint = tint;
        _MainMark.Shown(slot.Featured);
        foreach (var ring in (ReadOnlySpan<Ring>)[_Sector, _Light, _MainMark])
        {
            // Half the gap comes off each end: a middle of 90 and a sweep of 45 give a ring from
            // 67.75 to 112.25 degrees.
            ring.From = middle - (sweep - GapDegrees) / 2;
            ring.Sweep = sweep - GapDegrees;
        }
        // Angles run clockwise from the top, so the sine gives x and the cosine y: 90 degrees puts
        // the face at (280, 0), to the right of the hub.
        var (sin, cos) = MathF.SinCos(middle * Maths.ToRadians);
        RectTransform.AnchoredPosition = new Vector2(sin, cos) * FaceRadius;

        string nameKey = Constants.SharedStringKeys.GetItemNameKey(slot.Item.ItemTypeId);
        _Picture.Show(slot.Item.ItemTypeId);
        if (GameIcons.OfGoods(slot.Item.ItemTypeId) is null)
            _Caption.Says(nameKey).Style = TextStyle.Label;
        else
            _Caption.Says("Menu/DropRoulette/Amount", slot.Item.Amount.ToSpacedString());
        this.WithHint(nameKey);
        UpdateView(slot);
    }

    public void UpdateView(DropRouletteSlotState slot)
    {
        StopAllRoutines();
        _PickUpCount = slot.PickUpCount;
        _TakenCount = slot.TakenCount;
        ShowCounter();
    }

    public void Pass(LightTimes times) => _Passing = new Glow(App.Clock.RealTime, times);

    /// <summary>Lights up as won, and updates the counter after this many seconds.</summary>
    public void Land(LightTimes times, float countAfter)
    {
        _Landing = new Glow(App.Clock.RealTime, times);
        // Counted at once, so CanHighlight already includes this win while the counter still shows
        // the old figure. ShowCounter reads the fields when it runs, so after two quick wins it
        // ends on the latest count.
        _TakenCount++;
        this.DelayedAction(countAfter, ShowCounter, realtime: true);
    }

    /// <summary>Draws the lights, and keeps the face upright on the turned wheel.</summary>
    public void Draw(float wheelAngle)
    {
        float passing = _Passing.At(App.Clock.RealTime);
        float landing = _Landing.At(App.Clock.RealTime);
        var running = Color.Lerp(Palette.Info, Color.White, 0.5f).WithAlpha(0.6f * passing);
        // A landing light at full strength replaces the passing one entirely, because the blend
        // runs from the passing colour to the winning one.
        _Light.Shown(passing + landing > 0).Color = Color.Lerp(running, Palette.PaidHi, landing);
        this.Turned(-wheelAngle).Transform.LocalScale = new Vector3(1 + LandingSwell * landing);
    }

    void ShowCounter()
    {
        // Hidden at 0, where the check mark takes over, and at -1, where nothing counts down.
        _CounterChip.Shown(Left > 0);
        _Counter.Says("Menu/DropRoulette/Left", Left, _PickUpCount);
        _Completed.Shown(!CanHighlight);
        _Face.Alpha = CanHighlight ? 1 : 0.35f;
        _Sector.Color = Color.Lerp(Palette.Ink850, _Tint, CanHighlight ? 0.68f : 0.14f);
    }

    readonly record struct Glow(double Start, LightTimes Times)
    {
        /// <summary>
        /// Rises over FadeIn, stays at 1 until Hold, then falls over FadeOut. Hold is measured from
        /// the start, so it includes FadeIn: with 0.1, 0.5 and 0.4, an age of 0.05 gives 0.5, 0.3
        /// gives 1 and 0.7 gives 0.5.
        /// </summary>
        public float At(double now)
        {
            float age = (float)(now - Start);
            // Leaving here also keeps a FadeOut of 0 from being divided by.
            if (age >= Times.Hold + Times.FadeOut)
                return 0;
            return age > Times.Hold ? 1 - (age - Times.Hold) / Times.FadeOut : Math.Min(1, age / Times.FadeIn);
        }
    }
}
