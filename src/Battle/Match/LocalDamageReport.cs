/*
 * Collects the damage and hits that are passed in and turns them into signals at two paces.
 * AddDamage adds to the battle sums by slot and subtype, and for weapons that do not fire by
 * themselves also to a sum per target; AddHit notes targets hit. ReportFrame, hooked to OnUpdate
 * by Load, sends the sums and hits per target and clears them, while ReportBattle sends the battle
 * sums and leaves them in place. Load also keeps the controlled unit's id up to date, which AddHit
 * relies on; Unload undoes both.
 */
using Quill.Protocol;
using Quill.Referee.Pawns;
using Quill.Signals;
using Quill.Toolbox;
using TamberLib.Fleet.Equipment;
using Zeph.Core;
using Zeph.Lifecycle;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Weapons;

namespace Zeph.Match;

/// <summary>
/// Reports the damage that the local player deals: once a frame for each target, without the automatic weapons, and at the end of the
/// battle all of it, by weapon and by unit.
/// </summary>
sealed class LocalDamageReport
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly World _World = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly GameIdCheckerService _GameIdCheckerService = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;

    readonly Dictionary<uint, float> _LastDamageFromLocalPlayer = [];
    readonly HashSet<uint> _LastHitsFromLocalPlayer = [];
    /// <summary>
    /// Answers of FiresByItself by weapon id. An entry is never renewed, so the first lookup of a
    /// weapon decides for the life of this object.
    /// </summary>
    readonly Dictionary<uint, bool> _AutoFireWeaponStatus = [];
    uint _ControlledEntityId;

    public Dictionary<EquipmentSlotType, float> ByWeaponSlot { get; } = [];
    public Dictionary<PawnSubtype, float> ByPawnSubtype { get; } = [];

    public void Load()
    {
        _SignalBus.Subscribe<LocalPlayerControlChangedSignal>(control => _ControlledEntityId = control.NewControlledId, this);
        _VantorEventProvider.OnUpdate += ReportFrame;
    }

    public void Unload()
    {
        _SignalBus.UnSubscribeFromAll(this);
        _VantorEventProvider.OnUpdate -= ReportFrame;
    }

    /// <summary>
    /// Does not check who owns the source, so the caller must pass only what the local player has
    /// dealt.
    /// </summary>
    public void AddDamage(uint targetId, uint sourceId, float damage)
    {
        var slot = SlotOf(sourceId.GetWeaponId());
        if (slot is EquipmentSlotType.None)
            return;

        uint pawnId = sourceId.GetPawnId();
        var subtype = _GameIdCheckerService.GetPawnSubType(pawnId);
        Add(ByWeaponSlot, slot, damage);
        // A blow of 100 from Pawn_Torpedo adds 100 to Pawn_Torpedo and 100 to Torpedo, so the
        // slots together can exceed the damage dealt.
        if (NamesakeOnShips(slot) is { } namesake)
            Add(ByWeaponSlot, namesake, damage);
        Add(ByPawnSubtype, subtype, damage);
        // What is not a ship counts for its own subtype and again for that of its mother ship, so
        // these sums overlap too.
        if (!_PawnService.IsShip(pawnId))
            Add(ByPawnSubtype, _GameIdCheckerService.GetPawnSubType(_GameIdCheckerService.GetMotherShipGameId(pawnId)), damage);
        if (FiresByItself(sourceId))
            return;

        Add(_LastDamageFromLocalPlayer, targetId, damage);
        _SignalBus.FireSignal(new LocalPlayerApplyDamageSignal(damage, subtype, slot));
    }

    /// <summary>
    /// Adds to the present sums and bypasses AddDamage: namesakes and mother ships are not credited
    /// again, so the diary's sums must already include them.
    /// </summary>
    public void Restore(BattleDiary past)
    {
        foreach (var (slot, damage) in past.DamageByWeaponSlot)
            Add(ByWeaponSlot, slot, damage);
        foreach (var (subtype, damage) in past.DamageByPawnSubtype)
            Add(ByPawnSubtype, subtype, damage);
    }

    public void AddHit(uint targetId, uint sourceId)
    {
        // Unlike damage, hits count only from the unit under control. The set reduces several hits
        // on one target in a frame to a single signal.
        if (sourceId.GetPawnId() == _ControlledEntityId && !FiresByItself(sourceId))
            _LastHitsFromLocalPlayer.Add(targetId);
    }

    /// <param name="total">As the room has counted it, which is what the result and the tables show.</param>
    public void ReportBattle(float total)
    {
        foreach (var (slot, damage) in ByWeaponSlot)
            _SignalBus.FireSignal(new LocalPlayerApplyDamageBattleResultWeaponSlotSignal(damage, slot));
        foreach (var (subtype, damage) in ByPawnSubtype)
            _SignalBus.FireSignal(new LocalPlayerApplyDamageBattleResultPawnTypeSignal(damage, subtype));
        _SignalBus.FireSignal(new LocalPlayerApplyDamageBattleResultSignal(total));
    }

    static void Add<TKey>(Dictionary<TKey, float> sums, TKey key, float damage) where TKey : notnull =>
        sums[key] = sums.GetValueOrDefault(key) + damage;

    /// <summary>A challenge names only the weapon, and those of aircraft and troops have the same names.</summary>
    static EquipmentSlotType? NamesakeOnShips(EquipmentSlotType slot) => slot switch
    {
        EquipmentSlotType.Pawn_Turret => EquipmentSlotType.Turret,
        EquipmentSlotType.Pawn_Mortar => EquipmentSlotType.Mortar,
        EquipmentSlotType.Pawn_Torpedo => EquipmentSlotType.Torpedo,
        EquipmentSlotType.Pawn_GuidedMissile => EquipmentSlotType.GuidedMissile,
        EquipmentSlotType.Pawn_StrategicMissile => EquipmentSlotType.StrategicMissile,
        _ => null,
    };

    /// <summary>
    /// An id that is itself a pawn means that the pawn was the weapon. None, for an id of no known
    /// kind, makes AddDamage drop the damage altogether.
    /// </summary>
    EquipmentSlotType SlotOf(uint weaponId)
    {
        if (_GameIdCheckerService.IsWeapon(weaponId))
            return _GameIdCheckerService.GetWeaponSlotType(weaponId);
        if (_GameIdCheckerService.IsAbility(weaponId))
            return EquipmentSlotType.Ability;
        return _GameIdCheckerService.IsPawn(weaponId) ? EquipmentSlotType.Pawn_Kamikaze : EquipmentSlotType.None;
    }

    bool FiresByItself(uint sourceId)
    {
        uint weaponId = sourceId.GetWeaponId();
        if (_AutoFireWeaponStatus.TryGetValue(weaponId, out bool isAutomatic))
            return isAutomatic;

        return _AutoFireWeaponStatus[weaponId] = !_World.FindAmong(Query.All<GameEntityId, AutoFireWeaponTag>(), weaponId).IsNull;
    }

    /// <summary>
    /// Two blows of 30 and 20 on one target since the last update go out as one signal of 50.
    /// Listeners must not add new targets from within these loops, as that would break the
    /// enumeration.
    /// </summary>
    void ReportFrame()
    {
        foreach (var (target, damage) in _LastDamageFromLocalPlayer)
            _SignalBus.FireSignal(new LastTakenDamageSignal(_PlayerIdsService.LocalShortPlayerId, target, damage));
        _LastDamageFromLocalPlayer.Clear();
        foreach (uint target in _LastHitsFromLocalPlayer)
            _SignalBus.FireSignal(new TakenHitSignal(_ControlledEntityId, target));
        _LastHitsFromLocalPlayer.Clear();
    }
}
