/*
 * Builds a battle HUD from the game's widgets and moves it without a battle. The constructor makes
 * a backdrop for ship markers and a battle screen, then each Build method creates one group, sets
 * its fixed figures once and adds a closure to _Motions. Show runs those closures for a given
 * second. Around, Left and Health turn the second into values, so the same second gives the same
 * figures; the exceptions are the main camera, which the sight needs, and the weapon last chosen
 * by a click.
 */
using TamberLib.Progress.Battles;
using Vantor.Devices;
using Vantor.Drawing;
using Vantor.Interface;
using Zeph.Abilities;
using Zeph.Crosshairs;
using Zeph.Hud.Abilities;
using Zeph.Hud.Achievements;
using Zeph.Hud.Alerts;
using Zeph.Hud.Groups;
using Zeph.Hud.Helm;
using Zeph.Hud.Hiding;
using Zeph.Hud.Hull;
using Zeph.Hud.Menus;
using Zeph.Hud.Teams;
using Zeph.Hud.Weapons;
using Zeph.Hud.Widgets;
using Zeph.Lifecycle;
using Zeph.Localization;
using Zeph.Markers.Radar;
using Zeph.Models.Land;
using Zeph.UI;
using Zeph.Weapons;
using Side = Zeph.Hud.Widgets.Side;

namespace Zeph.Tests;

/// <summary>A full battle screen whose every figure moves, with made-up values. The frame's bench times it too.</summary>
public sealed class SampleHud
{
    /// <summary>
    /// The order matches the buttons of the weapon panel, index by index. The entries are
    /// templates: BuildWeapons copies each with new progress for every moment and leaves these as
    /// they are.
    /// </summary>
    static readonly WeaponFace[] _Weapons =
    [
        new("mine", WeaponStatus.Ready, Ammunition: 6),
        new("torpedo", WeaponStatus.Reloading),
        new("guided_torpedo", WeaponStatus.NoTarget, Ammunition: 8),
        new("rocket", WeaponStatus.Ready, Ammunition: 24, Loaded: 3, Magazine: 4),
        new("main_gun", WeaponStatus.Inactive, Obstacle: Obstacle.UnderWater),
        new("aa_missile", WeaponStatus.NoAmmo, Ammunition: 0),
    ];

    readonly Canvas _Screen;

    /// <summary>Each action moves one group to a moment, in seconds.</summary>
    readonly List<Action<float>> _Motions = [];

    public SampleHud(SceneObject? parent)
    {
        var backdrop = Ui.Screen("Sea marks", parent: parent);
        backdrop.EdgeShade(Anchor.Top, 190, 0.48f);
        backdrop.EdgeShade(Anchor.Bottom, 300, 0.55f);
        Marks = backdrop.Box("marks").Stretch();
        _Screen = Ui.Screen("Battle", order: 1, parent).With(screen => screen.MaxWidth = Metrics.MaxCanvasWidth);
        // This belongs to the whole app's interface, not to this screen alone, as the action map
        // below belongs to the app's input.
        _Screen.App.Interface.Focus.Navigates = false;

        // The key caps take their letters from the game's action map.
        _Screen.App.Input.LoadMap("Config/InputControls").Enabled = true;
        BuildSight();
        BuildTop();
        BuildRecord();
        BuildChart();
        BuildHelm();
        BuildShip();
        BuildWeapons();
    }

    /// <summary>The layer for markers that follow ships.</summary>
    public RectTransform Marks { get; }

    public void Show(float seconds)
    {
        foreach (var motion in _Motions)
            motion(seconds);
    }

    /// <summary>Swings around a value, which it reaches two seconds into the scene.</summary>
    static float Around(float value, float swing, float seconds, float period = 9) =>
        value + swing * MathF.Sin((seconds - 2) * MathF.Tau / period);

    /// <summary>
    /// Counts down from atStart to zero, then starts again from the top. With 6.8 of 12.6 it gives
    /// 4.8 at two seconds, 0 at 6.8 and 11.6 at 7.8.
    /// </summary>
    static float Left(float atStart, float of, float seconds) => Maths.Repeat(atStart - seconds, of);

    void BuildSight()
    {
        var sight = new CrosshairPanelSettings(_Screen).MainCrosshairWidget;
        var face = new SightFace { Type = Zeph.Items.CrosshairType.TurretBase, MaxRange = 260, Spread = 0.012f };
        _Motions.Add(t =>
        {
            // Swings between 145 and 275 in 14 seconds. It is 210 at two seconds, passes 260 at
            // about 4 and falls below it again at about 7, and between the two the status is
            // OutOfRange.
            face.TargetDistance = Around(210, 65, t, 14);
            face.PointDistance = face.TargetDistance;
            var status = face.PointDistance > face.MaxRange ? WeaponStatus.OutOfRange : WeaponStatus.Ready;
            face.Weapon = new WeaponFace("", status, Loaded: 3, Magazine: 4);
            if (Camera.Main is { } camera)
                sight.Show(face, camera, inMiles: false);
        });

        var contact = _Screen.Plate(Palette.Ink900.WithAlpha(0.84f), Contour.Round).At(Anchor.Right, 44, 16).Sized(0, 38)
            .AsRow(7, new Insets(12, 0));
        contact.Icon("submarine", 22, Palette.Enemy);
        contact.Label("2.3 km");
        contact.Icon("triangle", 26, Palette.Enemy).At(Anchor.Right, -16, 0, Anchor.Center).Turned(90);
    }

    void BuildTop()
    {
        var top = new BattleStatsPanelView(_Screen);
        var own = top.Teams.Add("submarine", Side.Self);
        foreach (var (icon, hull) in new[] { ("frigate", 0.86f), ("carrier", 1), ("destroyer", 0.31f), ("cruiser", 0) })
            top.Teams.Add(icon, Side.Ally).ShowHull(hull);
        var enemies = new[] { ("destroyer", 0.38f), ("cruiser", 0.52f), ("carrier", 0.95f), ("submarine", 0.8f), ("frigate", 0) };
        foreach (var (icon, hull) in enemies)
            top.Teams.Add(icon, Side.Enemy).ShowHull(hull);
        // Typed by hand to agree with the hulls above: the player and three allies, and four
        // enemies, have more than zero.
        top.Teams.ShowAfloat(4, 4);
        top.Compass.ShowContacts([(42.6f, Side.Enemy), (26, Side.Enemy), (12, Side.Ally), (80, Side.Enemy)], bow: 60);

        var spotted = new SpottedWidget(_Screen);
        var alerts = new AlertsPanelSettings(_Screen);
        _Motions.Add(t =>
        {
            top.Teams.ShowTime(Left(464.5f, 600, t));
            // 8200 is the MaxHealth that BuildShip gives the hull bar, and both take their value
            // from Health, so the two displays agree.
            own.ShowHull(Health(t) / 8200);
            top.Compass.Heading = Around(42, 50, t, 30);
            spotted.View.Refresh(1);
            alerts.Missile.Refresh(2);
        });
    }

    void BuildRecord()
    {
        new ServiceInfoSettings(_Screen).VersionText.Says("Game/Hud/Version", Device.AppVersion);
        new SupportPanelSettings(_Screen);
        new GameHidePanelSettings(_Screen);
        var record = new AchievementPanelSettings(_Screen);
        foreach (var type in new[] { AchievementType.Crit, AchievementType.Arsons, AchievementType.PlaneKills, AchievementType.ShipKills })
        {
            var (icon, color) = GameIcons.Of(type);
            record.AchievementHost.Counter(icon, color).Value = "×2";
        }

        record.Ribbons.Ribbon("destroyed", "Game/Ribbon/ShipKills", "Dauntless", great: true);
        record.Ribbons.Ribbon("fire", "Game/Ribbon/Arsons", "");
        record.TotalDamage.SetTotalDamage(18_100, force: true);
        // Grows by 320 every 1.5 seconds, since the cast drops the fraction: at 4 seconds it is 18
        // 100 + 2 * 320 = 18 740.
        _Motions.Add(t => record.TotalDamage.SetTotalDamage(18_100 + 320 * (int)(t / 1.5f)));
    }

    void BuildChart()
    {
        var radar = new RadarWidget(_Screen);
        radar.Init(MapLayout.Load("map_1_archipelago"), angle: 0);
        radar.ShowDetectionDistance(metres: 195, "3.90 km");
        _Motions.Add(t =>
        {
            // Both coordinates share one phase, so the map slides along a diagonal, from (0, -150)
            // at two seconds to (40, -110) at 12. The marks below are placed once and don't follow
            // it.
            radar.UpdateMapPosition(new Vector3(Around(0, 40, t, 40), 0, Around(-150, 40, t, 40)));
            // The same swing as the compass heading in BuildTop, from -8 to 92, so the view turns
            // with the compass; change both together.
            radar.ShowView(Around(42, 50, t, 30), width: 46);
        });

        (string Icon, Side Side, float X, float Y, float Heading)[] marks =
        [
            ("mark_ally", Side.Self, 0, 0, 42), ("mark_ally", Side.Ally, -34, 28, 20), ("mark_ally", Side.Ally, 64, -40, 350),
            ("mark_enemy", Side.Enemy, 64, 68, 210), ("mark_enemy", Side.Enemy, 30, 110, 160), ("mark_lost", Side.Enemy, -42, 88, 140),
        ];
        foreach (var (icon, side, x, y, heading) in marks)
            radar.Icon(icon, 20, HudKit.ColorOf(side)).At(Anchor.Center, x, y).Turned(heading);

        var groups = new BattleControlGroupPanelSettings(_Screen).ControlGroupButtons;
        foreach (var (index, icon) in new[] { "submarine", "drone", "kamikaze_drone" }.Index())
        {
            groups[index].Shown(true).Initialize((uint)index, icon, isSquadron: index > 0);
            groups[index].UpdateStatus(alive: 3, whole: 4);
        }

        groups[0].SetOn(true);
    }

    void BuildHelm()
    {
        var helm = new ShipMovementPanelSettings(_Screen);
        helm.Throttle.Orders.Chosen = 0;
        _Motions.Add(t =>
        {
            // One swing feeds both the share and the figure: 0.64 reads as 18.5 at two seconds,
            // and the figure stays between 12.7 and 24.3.
            float speed = Around(0.64f, 0.2f, t, 20);
            helm.Throttle.ShowSpeed(speed, speed * 28.9f);
            helm.Turn.Show(Around(0.55f, 0.4f, t));
        });
    }

    /// <summary>
    /// Drops by 680 every 3 seconds through nine levels, from 6800 to 1360, and jumps back after 27
    /// seconds. The offset of 1.3 puts the first drop at 1.7 seconds, so the value at two seconds
    /// is 6120. It never reaches zero or the full 8200.
    /// </summary>
    static float Health(float seconds) => 6800 - 680 * MathF.Floor(Maths.Repeat(seconds + 1.3f, 27) / 3);

    void BuildShip()
    {
        var hull = new HealthBarPanelSettings(_Screen).ShipWidget;
        hull.Initialize("submarine");
        hull.Name.Value = "Nightjar";
        var dive = new DiveWidget(_Screen, hull);
        dive.Show(true);
        dive.DiveButton.Refresh(diving: false, wait: 0, locked: false);
        var effects = new StatusEffectsPanelSettings(_Screen).Views;
        var abilities = new AbilityPanelSettings(_Screen).AbilityGroupButtons;
        foreach (var (index, icon) in new[] { "repair", "smoke", "mark_target", "flares" }.Index())
            abilities[index].Initialize(icon);
        abilities[0].Show(Status(AbilityStatus.Ready, 0, 1), charges: 2, isAdvised: true);
        abilities[3].Show(Status(AbilityStatus.NoAmmo, 0, 1), charges: 0, isAdvised: false);

        _Motions.Add(t =>
        {
            hull.UpdateHealth(new HealthData { RawHealth = Health(t), HealthApproved = Health(t), MaxHealth = 8200 });
            dive.OxygenWidget.Refresh(Left(39.2f, 60, t) / 60, Left(39.2f, 60, t));
            // Staggers the effects by 5 seconds, starting at 16, 11 and 6 of 20, so that they
            // don't run out together.
            for (int i = 0; i < effects.Count; i++)
                effects[i].UpdateProgress(Left(16 - 5 * i, 20, t) / 20, stacks: i == 0 ? 2 : 1);
            abilities[1].Show(Status(AbilityStatus.Reloading, Left(19.9f, 40, t), 40), charges: 1, isAdvised: false);
            abilities[2].Show(Status(AbilityStatus.Active, Left(8.9f, 10, t), 10), charges: 3, isAdvised: false);
        });

        // The total must not be zero: states without a countdown pass 0 of 1, because 0 of 0 would
        // give NaN.
        static AbilityStatusData Status(AbilityStatus status, float left, float of) =>
            new() { Status = status, CurrentValue = left, CurrentValueNormalized = left / of };
    }

    void BuildWeapons()
    {
        const float ReloadSeconds = 12.6f;

        var panel = new WeaponPanelSettings(_Screen);
        panel.FireButton.Shown(true);
        panel.RechargingButton.Shown(true);
        panel.ChangeSectorAngleButton.Shown(true);
        // Captured by the click handlers and by the motion, so a click takes effect at the next
        // Show. It starts on the rocket, and only the chosen weapon's face goes to the fire
        // button.
        int chosen = 3;
        foreach (var (index, button) in panel.WeaponGroupButtons.Index())
            button.Shown(true).Button.Clicked += () => chosen = index;

        _Motions.Add(t =>
        {
            // All six weapons share this countdown, whatever their status. At the start 6.8 of
            // 12.6 seconds are left, so the progress is 1 - 6.8 / 12.6, about 0.46.
            float left = Left(6.8f, ReloadSeconds, t);
            for (int i = 0; i < _Weapons.Length; i++)
            {
                var face = _Weapons[i] with { Progress = 1 - left / ReloadSeconds, SecondsLeft = left };
                panel.WeaponGroupButtons[i].Show(face, i == chosen, hasOthers: true);
                if (i == chosen)
                    panel.FireButton.Show(face);
            }
        });
    }
}
