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
        controls.MaxWidth = neverHidden.MaxWidth = Metrics.WidestCanvas;

        BuildSea(sea);
        BuildControls(controls);
        var hiding = GameHidePanelSettings.Build(UIPanel.Build<HideButtonPanel>(neverHidden));
        HidePanelButton.Build(hiding.Button, sea.Add(new CanvasGroup()), controls.Add(new CanvasGroup()));
        TimerStartMatch.Build(UIPanel.Build<StartMatchUIPanel>(neverHidden));
        FarewellPanelSettings.Build(UIPanel.Build<DeadUIPanel>(neverHidden));
        ObserverPanelSettings.Build(UIPanel.Build<ObserverUIPanel>(neverHidden));
        RespawnButtons.Build(UIPanel.Build<GameDebugPanel>(neverHidden));
        ResultPanelSettings.Build(UIPanel.Build<MatchEndUIPanel>(Ui.Screen("Result", parent: root)));
        HealthVignetteSettings.Build(root);

        var camera = parent.Find<MainCamera>(Scope.Descendants)!;
        ZoomPicture.Build(UIPanel.Build<ZoomPawnOrientationPanel>(controls), camera);
        CameraDistortionView.Build(camera.Object);
        return root.Add(new PanelSettings());
    }

    static void BuildSea(Canvas sea)
    {
        var main = UIPanel.Build<MainGamePanel>(sea);
        main.EdgeShade(Anchor.Top, 200, 0.42f);
        main.EdgeShade(Anchor.Bottom, 300, 0.5f);
        ServiceInfoSettings.Build(main);
        var markers = UIPanel.Build<MarkerPanel>(sea).Add(new KeepsSides());
        markers.Box("units").Stretch().Add(new MarkerCanvas { LayerMask = MarkerLayers.InWorld });
        markers.Box("projectiles").Stretch().Add(new MarkerCanvas { LayerMask = MarkerLayers.Projectiles });
        CrosshairPanelSettings.Build(UIPanel.Build<CrosshairPanel>(sea).Add(new KeepsSides()));
    }

    static void BuildControls(Canvas controls)
    {
        SupportPanelSettings.Build(UIPanel.Build<SupportPanel>(controls));
        AchievementPanelSettings.Build(UIPanel.Build<AchievementPanel>(controls));
        BattleStatsPanelView.Build(UIPanel.Build<BattleStatsPanel>(controls));
        RadarWidget.Build(UIPanel.Build<RadarPanel>(controls));
        SpottedWidget.Build(UIPanel.Build<SpottedPanel>(controls));
        AlertsPanelSettings.Build(UIPanel.Build<AlertsPanel>(controls));
        ControlGroupPanelSettings.Build<BattleControlGroupPanelSettings>(UIPanel.Build<ControlGroupsPanel>(controls));
        ControlGroupPanelSettings.Build<ObserverControlGroupPanelSettings>(UIPanel.Build<PawnObserverGroupsPanel>(controls));

        ShipMovementPanelSettings.Build(UIPanel.Build<ShipMovementPanel>(controls));
        HelicopterMovementPanelSettings.Build(UIPanel.Build<HelicopterMovementPanel>(controls));
        StatusEffectsPanelSettings.Build(UIPanel.Build<StatusEffectsPanel>(controls));
        AbilityPanelSettings.Build(UIPanel.Build<AbilityPanel>(controls));
        var health = HealthBarPanelSettings.Build(UIPanel.Build<HealthbarPanel>(controls));
        var weapons = UIPanel.Build<WeaponPanel>(controls);
        WeaponPanelSettings.Build(weapons);
        DiveWidget.Build(weapons, health.ShipWidget);
    }
}
