/*
 * Turns the season's total points into progress within the current level and shows it as a number,
 * a text and a bar. The track signals mark the strip as stale, and Refresh then reads everything
 * anew from the service.
 */
using Quill.Toolbox;

namespace Zeph.Pass.Parts;

/// <summary>The level that the player has reached, and the progress to the next.</summary>
public sealed class SeasonLevelStrip : PassWidget
{
    const float MeterWidth = 396;

    [Dependency] readonly BattlePassService _Pass = null!;

    readonly LevelHexagon _Level;
    readonly Text _LevelText, _ExpText;
    readonly Bar _Bar;

    public SeasonLevelStrip(IElement parent) : base(parent)
    {
        this.AsRow(16).CatchingPointer().WithHint("Pass/PointsHint");
        _Level = new LevelHexagon(this, 76, lit: true);
        var meter = this.Column(8).Sized(MeterWidth, 0);
        var figures = meter.Row();
        _LevelText = figures.Label("", TextStyle.Row).Grow();
        _ExpText = figures.Label("", TextStyle.Figure(16), Palette.TextMid);
        _Bar = meter.Bar(Palette.Signal, 12);
        RefreshWithTrack();
    }

    public override void Refresh()
    {
        int level = _Pass.CurrentLevel;
        // The service's figures are season totals, so the level's start is taken off both. With a
        // start of 1000, the next level at 1500 and 1200 points, 200 of 500 are gathered and the
        // bar stands at 0.4.
        int start = _Pass.GetLevelRequiredExperience(level);
        int span = _Pass.NextLevelBPExperience - start;
        int gathered = _Pass.CurrentBPExperience - start;
        bool isLast = level == _Pass.MaxLevel;
        _Level.Number.Value = $"{level}";
        _LevelText.Says(isLast ? "Pass/LastLevel" : "Pass/Level", level);
        _ExpText.Shown(!isLast).Says("Pass/Points", gathered.ToSpacedString(), span.ToSpacedString());
        // The last level gets a full bar without using the span.
        _Bar.Value = isLast ? 1 : (float)gathered / span;
    }
}
