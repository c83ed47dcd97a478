/*
 * Shows a gain of experience as a bar that fills once per level. AddExp cuts the gain into
 * stretches, one for each level passed through, and adds a last one for the final standing. Draw
 * finds the stretch that belongs to the given second and hands it to Show, which sets texts, badge
 * and bar, and then starts or ends the sound. AddExp must come first, as Draw does nothing without
 * stretches.
 */
using Quill.Toolbox;
using Quill.UI.Interpolators;
using Vantor.Sound;
using Zeph.Audio;
using Zeph.Localization;
using Zeph.UI;

namespace Zeph.Hud.Results;

/// <summary>The account's level. Its bar runs from the old experience to the new, once for each level on the way.</summary>
public sealed class LevelUpView : RevealedView
{
    const string LoopWheelSoundKey = "loop_result_wheel", EndWheelSoundKey = "end_result_wheel";
    const float MinLevelProgressTime = 0.3f, MaxLevelProgressTime = 3, ExpUpDelay = 0.3f;

    /// <summary>The last one is where the account now stands, and has no length.</summary>
    readonly List<Stretch> _Stretches = [];
    readonly Text _LevelText, _Gain, _Figures;
    /// <summary>
    /// _Now reaches to the present experience and _Before to that from before the battle, so what
    /// shows of _Now beyond _Before is the gain.
    /// </summary>
    readonly Shape _Before, _Now, _NewLevel;
    readonly ProfileRankView _Badge;
    readonly UIInterpolatorAnimator _Swell;
    PlayingSound? _LoopWheelSound;

    public LevelUpView(IElement parent)
    {
        parent.Row(24).At(Anchor.TopRight, 56, 52).Add(this);
        var column = this.Column(8).Sized(396, 0);
        var head = column.Row(12).Sized(0, 28);
        _LevelText = head.Label("", TextStyle.PanelTitle).Rimmed();
        _NewLevel = head.Plate(Palette.Signal, Contour.Raked(4)).Sized(0, 26).AsRow(padding: new Insets(14, 0)).Shown(false);
        _NewLevel.Label("", TextStyle.SmallLabel, Palette.OnSignal).Says("Game/Result/NewLevel");
        head.Spacer();
        _Gain = head.Label("", TextStyle.Figure(20), ExperienceColor).Rimmed();
        var track = column.Plate(Palette.Abyss.WithAlpha(0.6f), Contour.Raked(2)).Bordered(Palette.Line.WithAlpha(0.25f)).Sized(0, 14);
        _Now = track.Plate(Color.White, track.Contour).Stretch();
        _Before = track.Plate(ExperienceColor, track.Contour).Stretch();
        _Figures = column.Label("", TextStyle.Body with { Tabular = true }, Palette.TextMid).Aligned(TextAlign.Right).Rimmed();
        _Badge = new ProfileRankView(this, 60);
        _Swell = UIInterpolatorAnimator.AddSwell(_Badge, 1.6f);
    }

    /// <summary>Plays the sounds of the bar, which runs in silence without it.</summary>
    public AudioService? Audio { get; set; }

    /// <summary>
    /// The last stretch is left out, since it marks a standing and does not move.
    /// </summary>
    public override float Duration => ExpUpDelay + _Stretches.SkipLast(1).Sum(stretch => stretch.Seconds);
    public (string Level, string Experience) Shown => (_LevelText.Value, _Figures.Value);
    public bool ShowsGain => _Gain.Object.Active;

    static Color ExperienceColor => Palette.OfGood("xp")!.Value;

    /// <param name="requiredOf">The experience that it takes to leave a level; 0 for the highest.</param>
    public void AddExp(int level, int experience, int added, Func<int, int> requiredOf)
    {
        _Gain.Shown(added > 0 && requiredOf(level) > 0).Says("Game/Result/Gain", added.ToSpacedString());
        _Stretches.Clear();
        // Take level 4 with 80 experience, a gain of 150, and 100 and 200 required for levels 4
        // and 5. The first round fills 80 to 100 and leaves 130, the second runs from 0 to 130 at
        // level 5 and stops. At the highest level the required experience is 0, so the loop ends
        // and any remainder is dropped.
        while (added > 0 && requiredOf(level) is > 0 and var required)
        {
            // Stays at 0 if the experience already exceeds what the level requires; the loop then
            // moves on to the next level without using up any of the gain.
            int step = Math.Clamp(required - experience, 0, added);
            _Stretches.Add(new Stretch(level, experience, experience + step, required));
            added -= step;
            experience += step;
            if (experience < required)
                break;
            level++;
            experience = 0;
        }

        // Added even without any gain, so there is always a standing to show. A level filled
        // exactly ends here as the next level with 0 experience.
        _Stretches.Add(new Stretch(level, experience, experience, requiredOf(level)));
    }

    protected override void Draw(float seconds)
    {
        if (_Stretches.Count == 0)
            return;

        float left = seconds - ExpUpDelay;
        // Once the time is up, the last stretch is taken directly and does not depend on the
        // rounding of the subtractions below. Before that, the loop takes off the length of each
        // finished stretch, so that left becomes the time within the current one.
        int index = seconds < Duration ? 0 : _Stretches.Count - 1;
        for (; index < _Stretches.Count - 1 && left >= _Stretches[index].Seconds; index++)
            left -= _Stretches[index].Seconds;
        var stretch = _Stretches[index];
        // During the opening delay left is negative, and the clamp holds the bar at its old
        // experience.
        Show(stretch, Maths.Lerp(stretch.From, stretch.To, Maths.Clamp01(left / stretch.Seconds)));
        UpdateWheelSound(isRunning: left > 0 && index < _Stretches.Count - 1);
    }

    /// <summary>
    /// Without this the loop could sound on after the view has been disabled in mid-run.
    /// </summary>
    protected override void OnDisabled() => _LoopWheelSound?.Stop();

    void Show(Stretch stretch, float experience)
    {
        var first = _Stretches[0];
        bool isNew = stretch.Level > first.Level;
        // The label is still hidden only at the first new level, so the badge swells once even if
        // several levels are gained.
        if (isNew && !_NewLevel.Object.Active)
            _Swell.Play();
        _NewLevel.Shown(isNew);
        _Badge.SetLevel(stretch.Level);
        _LevelText.Says("Game/Result/Level", stretch.Level);
        // The highest level has no next step to measure against. The bar is shown full, and the
        // return avoids a division by 0 below.
        if (stretch.Required <= 0)
        {
            _Figures.Says(Constants.MenuStringKeys.MaxKey);
            _Before.Fill = 1;
            return;
        }

        _Figures.Says("Game/Result/Experience", ((int)experience).ToSpacedString(), stretch.Required.ToSpacedString());
        // In a new level all experience is newly gained, so the old part is empty. In the example
        // of AddExp it is 0.8 at level 4 and 0 at level 5.
        _Before.Fill = isNew ? 0 : (float)first.From / stretch.Required;
        _Now.Fill = experience / stretch.Required;
    }

    /// <summary>
    /// Called on each Draw, so the loop starts only if none is held. The closing sound needs a loop
    /// that has been started: a view drawn straight at its end stays silent.
    /// </summary>
    void UpdateWheelSound(bool isRunning)
    {
        if (isRunning)
            _LoopWheelSound ??= Audio?.PlaySound2D(LoopWheelSoundKey);
        else if (_LoopWheelSound is { } loop)
        {
            loop.Stop();
            _LoopWheelSound = null;
            Audio?.PlaySound2D(EndWheelSoundKey);
        }
    }

    /// <summary>The bar's run within one level.</summary>
    readonly record struct Stretch(int Level, int From, int To, int Required)
    {
        /// <summary>
        /// Depends on the share of the level that is covered: 20 of 100 takes 0.3 + 0.2 * 2.7 =
        /// 0.84 seconds.
        /// </summary>
        public float Seconds => Maths.Lerp(MinLevelProgressTime, MaxLevelProgressTime, Maths.InverseLerp(0, Required, To - From));
    }
}
