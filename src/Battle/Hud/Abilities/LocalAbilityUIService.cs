using Quill.Referee.Pawns;
using Quill.Signals;
using Zeph.Abilities;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Detection;
using Zeph.Hud.Alerts;
using Zeph.Hud.Desk;
using Zeph.Match;
using Zeph.UI;
using Zeph.Weapons;

namespace Zeph.Hud.Abilities;

/// <summary>Gives each active ability of the controlled unit a button, shows its state there and requests its use at a click.</summary>
public sealed class LocalAbilityUIService : HudService
{
    /// <summary>How long the screen says why a repair has not begun.</summary>
    const float SecondsOfRefusal = 2.5f;

    [Dependency] readonly AbilityPanelSettings _Panel = null!;
    [Dependency] readonly AlertsPanelSettings _AlertsPanelSettings = null!;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly VoiceSoundService _VoiceSoundService = null!;
    [Dependency] readonly LocalPlayerGameStateService _LocalPlayerGameStateService = null!;

    readonly List<Slot> _Slots = [];
    Entity _ControlledEntity;
    double _RefusedUntil;

    /// <summary>
    /// The button whose key was pressed during a change of control although the old unit has no such ability. It is meant for the unit that
    /// takes over.
    /// </summary>
    AbilityButton? _UsedAhead;

    /// <summary>False while a lesson has switched the abilities off. The end of a cooldown is then not announced.</summary>
    bool _AbilityIsOn = true;

    protected override void OnLoad()
    {
        Listen<LocalPlayerControlChangedSignal>(OnControlChanged);
        Listen<ChangeCameraTargetIntentionSignal>(_ => _UsedAhead = null);
        Listen<DeadSignal>(OnDead);
        Listen<SetUIPartStateSignal>(OnPartSwitched);
        foreach (var (index, button) in _Panel.AbilityGroupButtons.Index())
        {
            button.Button.Clicked += () => Use(button);
            _Panel.AbilityGroup.OnAction(BattleActions.Ability(index), () => UseAhead(button));
        }
    }

    protected override void Update()
    {
        _AlertsPanelSettings.Repair.Show(Clock.Current.GameTime < _RefusedUntil ? "Game/Repair/Whole" : null);
        if (!World.Exists(_ControlledEntity))
            return;
        foreach (var slot in _Slots)
        {
            var status = World.Get<AbilityStatusData>(slot.Ability);
            World.TryGet(slot.Ability, out AmmunitionData charges);
            bool isAdvised = World.IsEnabled<UseRecommendationTag>(slot.Ability)
                || (status.Status is AbilityStatus.Ready && WouldDrawOffMissile(slot.Ability));
            slot.Button.Show(status, charges.Infinity ? null : charges.AmmunitionCount, isAdvised);

            if (slot.WasReloading && status.Status is AbilityStatus.Ready && _AbilityIsOn)
                _VoiceSoundService.AddVoiceToQueue(World.Get<SFXAbilityData>(slot.Ability).ReadyVoiceName);
            slot.WasReloading = status.Status is AbilityStatus.Reloading;
        }
    }

    /// <summary>A bot saves its flares for a swarm, but most salvoes are of two or three missiles.</summary>
    bool WouldDrawOffMissile(Entity ability) => World.Has<MissileDefenceTag>(ability)
        && World.TryGet(_ControlledEntity, out ProjectileDangerAlertData danger) && danger.MissileDangers > 0;

    void OnControlChanged(LocalPlayerControlChangedSignal signal)
    {
        FillSlots(signal.NewControlledEntity);
        if (_UsedAhead is not null)
            Use(_UsedAhead);
        _UsedAhead = null;
    }

    void FillSlots(Entity unit)
    {
        _ControlledEntity = unit;
        _RefusedUntil = 0;
        _Slots.Clear();
        foreach (var button in _Panel.AbilityGroupButtons)
            button.Shown(false);
        if (!World.TryGetBuffer<AbilityElementData>(unit, out var abilities))
            return;

        foreach (var ability in abilities)
        {
            if (World.Has<PassiveAbilityTag>(ability.Entity))
                continue;
            if (_Panel.AbilityGroupButtons.ElementAtOrDefault(_Slots.Count) is not { } button)
            {
                Log.Error("Dont have free button for ability");
                return;
            }

            button.Initialize(GameIcons.OfItem(World.Get<ItemIdData>(ability.Entity).ItemId));
            _Slots.Add(new Slot(button, ability.Entity));
        }
    }

    void UseAhead(AbilityButton button)
    {
        if (_LocalPlayerGameStateService.WantedId is not null && !_Slots.Exists(slot => slot.Button == button))
            _UsedAhead = button;
    }

    void Use(AbilityButton button)
    {
        if (_Slots.Find(slot => slot.Button == button) is not { } slot || !World.TryGet(slot.Ability, out GameEntityId id))
            return;
        SignalBus.FireSignal(new LocalAbilityClicked(id.Id));

        // Repairing an undamaged hull would waste the charge.
        if (World.Get<AbilityStatusData>(slot.Ability).Status is AbilityStatus.Ready && World.HasNothingToRepair(slot.Ability))
        {
            _RefusedUntil = Clock.Current.GameTime + SecondsOfRefusal;
            return;
        }

        _RefusedUntil = 0;
        World.ActivateAbility(_SquadronInfoService, id.Id, _ControlledEntity, World.Get<AbilityIndexData>(slot.Ability).Index);
    }

    void OnDead(DeadSignal dead)
    {
        if (dead.Entity == _ControlledEntity)
            _Slots.Clear();
    }

    void OnPartSwitched(SetUIPartStateSignal signal)
    {
        if (signal.Part is UIPart.Abilities)
            _AbilityIsOn = signal.State;
    }

    sealed record Slot(AbilityButton Button, Entity Ability)
    {
        public bool WasReloading { get; set; }
    }
}
