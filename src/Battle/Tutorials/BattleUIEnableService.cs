using Zeph.CameraControl;
using Zeph.Crosshairs;
using Zeph.Devices;
using Zeph.Hud;
using Zeph.Hud.Abilities;
using Zeph.Hud.Achievements;
using Zeph.Hud.Alerts;
using Zeph.Hud.Desk;
using Zeph.Hud.Groups;
using Zeph.Hud.Helm;
using Zeph.Hud.Hiding;
using Zeph.Hud.Hull;
using Zeph.Hud.Menus;
using Zeph.Hud.Teams;
using Zeph.Hud.Weapons;
using Zeph.Markers.Radar;

namespace Zeph.Tutorials;

/// <summary>
/// Lets a lesson hide and lock the parts of the battle's screen. That holds for keys and gamepad too: a button's key is silent with its
/// button, and the actions that the simulation reads directly are withheld here.
/// </summary>
public sealed class BattleUIEnableService : HudService
{
    [Dependency] readonly InputService _InputService = null!;
    [Dependency] readonly RadarWidget _Radar = null!;
    [Dependency] readonly HelicopterMovementPanelSettings _HelicopterMovementPanelSettings = null!;
    [Dependency] readonly ShipMovementPanelSettings _ShipMovementPanelSettings = null!;
    [Dependency] readonly OnScreenDragInput _OnScreenDragInput = null!;
    [Dependency] readonly BattleStatsPanelView _BattleStatsPanelView = null!;
    [Dependency] readonly WeaponPanelSettings _WeaponPanelSettings = null!;
    [Dependency] readonly DiveWidget _DiveWidget = null!;
    [Dependency] readonly AchievementPanelSettings _AchievementPanelSettings = null!;
    [Dependency] readonly CrosshairPanelSettings _CrosshairPanelSettings = null!;
    [Dependency] readonly HealthBarPanelSettings _HealthBarPanelSettings = null!;
    [Dependency] readonly AlertsPanelSettings _AlertsPanelSettings = null!;
    [Dependency] readonly AbilityPanelSettings _AbilityPanelSettings = null!;
    [Dependency] readonly StatusEffectsPanelSettings _StatusEffectsPanelSettings = null!;
    [Dependency] readonly SupportPanelSettings _SupportPanelSettings = null!;
    [Dependency] readonly BattleControlGroupPanelSettings _BattleControlGroupPanelSettings = null!;
    [Dependency] readonly SpottedWidget _Spotted = null!;
    [Dependency] readonly GameHidePanelSettings _GameHidePanel = null!;
    [Dependency] readonly TimerStartMatch _TimerStartMatch = null!;

    readonly HashSet<UIPart> _Hidden = [];
    readonly HashSet<UIInteractablePart> _Locked = [];

    public bool IsShown(UIPart part) => !_Hidden.Contains(part);

    public bool IsUsable(UIInteractablePart part) => !_Locked.Contains(part);

    protected override void OnLoad()
    {
        Listen<SetUIPartStateSignal>(signal => SetShown([signal.Part], signal.State));
        Listen<SetUIStateSignal>(signal => SetShown(Enum.GetValues<UIPart>(), signal.State));
        Listen<SetUIPartInteractableStateSignal>(signal => SetUsable([signal.Part], signal.State));
        Listen<SetUIInteractableStateSignal>(signal => SetUsable(Enum.GetValues<UIInteractablePart>(), signal.State));
    }

    protected override void OnUnload()
    {
        foreach (var action in _InputService.InputControls.Map.Actions)
            action.Withheld = false;
    }

    static void Note<T>(HashSet<T> exceptions, T part, bool state)
    {
        if (state)
            exceptions.Remove(part);
        else
            exceptions.Add(part);
    }

    void SetShown(UIPart[] parts, bool shown)
    {
        foreach (var part in parts)
        {
            Note(_Hidden, part, shown);
            foreach (var element in ElementsOf(part))
                HudGate.Of(element).IsShown = shown;
        }

        WithholdActions();
    }

    void SetUsable(UIInteractablePart[] parts, bool usable)
    {
        foreach (var part in parts)
        {
            Note(_Locked, part, usable);
            HudGate.Of(ElementOf(part)).IsUsable = usable;
        }

        // A click on an order of the telegraph would get round the lock of its arrows.
        HudGate.Of(_ShipMovementPanelSettings.Throttle.Track).TakesOrders =
            IsUsable(UIInteractablePart.Forward) && IsUsable(UIInteractablePart.Back);
        WithholdActions();
    }

    void WithholdActions()
    {
        bool hasHelm = IsShown(UIPart.ShipMovementControl);
        Allow(BattleActions.Forward, hasHelm && IsUsable(UIInteractablePart.Forward));
        Allow(BattleActions.Back, hasHelm && IsUsable(UIInteractablePart.Back));
        Allow(BattleActions.Left, hasHelm && IsUsable(UIInteractablePart.Left));
        Allow(BattleActions.Right, hasHelm && IsUsable(UIInteractablePart.Right));
        Allow(BattleActions.StickMovement, IsShown(UIPart.HelicopterMovementControl));
        Allow(BattleActions.Shoot, IsShown(UIPart.FireButton) && IsUsable(UIInteractablePart.FireButton));
        Allow(BattleActions.MouseLook, IsShown(UIPart.CameraInput));
        Allow(BattleActions.StickLook, IsShown(UIPart.CameraInput));
        Allow(BattleActions.Teams, IsShown(UIPart.BattleStats));

        void Allow(string action, bool allowed) => _InputService.InputControls.Map[action].Withheld = !allowed;
    }

    IEnumerable<IElement> ElementsOf(UIPart part) => part switch
    {
        UIPart.Radar => [_Radar],
        UIPart.Ping => [_Radar.Ping],
        UIPart.DistanceOfView => [_Radar.DistanceOfView],
        UIPart.CameraInput => [_OnScreenDragInput],
        UIPart.ShipMovementControl => [_ShipMovementPanelSettings],
        UIPart.HelicopterMovementControl => [_HelicopterMovementPanelSettings],
        UIPart.BattleStats => [_BattleStatsPanelView.Teams, _BattleStatsPanelView.Compass.Frame],
        UIPart.FireButton => [_WeaponPanelSettings.FireButton],
        UIPart.WeaponGroups => [_WeaponPanelSettings.WeaponGroupContainer],
        UIPart.ZoomButton => [_WeaponPanelSettings.ZoomButton],
        UIPart.DiveButton => [_DiveWidget.DiveButton],
        UIPart.RechargeButton => [_WeaponPanelSettings.RechargingButton, _WeaponPanelSettings.ChangeSectorAngleButton],
        UIPart.Achievement => [_AchievementPanelSettings.AchievementHost, _AchievementPanelSettings.Ribbons],
        UIPart.DamagePanel => [_AchievementPanelSettings],
        UIPart.Crosshair => [_CrosshairPanelSettings.MainCrosshairWidget],
        UIPart.ShipHealthBar => [_HealthBarPanelSettings.ShipWidget],
        UIPart.PawnHealthBar => [_HealthBarPanelSettings.PawnPlace],
        UIPart.Alerts => [_AlertsPanelSettings],
        UIPart.Abilities => [_AbilityPanelSettings.AbilityGroup],
        UIPart.Ability1 => [_AbilityPanelSettings.AbilityGroupButtons[0]],
        UIPart.Ability2 => [_AbilityPanelSettings.AbilityGroupButtons[1]],
        UIPart.StatusEffects => [_StatusEffectsPanelSettings.Container],
        UIPart.OpenMenuButton => [_SupportPanelSettings.OpenMenuButton],
        UIPart.ControlGroups => [_BattleControlGroupPanelSettings],
        UIPart.SpottedWidget => [_Spotted],
        UIPart.HideButton => [_GameHidePanel],
        UIPart.StartTimer => ContentsOf(_TimerStartMatch.Object),
        _ => [_WeaponPanelSettings.WeaponGroupButtons[part - UIPart.WeaponGroup1]],
    };

    IElement ElementOf(UIInteractablePart part) => part switch
    {
        UIInteractablePart.Forward => _ShipMovementPanelSettings.Throttle.Ahead,
        UIInteractablePart.Back => _ShipMovementPanelSettings.Throttle.Astern,
        UIInteractablePart.Right => _ShipMovementPanelSettings.RightButton,
        UIInteractablePart.Left => _ShipMovementPanelSettings.LeftButton,
        UIInteractablePart.FireButton => _WeaponPanelSettings.FireButton,
        _ => _WeaponPanelSettings.WeaponGroupButtons[part - UIInteractablePart.WeaponGroup1],
    };

    static IEnumerable<IElement> ContentsOf(SceneObject panel) => panel.Children.Select(child => (RectTransform)child.Transform);
}
