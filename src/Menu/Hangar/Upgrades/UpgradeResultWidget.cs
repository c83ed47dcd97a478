using Quill.Toolbox;
using TamberLib.Fleet.Upgrades;
using Zeph.UI.Animations;

namespace Zeph.Hangar.Upgrades;

/// <summary>The chance of one outcome of an upgrade, and what that outcome does.</summary>
public sealed class UpgradeResultWidget : Widget
{
    const float FlashSeconds = 0.7f, Tinted = 0.1f, Flashed = 0.4f;

    readonly FlashFX _FlashFX;
    readonly FlashFXText _PercentFlashFXText;
    readonly Text _DescriptionText;

    public UpgradeResultWidget(IElement parent, UpgradeResult outcome)
    {
        var (color, icon) = UpgradeDial.LookOf(outcome);
        parent.Plate(color.WithAlpha(Tinted), Metrics.ButtonCorner).Sized(0, 56).AsRow(14, new Insets(16, 0, 20, 0)).Add(this);
        _FlashFX = FlashFX.AddTo(this.Plate(color.WithAlpha(Flashed), Metrics.ButtonCorner).Stretch(), FlashSeconds);
        this.Icon(icon, 26, color);
        Outcome = outcome;
        _DescriptionText = this.Label("", TextStyle.Row).Shortened().Grow();
        _PercentFlashFXText = FlashFXText.Build(this, TextStyle.Figure(24), FlashSeconds);
        _PercentFlashFXText.SetupColor(Color.Lerp(color, Color.White, 0.25f), Color.White);
    }

    public UpgradeResult Outcome { get; }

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
