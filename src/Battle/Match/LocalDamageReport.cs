using Quill.Protocol;
using Quill.Protocol.Messages;
using Quill.Referee.Pawns;
using Quill.Signals;
using Quill.Toolbox;
using TamberLib.Equipment;
using Vantor.Entities;
using VantorDI;
using Zeph.Core;
using Zeph.Net;
using Zeph.Net.Pawns;
using Zeph.Signals;
using Zeph.Weapons;

namespace Zeph.Match;

/// <summary>
/// Tells of the damage that the local player deals by their own hand: once a frame for each target, and at the end of the battle by
/// weapon and by unit. What automatic weapons deal is left out.
/// </summary>
sealed class LocalDamageReport
{
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly World _World = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly GameIdCheckerService _GameIdChecker = null!;
    [Dependency] readonly PlayerIdsService _PlayerIdsService = null!;
    [Dependency] readonly IPawnService _PawnService = null!;

    readonly Dictionary<uint, float> _LastDamageFromLocalPlayer = [];
    readonly HashSet<uint> _LastHitsFromLocalPlayer = [];
    readonly Dictionary<uint, bool> _AutoFireWeaponStatus = [];
    readonly Dictionary<uint, float> _LocalDamageByWeapon = [];
    uint _ControlledEntityId;

    public void Load()
    {
        _SignalBus.Subscribe<LocalPlayerControlChangedSignal>(control => _ControlledEntityId = control.NewControlledId, this);
        _SignalBus.Subscribe<FinishBattleSignal>(_ => ReportBattle(), this);
        _VantorEventProvider.OnUpdate += ReportFrame;
    }

    public void Unload()
    {
        _SignalBus.UnSubscribeFromAll(this);
        _VantorEventProvider.OnUpdate -= ReportFrame;
    }

    public void AddDamage(uint targetId, uint sourceId, float damage)
    {
        uint weaponId = sourceId.GetWeaponId();
        var slot = SlotOf(weaponId);
        if (slot is EquipmentSlotType.None || FiresByItself(sourceId))
            return;

        Add(_LocalDamageByWeapon, weaponId, damage);
        Add(_LastDamageFromLocalPlayer, targetId, damage);
        _SignalBus.FireSignal(new LocalPlayerApplyDamageSignal(damage, _GameIdChecker.GetPawnSubType(sourceId.GetPawnId()), slot));
    }

    /// <summary>Takes in what was dealt before the player came back to the battle.</summary>
    public void Remember(List<DealtDamage> past)
    {
        foreach (var dealt in past)
            _LocalDamageByWeapon[dealt.SourceId] = MathF.Max(dealt.Amount, _LocalDamageByWeapon.GetValueOrDefault(dealt.SourceId));
    }

    public void AddHit(uint targetId, uint sourceId)
    {
        if (sourceId.GetPawnId() == _ControlledEntityId && !FiresByItself(sourceId))
            _LastHitsFromLocalPlayer.Add(targetId);
    }

    static void Add<TKey>(Dictionary<TKey, float> sums, TKey key, float damage) where TKey : notnull =>
        sums[key] = sums.GetValueOrDefault(key) + damage;

    EquipmentSlotType SlotOf(uint weaponId)
    {
        if (_GameIdChecker.IsWeapon(weaponId))
            return _GameIdChecker.GetWeaponSlotType(weaponId);
        return _GameIdChecker.IsPawn(weaponId) ? EquipmentSlotType.Pawn_Kamikaze : EquipmentSlotType.None;
    }

    bool FiresByItself(uint sourceId)
    {
        uint weaponId = sourceId.GetWeaponId();
        if (_AutoFireWeaponStatus.TryGetValue(weaponId, out bool isAutomatic))
            return isAutomatic;

        foreach (var weapon in _World.Each<GameEntityId, AutoFireWeaponTag>())
            isAutomatic |= _World.Get<GameEntityId>(weapon).Id == weaponId;
        return _AutoFireWeaponStatus[weaponId] = isAutomatic;
    }

    void ReportFrame()
    {
        foreach (var (target, damage) in _LastDamageFromLocalPlayer)
            _SignalBus.FireSignal(new LastTakenDamageSignal(_PlayerIdsService.LocalShortPlayerId, target, damage));
        _LastDamageFromLocalPlayer.Clear();
        foreach (uint target in _LastHitsFromLocalPlayer)
            _SignalBus.FireSignal(new TakenHitSignal(_ControlledEntityId, target));
        _LastHitsFromLocalPlayer.Clear();
    }

    void ReportBattle()
    {
        Dictionary<EquipmentSlotType, float> bySlot = [];
        Dictionary<PawnSubtype, float> bySubtype = [];
        foreach (var (weaponId, damage) in _LocalDamageByWeapon)
        {
            // What the room remembers is that of automatic weapons, too.
            if (SlotOf(weaponId) is EquipmentSlotType.None || FiresByItself(weaponId))
                continue;

            uint pawnId = weaponId.GetPawnId();
            Add(bySlot, SlotOf(weaponId), damage);
            Add(bySubtype, _GameIdChecker.GetPawnSubType(pawnId), damage);
            if (!_PawnService.IsShip(pawnId))
                Add(bySubtype, _GameIdChecker.GetPawnSubType(_GameIdChecker.GetMotherShipGameId(pawnId)), damage);
        }

        foreach (var (slot, damage) in bySlot)
            _SignalBus.FireSignal(new LocalPlayerApplyDamageBattleResultWeaponSlotSignal(damage, slot));
        foreach (var (subtype, damage) in bySubtype)
            _SignalBus.FireSignal(new LocalPlayerApplyDamageBattleResultPawnTypeSignal(damage, subtype));
        _SignalBus.FireSignal(new LocalPlayerApplyDamageBattleResultSignal(bySlot.Values.Sum()));
    }
}
