using TamberLib.Upgrades;
using Vantor.Interface;
using Zeph.Localization;
using Zeph.Profile.Inventory;

namespace Zeph.Hangar.Upgrades;

/// <summary>The chance of one outcome of an upgrade, and what that outcome does.</summary>
public sealed class UpgradeResultWidget : Widget
{
    const float FlashSeconds = 0.7f, Tinted = 0.1f, Flashed = 0.45f;

    Shape _Plate = null!;
    Text _PercentText = null!, _DescriptionText = null!;
    double _FlashTime = double.NegativeInfinity;

    public required UpgradeResult Outcome { get; init; }

    public static UpgradeResultWidget Build(IElement parent, UpgradeResult outcome)
    {
        var (color, icon) = UpgradeDial.LookOf(outcome);
        var plate = parent.Plate(Color.Clear, Metrics.ButtonCorner).Sized(0, 56).AsRow(14, new Insets(16, 0, 20, 0));
        plate.Icon(icon, 26, color);
        return plate.Add(new UpgradeResultWidget
        {
            Outcome = outcome,
            _Plate = plate,
            _DescriptionText = plate.Label("", TextStyle.Row).Shortened().Grow(),
            _PercentText = plate.Label("", TextStyle.Figure(24), Color.Lerp(color, Color.White, 0.25f)),
        });
    }

    /// <summary>The percentage is cut, never rounded up; below one the row is hidden.</summary>
    /// <param name="flashAfter">Seconds until it lights up; null for not at all.</param>
    public void Refresh(decimal chance, bool isLevel, float? flashAfter)
    {
        int percent = (int)(chance * 100);
        int force = UpgradeItemsService.UpgradeForce[UpgradeItemsService.ResultUpgradeToUpgradeType[Outcome]];
        this.Shown(percent > 0);
        _PercentText.Says("Window/UpgradeItem/Chance", percent);
        _DescriptionText.Says(Constants.UpgradeItemWindow.GetUpgradeResultDescriptionKey(Outcome, isLevel), force);
        _FlashTime = App.Clock.RealTime + flashAfter ?? double.NegativeInfinity;
    }

    protected override void OnFrame()
    {
        double age = App.Clock.RealTime - _FlashTime;
        float flash = age is >= 0 and < FlashSeconds ? 1 - (float)age / FlashSeconds : 0;
        _Plate.Color = UpgradeDial.LookOf(Outcome).Color.WithAlpha(float.Lerp(Tinted, Flashed, flash));
    }
}
