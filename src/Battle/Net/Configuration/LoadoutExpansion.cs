/*
 * Walks through each player's ships and their equipment, and fills flat lists that refer to each
 * other by game id. AddPlayer resets the numbering, AddShip opens a group for each ship, and
 * ProcessSockets passes each mount of each slot to Fill, which picks the method for its type.
 * Vehicles come back through ProcessSockets with their built-in equipment, so their guns are
 * listed in the same way. The lists grow over all players of a match, while the current player and
 * the last group are state that the id methods read, so players must be added one after another.
 */
using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Stats;
using TamberLib.Fleet.Equipment;
using TamberLib.Remote.Matchmaking;
using Zeph.Items;
using Zeph.Items.Stats;
using Zeph.Profile.Inventory;

namespace Zeph.Net;

/// <summary>
/// Lists everything that equipped ships bring into a battle, down to the guns of their aircraft, and gives each thing the game id that
/// it keeps for the whole battle. Every ship and every squadron of a player takes one group of ids.
/// </summary>
public sealed partial class LoadoutExpansion
{
    /// <summary>
    /// The highest values that MakeId accepts for the group, the number in it and the gun.
    /// </summary>
    const int MaxGroups = 31, MaxInGroup = 7, MaxGuns = 31;

    [Dependency] readonly StatControllerService _StatControllerService = null!;
    [Dependency] readonly StatsService _StatsService = null!;
    [Dependency] readonly ShipSlotsEquipmentService _ShipSlotsEquipmentService = null!;

    byte _Player;
    /// <summary>
    /// The last group given to the current player. Ships and squadrons both advance it, so their
    /// ids cannot meet.
    /// </summary>
    int _LastGroup;

    public List<BaseShipInfo> Ships { get; } = [];
    public List<BaseVehicleInfo> Vehicles { get; } = [];
    public List<BaseWeaponInfo> Weapons { get; } = [];
    public List<BaseAbilityInfo> Abilities { get; } = [];
    public List<BaseHealthInfo> Health { get; } = [];
    public List<BaseSquadronInfo> Squadrons { get; } = [];
    public List<LandingAmmunitionSourcesInfo> LandingSources { get; } = [];
    public List<BaseSatelliteInfo> Satellites { get; } = [];

    /// <returns>The ids of the player's ships.</returns>
    /// <exception cref="PlainException">The ships carry more than a game id can tell apart.</exception>
    public List<uint> AddPlayer(byte shortPlayerId, IEnumerable<EquippedShip> ships)
    {
        // Both fields must be set before the first ship is expanded. Groups start again for each
        // player, and the player's number in the id keeps equal groups apart.
        _Player = shortPlayerId;
        _LastGroup = 0;
        // The collection expression runs the whole query here and in order, before another call
        // can change the player or the counter.
        return [.. ships.Select(AddShip)];
    }

    uint AddShip(EquippedShip ship, int index)
    {
        var stats = GetStatController(ship.ShipItemId, ship.MergeTier, ship.Buffs);
        // The ship takes its group before its sockets are filled, since its squadrons take the
        // groups that follow. A first ship with two squadrons uses group 1 and they use 2 and 3;
        // the second ship then gets group 4.
        _LastGroup++;
        // The ship's number in its group is its place in the player's list, counted from 1. The
        // limit for units in a group therefore also limits a player's ships: an eighth one makes
        // MakeId throw.
        var owner = new Carrier(MakeId(_LastGroup, index + 1), ship.Buffs, stats);
        var equipment = ship.Equipment.EquipmentItems;
        Ships.Add(new BaseShipInfo
        {
            GameId = owner.GameId,
            ShipItemId = ship.ShipItemId,
            MergeTier = ship.MergeTier,
            ShipSockets = ProcessSockets(equipment, owner),
            Buffs = Describe(ship.Buffs),
            Camouflage = equipment.Find(IsCamouflage)?.ItemData.ItemId,
        });
        AddHealth(owner);
        return owner.GameId;
    }

    /// <summary>
    /// Paint is recognized by the type of its slot, not by the item. A ship without such a slot
    /// gets a null camouflage.
    /// </summary>
    bool IsCamouflage(EquipmentItem item) => _ShipSlotsEquipmentService.GetEquipmentSlotType(item.SlotId) == EquipmentSlotType.Camouflage;

    List<EquippedSocketInfo> ProcessSockets(List<EquipmentItem> equipment, Carrier owner)
    {
        List<EquippedSocketInfo> sockets = [];
        foreach (var (groupId, item) in equipment.Index())
        {
            // One slot can stand for several mounts. Each mount gets its own Fill call and so its
            // own id, while group and name are shared. Slots of 2 and 3 mounts give socket ids 0
            // and 1 in group 0, then 2, 3 and 4 in group 1.
            var (count, type) = _ShipSlotsEquipmentService.GetSlotData(item.SlotId);
            for (int i = 0; i < count; i++)
            {
                sockets.Add(new EquippedSocketInfo
                {
                    GameId = Fill(type, item, owner),
                    // What leaves the deck of a ship with a flown-in landing party is an ordinary helicopter.
                    SocketType = type == EquippedSocketType.HelicopterLanding ? EquippedSocketType.Vehicle : type,
                    SocketId = sockets.Count,
                    GroupId = groupId,
                    SocketName = item.SlotId,
                });
            }
        }
        return sockets;
    }

    /// <returns>The id of what fills the socket; 0 for paint.</returns>
    uint Fill(EquippedSocketType type, EquipmentItem item, Carrier owner) => type switch
    {
        EquippedSocketType.Weapon => AddWeapon(item, owner),
        EquippedSocketType.Ability => AddAbility(item.ItemData, owner),
        EquippedSocketType.Vehicle or EquippedSocketType.StraightLanding => AddLauncher(item.ItemData, type, owner),
        EquippedSocketType.HelicopterLanding => AddAirLift(item, owner),
        EquippedSocketType.Satellite => AddSatellites(item.ItemData, owner),
        _ => 0,
    };

    uint AddWeapon(EquipmentItem fitted, Carrier owner)
    {
        var item = fitted.ItemData;
        // The carrier's buffs are joined to the item's, and the same joined list goes into both
        // the stats and the description, so that the two agree.
        List<BuffData> buffs = [.. item.Buffs, .. owner.Buffs];
        var stats = GetStatController(item.ItemId, item.MergeTier, buffs);
        uint gameId = NextGunOf(owner);
        Weapons.Add(new BaseWeaponInfo
        {
            GameId = gameId,
            OwnerGameId = owner.GameId,
            WeaponItemId = item.ItemId,
            MergeTier = item.MergeTier,
            Buffs = Describe(buffs),
            EquipmentSlotType = (byte)_ShipSlotsEquipmentService.GetEquipmentSlotType(fitted.SlotId),
            AmmunitionCount = stats.GetStatValue<int>(WeaponStatId.AmmunitionCount),
            ProjectileMaxHealth = stats.GetStatValue<float>(WeaponStatId.ProjectileHealth),
            ProjectileLifeTime = stats.GetStatValue<float>(WeaponStatId.ProjectileLifeTime),
            RangeDependentProjectileLifetime = stats.GetStatValue<bool>(WeaponStatId.RangeDependentProjectileLifetime),
        });
        return gameId;
    }

    uint AddAbility(EquipmentItemData item, Carrier owner)
    {
        List<BuffData> buffs = [.. item.Buffs, .. owner.Buffs];
        // Abilities are looked up at merge tier 0, whatever tier the item has.
        var stats = GetStatController(item.ItemId, mergeTier: 0, buffs);
        uint gameId = NextGunOf(owner);
        Abilities.Add(new BaseAbilityInfo
        {
            GameId = gameId,
            OwnerGameId = owner.GameId,
            AbilityItemId = item.ItemId,
            Buffs = Describe(buffs),
            Index = owner.AbilityCount,
            AmmunitionCount = (int)stats.GetStatValue<float>(AbilityStatId.UseCount),
            AbilityType = (byte)stats.GetStatValue<AbilityType>(AbilityStatId.AbilityType),
        });
        // Abilities have this index of their own besides the shared gun number. A weapon followed
        // by two abilities takes guns 1, 2 and 3, while the abilities have indexes 0 and 1.
        owner.AbilityCount++;
        return gameId;
    }

    /// <summary>
    /// The entry has the same id as the ship or vehicle it belongs to, which is how the two are
    /// matched.
    /// </summary>
    void AddHealth(Carrier pawn) =>
        Health.Add(new BaseHealthInfo { GameId = pawn.GameId, MaxHealth = pawn.Stats.GetStatValue<float>(PawnStatId.Health) });

    /// <summary>Weapons and abilities are counted together.</summary>
    uint NextGunOf(Carrier pawn)
    {
        // Raised before use, so guns count from 1. Gun 0 is left for the pawn itself, whose id is
        // made without a gun number.
        pawn.GunCount++;
        // Group and number are read back from the pawn's id, not from the counter, which may have
        // moved on to a squadron by the time a later gun is added.
        return MakeId(pawn.GameId.GetGroupNumber(), pawn.GameId.GetNumberInGroup(), pawn.GunCount);
    }

    /// <summary>
    /// The limits are checked before the casts to byte, which could otherwise wrap a large number
    /// round into an id already in use.
    /// </summary>
    uint MakeId(int group, int numberInGroup = 0, int gun = 0) => group <= MaxGroups && numberInGroup <= MaxInGroup && gun <= MaxGuns
        ? GameEntityIdExtension.GenerateGameEntityId(_Player, (byte)group, (byte)numberInGroup, (byte)gun, numberOfMuzzle: 0)
        : throw new PlainException(
            $"Player {_Player} brings more than {MaxGroups} ships and squadrons, {MaxInGroup} units a squadron or {MaxGuns} guns a unit.");

    /// <summary>
    /// A missing controller stops the expansion here with the item's id in the message, so callers
    /// can use the result without a null check.
    /// </summary>
    StatsController GetStatController(string itemId, int mergeTier, List<BuffData> buffs) =>
        _StatControllerService.GetStatsController(itemId, mergeTier, buffs.Select(buff => (buff.StatId, buff.BuffPoints)))
        ?? throw new PlainException($"The item '{itemId}' has no stats.");

    static List<BuffInfo> Describe(List<BuffData> buffs) =>
        buffs.ConvertAll(buff => new BuffInfo { StatId = buff.StatId, BuffPoints = buff.BuffPoints });

    /// <summary>A pawn while its sockets are being filled. Whatever it carries gets its buffs too.</summary>
    sealed record Carrier(uint GameId, List<BuffData> Buffs, StatsController Stats)
    {
        /// <summary>
        /// These counters start at 0 for each carrier and last while its sockets are filled, so
        /// numbering runs on from slot to slot.
        /// </summary>
        public int GunCount { get; set; }
        public int AbilityCount { get; set; }
        public int SatelliteCount { get; set; }
    }
}
