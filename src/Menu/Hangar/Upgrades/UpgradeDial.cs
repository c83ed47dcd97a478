using Quill.UI.Interpolators;
using TamberLib.Fleet.Upgrades;
using Zeph.Cards.Info;
using Zeph.Events;
using Zeph.UI.UpgradeWheel;

namespace Zeph.Hangar.Upgrades;

/// <summary>The wheel of an upgrade with its arrow, and a hub that shows the attempted step or its outcome.</summary>
public sealed class UpgradeDial : Widget
{
    const float Diameter = 440, Thickness = 92, HubDiameter = Diameter - 2 * Thickness - 16, RaysDiameter = 1100;
    const float ArrowKick = 20, BannerSwell = 0.5f, StatusInSpin = 0.45f;

    readonly CanvasGroup _Status, _Banner;
    readonly Text _StatusTitle, _Levels, _BannerText;
    readonly Icon _BannerIcon;
    readonly Shape _Hub;
    readonly UIInterpolatorAnimator _Arrow;
    readonly Sunburst _Rays;
    UpgradeResult? _Outcome;
    Color _Light;
    bool _IsSpinning, _IsWin;

    public UpgradeDial(IElement parent)
    {
        parent.Box("dial").Sized(Diameter + 24).Add(this);
        _Rays = this.Box("rays").Sized(RaysDiameter).Add(new Sunburst()).Shown(false);
        this.Disc(Palette.Abyss, Diameter + 24).Bordered(Palette.Line.WithAlpha(0.3f), 2).Shadowed(Shadow.Menu);
        Wheel = new UpgradeWheelWidget(this, Diameter, Thickness, [.. UpgradeItemData.Wheel.Select(LookOf)]);
        _Hub = this.Disc(Palette.Ink800, HubDiameter).BlendedTo(Palette.Ink900);

        _Status = this.Column(4, across: Align.Center).Add(new CanvasGroup());
        _StatusTitle = _Status.Label("", TextStyle.Label, Palette.TextMid);
        _Levels = _Status.Label("", TextStyle.Figure(44));
        _Banner = this.Column(6, across: Align.Center).Add(new CanvasGroup { Alpha = 0 });
        _BannerIcon = _Banner.Icon("upgrade", 64);
        _BannerText = _Banner.Label("", TextStyle.WindowTitle with { Raked = true });

        var arrow = this.Box("arrow").Sized(56).At(Anchor.Top, 0, -18);
        arrow.Icon("triangle", 56, Palette.Signal).Rimmed().Turned(180);
        _Arrow = UIInterpolatorAnimator.AddKick(arrow, ArrowKick);
        Wheel.Passed += () => _Arrow.Play();
    }

    public UpgradeWheelWidget Wheel { get; }

    public static (Color Color, string Icon) LookOf(UpgradeResult outcome) => outcome switch
    {
        UpgradeResult.EpicFailure => (Palette.Bad, "arrow_down"),
        UpgradeResult.Success => (UpgradeColors.Normal, "upgrade"),
        UpgradeResult.UltraSuccess => (UpgradeColors.Ultra, "star"),
        _ => (Palette.TextLow, "close"),
    };

    /// <summary>Returns to rest, and shows the chances of the next attempt.</summary>
    public void Refresh(UpgradeItemData data, bool isLevel, bool immediate)
    {
        _Outcome = null;
        _IsSpinning = false;
        Wheel.Restore();
        float[] shares = [.. data.Chances.Select(chance => (float)chance)];
        if (data.MaxUpgrade)
            shares = Array.ConvertAll(UpgradeItemData.Wheel, outcome => outcome == UpgradeResult.UltraSuccess ? 1f : 0);
        Wheel.SetProbabilities(shares, immediate);

        _StatusTitle.Says(isLevel ? "Window/UpgradeItem/Levels" : "Window/UpgradeItem/Points");
        string stepKey = data.CanUpgrade ? "Window/UpgradeItem/Step" : "Window/UpgradeItem/Highest";
        _Levels.Says(stepKey, data.Stat.AllUpgradeCount, data.NextPoints);
    }

    public void Spin(float landingFraction, Action finished)
    {
        _IsSpinning = true;
        Wheel.Spin(landingFraction, finished);
    }

    public void ShowResult(UpgradeResult outcome)
    {
        _Outcome = outcome;
        _IsWin = outcome is UpgradeResult.Success or UpgradeResult.UltraSuccess;
        (_Light, _BannerIcon.IconName) = LookOf(outcome);
        var ink = Color.Lerp(_Light, Color.White, 0.2f);
        _BannerIcon.Color = ink;
        _BannerText.Says($"Window/UpgradeItem/Result/{outcome}").Color = ink;
        _Rays.Seconds = 0;
        _Arrow.Play();
    }

    protected override void OnFrame()
    {
        float status = _IsSpinning ? StatusInSpin : 1;
        _Status.Alpha = _Outcome is null ? Motion.Chase(_Status.Alpha, status, FrameSeconds) : 0;
        _Status.Shown(_Status.Alpha > 0);
        float shown = Motion.Chase(_Banner.Alpha, _Outcome is null ? 0 : 1, FrameSeconds);
        _Banner.Alpha = shown;
        _Banner.Shown(shown > 0).Transform.LocalScale = new Vector3(_Outcome is null ? 1 : 1 + BannerSwell * (1 - shown));
        _Hub.Bordered(Color.Lerp(Palette.Line.WithAlpha(0.2f), _Light, shown), 2);
        _Hub.Shadow = new Shadow(24, 0, _Light.WithAlpha(0.7f * shown));
        _Rays.Shown(_IsWin && shown > 0).Color = _Light.WithAlpha(0.6f * shown);
        _Rays.Seconds += FrameSeconds;
    }
}
