using Quill.UI.Interpolators;
using Zeph.Hud.Widgets;
using Zeph.Localization;
using static Zeph.Localization.Constants.GameStringKeys;

namespace Zeph.Hud.Alerts;

/// <summary>The warnings under the compass.</summary>
public sealed class AlertsPanelSettings : Widget, ISceneSetting
{
    public AlertsPanelSettings(IElement panel)
    {
        panel.Row(12).At(Anchor.Top, 0, 204).Add(this);
        Landing = new HintView(this, "landing_craft");
        Grounding = new HintView(this, "anchor");
        Air = new HintView(this, "oxygen");
        Border = new HintView(this, "map");
        ShipLost = new HintView(this, "sinking");
        Repair = new HintView(this, "repair");
        LowAir = new GameAlertView(this.Warning("oxygen", "Game/Alert/LowAir", urgent: true));
        Missile = new GameAlertView(this.Warning("missile_alert", MissileAlertKey, urgent: true), showsCount: true);
        HeavyMissile = new GameAlertView(this.Warning("heavy_rocket", "Game/Alert/HeavyMissile", urgent: true));
        MainPawnDamage = new GameAlertView(this.Warning("engine_hit", MainPawnDamageAlertKey, urgent: true));
    }

    public GameAlertView Missile { get; }
    public GameAlertView HeavyMissile { get; }
    public GameAlertView MainPawnDamage { get; }
    public GameAlertView LowAir { get; }
    public HintView Landing { get; }
    public HintView Grounding { get; }
    public HintView Air { get; }
    public HintView Border { get; }
    public HintView ShipLost { get; }
    public HintView Repair { get; }
}

/// <summary>A line that says what to do next.</summary>
public sealed class HintView
{
    readonly Shape _Plate;
    readonly Text _Text;
    (string? Key, string Argument) _Said = (null, "");

    public HintView(IElement host, string icon)
    {
        _Plate = host.HudPlate(Contour.Round).Sized(0, 40).AsRow(8, new Insets(14, 0, 18, 0)).Shown(false);
        _Plate.Icon(icon, 24, Palette.Signal);
        _Text = _Plate.Label("", TextStyle.Row);
    }

    /// <summary>What is said at the moment, or null.</summary>
    public string? Words => _Plate.Object.Active ? _Text.Literal : null;

    /// <summary>Call it each frame.</summary>
    /// <param name="key">Null hides the line.</param>
    public void Show(string? key, string argument = "")
    {
        if (_Said == (key, argument))
            return;
        _Said = (key, argument);
        _Plate.Shown(key is not null);
        if (key is not null)
            _Text.Says(key, argument);
    }
}

/// <summary>The warning that an enemy sees the controlled unit.</summary>
public sealed class SpottedWidget : Widget, ISceneSetting
{
    public SpottedWidget(IElement panel)
    {
        panel.Box("spotted").Stretch().Add(this);
        var warning = this.Warning("detected", "Game/Alert/Spotted").At(Anchor.Top, 0, 156);
        View = new GameAlertView(warning);
    }

    public GameAlertView View { get; }
}

/// <summary>A warning that fades in while its value is above 0, and gives up its place once it has faded out.</summary>
public sealed class GameAlertView
{
    readonly CanvasGroup _Group;
    readonly Text _CountText;
    readonly UIInterpolatorAnimator _Swell;

    public GameAlertView(Shape pill, bool showsCount = false)
    {
        Plate = pill.RectTransform;
        _Group = pill.Shown(false).Add(new CanvasGroup { Alpha = 0 });
        _CountText = pill.Label("", TextStyle.Figure(18)).Shown(showsCount);

        // Makes the number swell away from the words in front of it.
        _CountText.RectTransform.Pivot = new Vector2(0, 0.5f);
        _Swell = UIInterpolatorAnimator.AddSwell(_CountText, 1.5f);
    }

    public RectTransform Plate { get; }
    public int Count { get; private set; }

    /// <summary>Call it each frame.</summary>
    public void Refresh(int count)
    {
        if (count > 0 && count != Count)
        {
            _CountText.Write($"×{count}");
            _Swell.Play();
        }

        Count = count;
        _Group.Alpha = Maths.MoveTowards(_Group.Alpha, count > 0 ? 1 : 0, Clock.Current.RealDeltaTime / Motion.PanelIn);
        _Group.Shown(_Group.Alpha > 0);
    }
}
