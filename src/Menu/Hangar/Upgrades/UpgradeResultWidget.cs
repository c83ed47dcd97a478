using Quill.Toolbox;
using TamberLib.Fleet.Upgrades;
using Zeph.UI.Animations;

namespace Zeph.Hangar.Upgrades;

/// <summary>The chance of one outcome of an upgrade, and what that outcome does.</summary>
public sealed class UpgradeResultWidget : Widget
{
    const float FlashSeconds = 0.7f, Tinted = 0.1f, Flashed = 0.4f;

    FlashFX _FlashFX = null!;
    FlashFXText _PercentFlashFXText = null!;
    Text _DescriptionText = null!;

    public required UpgradeResult Outcome { get; init; }

    public static UpgradeResultWidget Build(IElement parent, UpgradeResult outcome)
    {
        var (color, icon) = UpgradeDial.LookOf(outcome);
        var plate = parent.Plate(color.WithAlpha(Tinted), Metrics.ButtonCorner).Sized(0, 56).AsRow(14, new Insets(16, 0, 20, 0));
        var flash = FlashFX.AddTo(plate.Plate(color.WithAlpha(Flashed), Metrics.ButtonCorner).Stretch(), FlashSeconds);
        plate.Icon(icon, 26, color);
        var row = plate.Add(new UpgradeResultWidget
        {
            Outcome = outcome,
            _FlashFX = flash,
            _DescriptionText = plate.Label("", TextStyle.Row).Shortened().Grow(),
            _PercentFlashFXText = FlashFXText.Build(plate, TextStyle.Figure(24), FlashSeconds),
        });
        row._PercentFlashFXText.SetupColor(Color.Lerp(color, Color.White, 0.25f), Color.White);
        return row;
    }

    /// <summary>Below one percent the row is hidden.</summary>
    /// <param name="gain">The points or levels that a success adds.</param>
    /// <param name="flashAfter">Seconds until it lights up; null for not at all.</param>
    public void Refresh(int percent, int gain, bool isLevel, float? flashAfter)
    {
        _PercentFlashFXText.Text.Says("Window/UpgradeItem/Chance", percent);
        _DescriptionText.Says(Constants.UpgradeItemWindow.GetUpgradeResultDescriptionKey(Outcome, isLevel), gain);
        if (this.Shown(percent > 0).Object.Active && flashAfter is { } delay)
            this.DelayedAction(delay, Flash, realtime: true);
    }

    void Flash()
    {
        _FlashFX.Flash();
        _PercentFlashFXText.Flash();
    }
}
