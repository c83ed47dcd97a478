using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Protocol.Snapshots;
using Quill.Referee.Pawns;
using Quill.Signals;
using Zeph.Air;
using Zeph.Audio;
using Zeph.Core;
using Zeph.Hud.Desk;
using Zeph.Items;
using Zeph.Items.Stats;
using Zeph.Lifecycle;
using Zeph.Match;
using Zeph.Net;
using Zeph.UI;
using Zeph.Weapons;

namespace Zeph.Hud.Weapons;

/// <summary>Gives each weapon group of the controlled unit a button, shows its state there and hands the player's choices on.</summary>
public sealed class LocalWeaponUIService : HudService
{
    const string TargetLockVoice = "target_lock_voice";

    [Dependency] readonly WeaponPanelSettings _Panel = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly ISquadronInfoService _SquadronInfoService = null!;
    [Dependency] readonly GameStateService _GameStateService = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly ShipConfigs _ShipConfigs = null!;
    [Dependency] readonly VehicleConfigs _VehicleConfigs = null!;
    [Dependency] readonly VoiceSoundService _VoiceSoundService = null!;
    [Dependency] readonly LocalPlayerGameStateService _LocalPlayerGameStateService = null!;

    readonly List<Slot> _Slots = [];

    /// <summary>
    /// Keyed by unit, or by squadron for its members, so that the successor of a lost leader goes on with the same weapon.
    /// </summary>
    readonly Dictionary<uint, int> _SelectedByPlayerWeaponGroups = [];

    uint _ControlledEntityId;
    Entity _ControlledEntity;
    Slot? _Chosen;
    bool _Captured;

    /// <summary>The chosen dock, from when its craft start down the ramp until the gun is selected again.</summary>
    Slot? _Emptied;

    /// <summary>The button whose key was pressed during a change of control. It is meant for the unit that takes over.</summary>
    WeaponGroupButton? _ChosenAhead;

    /// <summary>The chosen group as the fire button shows it; null while there is none.</summary>
    public WeaponFace? ChosenFace { get; private set; }

    protected override void OnLoad()
    {
        Listen<LocalPlayerControlChangedSignal>(OnControlChanged);
        Listen<ChangeControlIntentionSignal>(OnControlRequested);
        Listen<SelectSocketGroupSignal>(OnGroupSelected);
        Listen<SpawnSignal>(OnSpawned);
        Listen<DeadSignal>(OnDead);
        foreach (var button in _Panel.WeaponGroupButtons)
            button.Button.Clicked += () => Select(_Slots.Find(slot => slot.Button == button));
        for (int index = 0; index < BattleActions.WeaponCount; index++)
        {
            var button = _Panel.WeaponGroupButtons[index];
            _Panel.WeaponGroupContainer.OnAction(BattleActions.Weapon(index), () => ChooseAhead(button));
        }

        _Panel.WeaponGroupContainer.OnAction(BattleActions.NextWeapon, () => SelectNeighbour(1));
        _Panel.WeaponGroupContainer.OnAction(BattleActions.PreviousWeapon, () => SelectNeighbour(-1));
        _Panel.ZoomButton.Connect();
        _Panel.RechargingButton.Clicked += Reload;
        _Panel.ChangeSectorAngleButton.Clicked += () => World.ChangeSectorAngleWeaponGroup(_Chosen?.Group ?? Entity.Null);
    }

    protected override void LateUpdate()
    {
        ChosenFace = null;
        if (!World.Exists(_ControlledEntity))
            return;
        if (_Emptied is not null && !World.Singleton<LocalInputData>().Shoot)
            ReturnToGun();
        bool hasOthers = HasOthers();
        foreach (var slot in _Slots)
        {
            var face = WeaponFace.Of(World, _ControlledEntity, slot.Group, slot.Icon);
            slot.Button.Show(face, slot == _Chosen, hasOthers);
            if (slot == _Chosen)
                ShowChosen(slot.Group, face);
        }
    }

    void ShowChosen(Entity group, in WeaponFace face)
    {
        ChosenFace = face;
        var weapons = World.Get<WeaponGroupData>(group);
        var design = World.Get<WeaponGroupStaticData>(group);
        bool isPartlyLoaded = weapons.CurrentMagasin > 0 && weapons.CurrentMagasin != design.MagasinSize;
        _Panel.FireButton.Shown(true).Show(face);
        _Panel.RechargingButton.Shown(!design.VoleyShoot && design.MagasinSize > 1).Interactable = isPartlyLoaded && weapons.HasAmmunition;
        _Panel.ChangeSectorAngleButton.Shown(design.CanChangeAngleSector);
        _Panel.ShowSector(isNarrow: weapons.AdditionalRangeAngleIsLow == weapons.AdditionalRangeAngleSelected);
        AnnounceLock(group, face.Status);
    }

    void AnnounceLock(Entity group, WeaponStatus status)
    {
        if (status is WeaponStatus.Capturing && !World.Has<KamikazeLauncherTag>(World.FirstWeaponOf(group)))
            _Captured = true;
        if (status is not WeaponStatus.Ready || !_Captured)
            return;
        _Captured = false;
        _VoiceSoundService.AddVoiceToQueue(TargetLockVoice);
    }

    void OnControlChanged(LocalPlayerControlChangedSignal signal)
    {
        _ControlledEntityId = signal.NewControlledId;
        _ControlledEntity = signal.NewControlledEntity;
        _Captured = false;
        _Slots.Clear();
        foreach (var button in _Panel.WeaponGroupButtons)
            button.Shown(false);
        _Panel.FireButton.Shown(false);
        _Panel.RechargingButton.Shown(false);
        _Panel.ChangeSectorAngleButton.Shown(false);

        FillSlots();
        _Chosen = _Slots.Find(slot => World.IsEnabled<SelectedSocketGroupTag>(slot.Group));
        if (_Chosen is null)
            Select(_Slots.FirstOrDefault());
        else
            Remember(_Chosen);
        Select(_Slots.Find(slot => slot.Button == _ChosenAhead));
        _ChosenAhead = null;
    }

    void FillSlots()
    {
        if (!World.TryGetBuffer<SocketGroupElementData>(_ControlledEntity, out var groups))
            return;
        foreach (var element in groups)
        {
            var weapon = World.FirstWeaponOf(element.Entity);
            bool isChosenByHand = World.IsFiredByHand(element.Entity) || World.Has<VehicleSocketGroup>(element.Entity);
            if (weapon.IsNull || !isChosenByHand || ButtonIndexOf(weapon) is not { } index)
                continue;
            int groupId = World.Get<SocketGroupId>(element.Entity).Id;
            string itemId = World.Get<SpriteData>(weapon).ItemId;

            // The item of an air lift is its load, which may be the very one that the ship's dock has too.
            bool isAirLift = World.Has<LandingMotherShipPawnLauncher>(weapon);
            string icon = isAirLift ? GameIcons.Of(ItemSubtype.TransportHelicopter) : GameIcons.OfItem(itemId);
            if (_Panel.WeaponGroupButtons.ElementAtOrDefault(index) is { } button)
                _Slots.Add(new Slot(button.Shown(true), element.Entity, groupId, icon));
            else
                Log.Error($"Dont have free button for weapon {index}, {itemId}");
        }
    }

    /// <summary>Weapons take the buttons in their order, unless the unit has a mapping; one that the mapping leaves out has none.</summary>
    int? ButtonIndexOf(Entity weapon)
    {
        var ship = _ShipConfigs.Ships.Find(ship => ship.GameId == _ControlledEntityId);
        var vehicle = _VehicleConfigs.Vehicles.Find(vehicle => vehicle.GameId == _ControlledEntityId);
        if (!_StatsService.TryGetWeaponButtonMapping(ship?.ShipItemId ?? vehicle?.VehicleItemId ?? "", out var mapping))
            return _Slots.Count;
        var socket = (ship?.ShipSockets ?? vehicle?.Sockets)?.Find(socket => socket.GameId == World.Get<GameEntityId>(weapon).Id);
        return socket is not null && mapping.TryGetValue(socket.SocketName, out int index) ? index : null;
    }

    void Select(Slot? slot)
    {
        if (slot is null || _LocalPlayerGameStateService.WantedId is not null)
            return;
        _Emptied = null;
        Remember(slot);
        World.CreateSelectedSocketGroupEntity(slot.GroupId, _ControlledEntityId);
    }

    /// <summary>
    /// A player who comes back to the ship has her last gun selected, or her first, and not the launcher of their aircraft.
    /// </summary>
    void Remember(Slot slot)
    {
        uint unit = SquadronOrSelf(_ControlledEntityId);
        if (IsLauncher(slot) && World.Has<MainPawnTag>(_ControlledEntity) && _Slots.Find(other => !IsLauncher(other)) is { } gun)
            _SelectedByPlayerWeaponGroups.TryAdd(unit, gun.GroupId);
        else
            _SelectedByPlayerWeaponGroups[unit] = slot.GroupId;
    }

    bool IsLauncher(Slot slot) => World.Has<VehicleSocketGroup>(slot.Group);

    void ChooseAhead(WeaponGroupButton button)
    {
        if (_LocalPlayerGameStateService.WantedId is not null)
            _ChosenAhead = button;
    }

    /// <summary>A weapon that a lesson has hidden or locked is passed over.</summary>
    static bool IsOpen(Slot slot) => slot.Button.RectTransform.GroupsAllowInteraction;

    bool HasOthers()
    {
        foreach (var slot in _Slots)
        {
            if (slot != _Chosen && IsOpen(slot))
                return true;
        }

        return false;
    }

    void SelectNeighbour(int step)
    {
        var open = _Slots.FindAll(slot => slot == _Chosen || IsOpen(slot));
        if (open.Count > 0)
            Select(open[(Math.Max(open.IndexOf(_Chosen!), 0) + step + open.Count) % open.Count]);
    }

    void OnControlRequested(ChangeControlIntentionSignal request)
    {
        if (!_PlayerIdsService.IsLocal(request.GameIdToControl.GetShortPlayerId()))
            return;
        _ChosenAhead = null;
        SelectRemembered(request.GameIdToControl);
    }

    void OnSpawned(SpawnSignal spawn)
    {
        if (_Chosen is { } dock && World.Has<StraightLandingTag>(dock.Group) && World.Has<LandingVehicleTag>(spawn.Entity))
        {
            var launcher = World.LauncherOf(_SquadronInfoService.GetSquadronLauncherGameId(spawn.GameId));
            if (World.OwnerOf(launcher) == dock.Group)
                _Emptied = dock;
        }
    }

    /// <summary>
    /// Landing craft leave the player on the ship, unlike aircraft. Their launch must be over, since a trigger still held would fire the gun.
    /// </summary>
    void ReturnToGun()
    {
        if (_Emptied == _Chosen)
            SelectRemembered(_ControlledEntityId);
        _Emptied = null;
    }

    void SelectRemembered(uint unit)
    {
        if (_SelectedByPlayerWeaponGroups.TryGetValue(SquadronOrSelf(unit), out int groupId))
            World.CreateSelectedSocketGroupEntity(groupId, unit);
    }

    uint SquadronOrSelf(uint unit) =>
        _SquadronInfoService.IsSquadronMember(unit) ? _SquadronInfoService.GetSquadronGameId(unit) : unit;

    void OnGroupSelected(SelectSocketGroupSignal signal)
    {
        if (signal.PawnGameId != _ControlledEntityId || signal.SocketGroupId == _Chosen?.GroupId)
            return;
        _Chosen = null;
        foreach (var slot in _Slots)
            if (slot.GroupId == signal.SocketGroupId)
                _Chosen = slot;
        _Captured = false;
        if (_GameStateService.CurrentGameState is not GameState.Preparation)
            SignalBus.FireSignal(new HapticFeedbackSignal());
    }

    void OnDead(DeadSignal dead)
    {
        if (dead.Entity != _ControlledEntity)
            return;
        _Slots.Clear();
        _Chosen = null;
    }

    /// <summary>A squadron reloads together.</summary>
    void Reload()
    {
        if (_Chosen is null)
            return;
        World.TryGet(_ControlledEntity, out OwnerData owner);
        if (!World.TryGetBuffer<SquadronParticipantElement>(owner.Entity, out var members))
        {
            World.RechargeWeaponGroup(_Chosen.Group);
            return;
        }

        foreach (var member in members)
        {
            if (World.Has<SocketGroupElementData>(member.Entity))
                World.RechargeWeaponGroup(World.GroupOf(member.Entity, _Chosen.GroupId));
        }
    }

    sealed record Slot(WeaponGroupButton Button, Entity Group, int GroupId, string Icon);
}
