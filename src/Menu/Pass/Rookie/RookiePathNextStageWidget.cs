/*
 * Draws the card of a stage that lies ahead. The constructor lays out the plate, texts, emblem and
 * reward cards once, and Show fills them for a given stage, so a card can be reused for another
 * one. Name, number, emblem and rewards are looked up through the stage's id in RookiePathService.
 * Show also stores the numeral that the click message needs later.
 */
using Quill.Localization;
using Quill.Toolbox;
using TamberLib.Progress.RookiePath;
using Zeph.Pass.Parts;
using Zeph.Profile.Challenges;
using Zeph.Shop;

namespace Zeph.Pass.Rookie;

/// <summary>A later stage: its name, what it unlocks and what it pays. A click says what has to be done first.</summary>
public sealed class RookiePathNextStageWidget : PassWidget
{
    const float Height = 186, CardHeight = 88;

    [Dependency] readonly RookiePathService _RookiePathService = null!;

    readonly Shape _Plate, _Light;
    readonly Icon _Emblem;
    readonly Text _Number, _Name, _Opens, _Unlock;
    readonly RewardCards _Rewards;
    /// <summary>
    /// Kept in a field because the message of the click is put together long after Show has
    /// returned.
    /// </summary>
    string _StageBefore = "";

    public RookiePathNextStageWidget(IElement parent) : base(parent)
    {
        this.Sized(0, Height).Add(new Mask { Radius = Metrics.PanelCorner });
        _Plate = this.Plate(Palette.Ink850, Metrics.PanelCorner).Bordered(Palette.Line.WithAlpha(0.16f)).Stretch();
        var art = this.Box("art").Sized(120).At(Anchor.BottomRight, 20, 6);
        _Light = art.Glow().Sized(280);
        _Emblem = art.Icon("route", 72);

        var lines = this.Column(2, new Insets(20, 14, 18, 0)).Along(Anchor.Top, 0);
        var head = lines.Row(10);
        _Name = head.Label("", TextStyle.PanelTitle).Shortened().Grow();
        _Number = head.Label("", TextStyle.Label, Palette.TextMid);
        var notes = lines.Row(6).CatchingPointer();
        _Opens = notes.Label("", TextStyle.Body, Palette.TextMid).Shortened().Grow();
        notes.Icon("lock", 14, Palette.TextLow);
        _Unlock = notes.Label("", TextStyle.Small, Palette.TextLow);
        _Rewards = new RewardCards(this, CardHeight).At(Anchor.BottomLeft, 20, 18);

        // The mask would cut off a ring around the card.
        _Plate.Add(new Button { MarksFocus = true }).Look += state => _Plate.Bordered(
            Color.Lerp(Palette.Line.WithAlpha(0.16f + 0.4f * state.Hover), Palette.SignalHi, state.Focus), 1 + state.Focus);
        // The condition is a function and not a finished string, so it takes the language and the
        // stage before that are current when it is called.
        _Plate.Add(new ComingSoonButton
        {
            Condition = () => LocalizationService.Current.Format("RookiePathPanel/Stage/Locked", _StageBefore),
        });
    }

    public void Show(RookiePathStage stage)
    {
        var (icon, tint) = _RookiePathService.EmblemOf(stage.Id);
        _Plate.BlendedTo(Color.Lerp(Palette.Ink850, tint, 0.26f), Blend.Right);
        _Light.Color = tint.WithAlpha(0.4f);
        _Emblem.IconName = icon;
        _Emblem.Color = Color.Lerp(tint, Color.White, 0.45f);

        int index = _RookiePathService.IndexOf(stage.Id);
        _Number.Says(Constants.RookiePath.StageKey, index.ToRomanString());
        _Name.Says(Constants.RookiePath.GetStageDescriptionKey(stage.Id));
        _Opens.Says(_RookiePathService.OpensKey(stage.Id));
        // Both the note and the click message name the stage one index lower: a card with index 4
        // is numbered IV and names III.
        _StageBefore = (index - 1).ToRomanString();
        _Unlock.Says(Constants.RookiePath.StageUnlockKey, _StageBefore);
        _Rewards.Show(_RookiePathService.RewardsOf(stage.Id));
    }
}
