/*
 * Assembles the battle interface once, as a tree of screens under one new root object. Build
 * creates the screens first and then fills them, with BuildSea and BuildControls handling the two
 * largest. Nearly every step follows one pattern: UIPanel.Build makes a panel on a screen, and the
 * object constructed around it takes over its behaviour. Which screen a panel goes to matters,
 * because the width limit and the groups given to the hide button are set per screen.
 */
using Quill.UI.Markers;
using Zeph.Crosshairs;
using Zeph.Hud;
using Zeph.Hud.Abilities;
using Zeph.Hud.Achievements;
using Zeph.Hud.Alerts;
using Zeph.Hud.Groups;
using Zeph.Hud.Helm;
using Zeph.Hud.Hiding;
using Zeph.Hud.Hull;
using Zeph.Hud.Menus;
using Zeph.Hud.Observing;
using Zeph.Hud.Results;
using Zeph.Hud.Teams;
using Zeph.Hud.Weapons;
using Zeph.Hud.Zooming;
using Zeph.Markers;
using Zeph.Markers.Radar;
using Zeph.Rendering.Cameras;
using Zeph.UI;

namespace Zeph;

/// <summary>Builds the panels of a battle; the <see cref="GameUIService"/> decides which of them show, and in which order.</summary>
public static class BattleScreen
{
    /// <param name="parent">Has the scene's main camera below it.</param>
    public static PanelSettings Build(SceneObject parent)
    {
        var root = new SceneObject("BattleScreen", parent);

        // What follows the sea fills the window; groups of controls keep within reach of the eye in a very wide one.
        var sea = Ui.Screen("Sea", parent: root);
        var controls = Ui.Screen("Controls", parent: root);
        var neverHidden = Ui.Screen("Never hidden", parent: root);
        // Only these two screens get the limit; the sea and the result screen are left without
        // one.
        controls.MaxWidth = neverHidden.MaxWidth = Metrics.MaxCanvasWidth;

        BuildSea(sea);
        BuildControls(controls);
        var hiding = new GameHidePanelSettings(UIPanel.Build<HideButtonPanel>(neverHidden));
        // The button receives one group for the sea and one for the controls. The third screen
        // gets no group, so the button's own panel and the start, death and observer panels built
        // there stay out of its reach.
        new HidePanelButton(hiding.Button, sea.Add(new CanvasGroup()), controls.Add(new CanvasGroup()));
        new TimerStartMatch(UIPanel.Build<StartMatchUIPanel>(neverHidden));
        new FarewellPanelSettings(UIPanel.Build<DeadUIPanel>(neverHidden));
        new ObserverPanelSettings(UIPanel.Build<ObserverUIPanel>(neverHidden));
        new RespawnButtons(UIPanel.Build<GameDebugPanel>(neverHidden));
        new ResultPanelSettings(UIPanel.Build<MatchEndUIPanel>(Ui.Screen("Result", parent: root)));
        new HealthVignetteSettings(root);

        // The scene must already have its main camera below the parent when Build is called: a
        // missing one is not checked for here, and the zoom picture and the distortion view both
        // need it.
        var camera = parent.Find<MainCamera>(Scope.Descendants)!;
        ZoomPicture.Build(UIPanel.Build<ZoomPawnOrientationPanel>(controls), camera);
        new CameraDistortionView(camera.Object);
        return root.Add(new PanelSettings());
    }

    static void BuildSea(Canvas sea)
    {
        var main = UIPanel.Build<MainGamePanel>(sea);
        main.EdgeShade(Anchor.Top, 200, 0.42f);
        main.EdgeShade(Anchor.Bottom, 300, 0.5f);
        new ServiceInfoSettings(main);
        var markers = UIPanel.Build<MarkerPanel>(sea).Add(new KeepsSides());
        // Units and projectiles get a box and a canvas each, told apart by the layer mask, so a
        // marker appears in the box whose mask covers its layer.
        markers.Box("units").Stretch().Add(new MarkerCanvas { LayerMask = MarkerLayers.InWorld });
        markers.Box("projectiles").Stretch().Add(new MarkerCanvas { LayerMask = MarkerLayers.Projectiles });
        new CrosshairPanelSettings(UIPanel.Build<CrosshairPanel>(sea).Add(new KeepsSides()));
    }

    static void BuildControls(Canvas controls)
    {
        new SupportPanelSettings(UIPanel.Build<SupportPanel>(controls));
        new AchievementPanelSettings(UIPanel.Build<AchievementPanel>(controls));
        new BattleStatsPanelView(UIPanel.Build<BattleStatsPanel>(controls));
        new RadarWidget(UIPanel.Build<RadarPanel>(controls));
        new SpottedWidget(UIPanel.Build<SpottedPanel>(controls));
        new AlertsPanelSettings(UIPanel.Build<AlertsPanel>(controls));
        new BattleControlGroupPanelSettings(UIPanel.Build<ControlGroupsPanel>(controls));
        new ObserverControlGroupPanelSettings(UIPanel.Build<PawnObserverGroupsPanel>(controls));

        new ShipMovementPanelSettings(UIPanel.Build<ShipMovementPanel>(controls));
        new HelicopterMovementPanelSettings(UIPanel.Build<HelicopterMovementPanel>(controls));
        new StatusEffectsPanelSettings(UIPanel.Build<StatusEffectsPanel>(controls));
        new AbilityPanelSettings(UIPanel.Build<AbilityPanel>(controls));
        // Kept in a variable because the dive widget at the end needs its ship widget, so the
        // health bar must be built before that. The weapon panel is likewise shared by its own
        // settings and the dive widget.
        var health = new HealthBarPanelSettings(UIPanel.Build<HealthbarPanel>(controls));
        var weapons = UIPanel.Build<WeaponPanel>(controls);
        new WeaponPanelSettings(weapons);
        new DiveWidget(weapons, health.ShipWidget);
    }
}
