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
    [Dependency] readonly HelicopterMovementPanelSettings _Flight = null!;
    [Dependency] readonly ShipMovementPanelSettings _Helm = null!;
    [Dependency] readonly OnScreenDragInput _OnScreenDragInput = null!;
    [Dependency] readonly BattleStatsPanelView _BattleStats = null!;
    [Dependency] readonly WeaponPanelSettings _Weapons = null!;
    [Dependency] readonly DiveWidget _Dive = null!;
    [Dependency] readonly AchievementPanelSettings _Achievements = null!;
    [Dependency] readonly CrosshairPanelSettings _Crosshair = null!;
    [Dependency] readonly HealthBarPanelSettings _Health = null!;
    [Dependency] readonly AlertsPanelSettings _Alerts = null!;
    [Dependency] readonly AbilityPanelSettings _Abilities = null!;
    [Dependency] readonly StatusEffectsPanelSettings _StatusEffects = null!;
    [Dependency] readonly SupportPanelSettings _Support = null!;
    [Dependency] readonly BattleControlGroupPanelSettings _ControlGroups = null!;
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
        HudGate.Of(_Helm.Throttle.Track).TakesOrders = IsUsable(UIInteractablePart.Forward) && IsUsable(UIInteractablePart.Back);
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
        UIPart.ShipMovementControl => [_Helm],
        UIPart.HelicopterMovementControl => [_Flight],
        UIPart.BattleStats => [_BattleStats.Teams, _BattleStats.Compass.Frame],
        UIPart.FireButton => [_Weapons.FireButton],
        UIPart.WeaponGroups => [_Weapons.WeaponGroupContainer],
        UIPart.ZoomButton => [_Weapons.ZoomButton],
        UIPart.DiveButton => [_Dive.DiveButton],
        UIPart.RechargeButton => [_Weapons.RechargingButton, _Weapons.ChangeSectorAngleButton],
        UIPart.Achievement => [_Achievements.AchievementHost, _Achievements.Ribbons],
        UIPart.DamagePanel => [_Achievements],
        UIPart.Crosshair => [_Crosshair.MainCrosshairWidget],
        UIPart.ShipHealthBar => [_Health.ShipWidget],
        UIPart.PawnHealthBar => [_Health.PawnPlace],
        UIPart.Alerts => [_Alerts],
        UIPart.Abilities => [_Abilities.AbilityGroup],
        UIPart.Ability1 => [_Abilities.AbilityGroupButtons[0]],
        UIPart.Ability2 => [_Abilities.AbilityGroupButtons[1]],
        UIPart.StatusEffects => [_StatusEffects.Container],
        UIPart.OpenMenuButton => [_Support.OpenMenuButton],
        UIPart.ControlGroups => [_ControlGroups],
        UIPart.SpottedWidget => [_Spotted],
        UIPart.HideButton => [_GameHidePanel],
        UIPart.StartTimer => ContentsOf(_TimerStartMatch.Object),
        _ => [_Weapons.WeaponGroupButtons[part - UIPart.WeaponGroup1]],
    };

    IElement ElementOf(UIInteractablePart part) => part switch
    {
        UIInteractablePart.Forward => _Helm.Throttle.Ahead,
        UIInteractablePart.Back => _Helm.Throttle.Astern,
        UIInteractablePart.Right => _Helm.RightButton,
        UIInteractablePart.Left => _Helm.LeftButton,
        UIInteractablePart.FireButton => _Weapons.FireButton,
        _ => _Weapons.WeaponGroupButtons[part - UIInteractablePart.WeaponGroup1],
    };

    static IEnumerable<IElement> ContentsOf(SceneObject panel) => panel.Children.Select(child => (RectTransform)child.Transform);
}
