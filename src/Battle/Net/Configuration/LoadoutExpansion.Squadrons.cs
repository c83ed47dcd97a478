/*
 * Expands launchers, landing parties and satellites into squadrons, and squadrons into single
 * vehicles with their own sockets and health. The three launcher methods read an item's numbers
 * through KindOf and call AddSquadron once for each squadron, which in turn calls AddVehicle for
 * each member. They share the group counter with the ships, so each squadron takes the next group
 * of the current player. A launcher's id is foretold from that counter, and must be read before
 * the squadron that shares it is added.
 */
using Quill.Protocol;
using Quill.Protocol.Configs;
using Quill.Stats;
using TamberLib.Remote.Matchmaking;
using Zeph.Items.Stats;

namespace Zeph.Net;

public sealed partial class LoadoutExpansion
{
    /// <summary>A launcher shares its id with the first squadron that is added after it.</summary>
    uint NextLauncherId => MakeId(_LastGroup + 1);

    uint AddLauncher(EquipmentItemData item, EquippedSocketType socket, Carrier owner)
    {
        var unit = KindOf(item, socket);
        // The id is fixed here because AddSquadron moves the counter on. If the last group is 1,
        // the launcher and its first squadron both get the id of group 2, and a second squadron
        // gets group 3 but still names the launcher of group 2.
        var sources = new LandingAmmunitionSourcesInfo { LandingLauncherGameId = NextLauncherId, AmmunitionSources = [] };
        LandingSources.Add(sources);
        for (int i = 0; i < unit.SquadronCount; i++)
        {
            var squadron = AddSquadron(unit, owner, sources.LandingLauncherGameId);
            squadron.Landing = socket == EquippedSocketType.StraightLanding;
            // The list already belongs to the entry in LandingSources, so filling it here
            // completes that entry.
            sources.AmmunitionSources.Add(squadron.GameId);
        }
        return sources.LandingLauncherGameId;
    }

    /// <summary>A landing party that is flown in: each of its squadrons has one of the ship's transport helicopters to hang from.</summary>
    uint AddAirLift(EquipmentItem fitted, Carrier owner)
    {
        var load = KindOf(fitted.ItemData, EquippedSocketType.HelicopterLanding);
        List<uint> loads = [];
        for (int i = 0; i < load.SquadronCount; i++)
        {
            // The launcher id is read anew in each round, just before the counter moves, so each
            // landing squadron names its own id as its launcher.
            var squadron = AddSquadron(load, owner, NextLauncherId);
            squadron.Landing = true;
            loads.Add(squadron.GameId);
        }

        string transportId = owner.Stats.GetStatValue<string>(PawnStatId.HelicopterLandingItemId);
        // The helicopters keep the squadron size, launches and merge tier of the load, but take
        // their item and stats from the transport named in the ship's stats, without buffs.
        var transport = load with
        {
            ItemId = transportId,
            Stats = GetStatController(transportId, fitted.ItemData.MergeTier, buffs: []),
            Buffs = [],
            Socket = EquippedSocketType.Vehicle,
        };
        // Read only after the loads have taken their groups, so that it matches the first
        // helicopter squadron. If the last group was 3 and there are two loads, these take groups
        // 4 and 5, the launcher and first helicopter squadron share group 6, and the second takes
        // 7.
        uint launcherId = NextLauncherId;
        LandingSources.Add(new LandingAmmunitionSourcesInfo { LandingLauncherGameId = launcherId, AmmunitionSources = loads });
        // One helicopter squadron is added for each load, and all members of that squadron get a
        // hook with the same load id.
        foreach (uint loadId in loads)
            AddSquadron(transport, owner, launcherId, helicopter => AddHook(helicopter, loadId, fitted.SlotId));
        return launcherId;
    }

    /// <summary>
    /// The hook gets a group after the last built-in socket: 3 if that one has 2, or 0 if the
    /// helicopter has no sockets. This relies on AddVehicle having filled the sockets first.
    /// </summary>
    static void AddHook(BaseVehicleInfo helicopter, uint loadId, string slotId) => helicopter.Sockets.Add(new EquippedSocketInfo
    {
        GameId = loadId,
        SocketType = EquippedSocketType.HelicopterLanding,
        GroupId = helicopter.Sockets is [.., var last] ? last.GroupId + 1 : 0,
        SocketName = slotId,
    });

    uint AddSatellites(EquipmentItemData item, Carrier owner)
    {
        // A single launch replaces the item's own ammunition count, so a squadron's ammunition
        // equals its number of members.
        var unit = KindOf(item, EquippedSocketType.Satellite) with { Launches = 1 };
        // The gifts depend on the level in the unit's stats. They are described once, and all
        // satellites of this launcher refer to the same list.
        var gifts = _StatControllerService.GetSatelliteBuffs(item.ItemId, unit.Stats.GetStatValue<int>(PawnStatId.Level))
            .ConvertAll(DescribeGift);
        uint launcherId = NextLauncherId;
        for (int i = 0; i < unit.SquadronCount; i++)
        {
            var squadron = AddSquadron(unit, owner, launcherId);
            foreach (uint escort in squadron.SquadronParticipants)
            {
                Satellites.Add(new BaseSatelliteInfo
                {
                    PawnGameId = escort,
                    SquadronGameId = squadron.GameId,
                    OwnerGameId = owner.GameId,
                    SatelliteIndex = owner.SatelliteCount,
                    Buffs = gifts,
                });
                // The count is kept on the ship, so indexes run on across squadrons and slots: two
                // squadrons of two get 0, 1 and 2, 3.
                owner.SatelliteCount++;
            }
        }
        return launcherId;
    }

    static BaseSatelliteBuffInfo DescribeGift(StatsController gift) => new()
    {
        StatType = gift.GetStatValue<StatType>(SatelliteBuffStatId.StatType),
        ModificationType = gift.GetStatValue<StatModificationType>(SatelliteBuffStatId.ModificationType),
        ModificationValue = gift.GetStatValue<float>(SatelliteBuffStatId.ModificationValue),
    };

    /// <param name="finish">Adds to each member what only its kind of launcher gives.</param>
    BaseSquadronInfo AddSquadron(UnitKind unit, Carrier owner, uint launcherId, Action<BaseVehicleInfo>? finish = null)
    {
        // The counter moves first, so groups start at 1 or later. The squadron itself has number 0
        // in its group and its members count from 1. MakeId throws when the group or a member's
        // number goes past its limit.
        int group = ++_LastGroup;
        // The ammunition covers all members together: 4 launches of a squadron of 3 make 12.
        var squadron = new BaseSquadronInfo
        {
            GameId = MakeId(group),
            LauncherGameId = launcherId,
            OwnerGameId = owner.GameId,
            AmmunitionCount = unit.Launches * unit.SquadronSize, // The room spends one for each member that goes out.
            SquadronParticipants = [],
        };
        for (int number = 1; number <= unit.SquadronSize; number++)
        {
            var member = AddVehicle(unit, MakeId(group, number));
            // Runs when the member's built-in sockets are complete, so what it adds comes after
            // them.
            finish?.Invoke(member);
            squadron.SquadronParticipants.Add(member.GameId);
        }
        Squadrons.Add(squadron);
        return squadron;
    }

    BaseVehicleInfo AddVehicle(UnitKind unit, uint gameId)
    {
        // Each vehicle is a carrier of its own, so its guns count from 1 again and receive the
        // buffs of the vehicle's item.
        var pawn = new Carrier(gameId, unit.Buffs, unit.Stats);
        var vehicle = new BaseVehicleInfo
        {
            GameId = gameId,
            VehicleItemId = unit.ItemId,
            MergeTier = unit.MergeTier,
            PawnType = unit.Stats.GetStatValue<PawnType>(PawnStatId.PawnType),
            Sockets = ProcessSockets(GeneratePawnEquip(unit.ItemId), pawn),
            Buffs = Describe(unit.Buffs),
            EquippedSocketType = unit.Socket,
            DamageMultiplier = unit.Stats.GetStatValue<float>(PawnStatId.DamageMultiplier),
        };
        Vehicles.Add(vehicle);
        AddHealth(pawn);
        return vehicle;
    }

    /// <summary>What is built into a unit.</summary>
    List<EquipmentItem> GeneratePawnEquip(string itemId) => _StatsService.GetPawnWeaponSlots(itemId).ConvertAll(
        slot => new EquipmentItem { SlotId = slot.Id, ItemData = new EquipmentItemData { ItemId = slot.EquipItemModel, Buffs = [] } });

    UnitKind KindOf(EquipmentItemData item, EquippedSocketType socket)
    {
        // Only the item's own buffs enter these stats, and so the squadron numbers below; the
        // carrier's buffs are not added.
        var stats = GetStatController(item.ItemId, item.MergeTier, item.Buffs);
        return new UnitKind(item.ItemId, item.MergeTier, stats, item.Buffs, socket)
        {
            SquadronCount = stats.GetStatValue<int>(WeaponStatId.SquadronCount),
            SquadronSize = stats.GetStatValue<int>(WeaponStatId.SquadronSize),
            Launches = stats.GetStatValue<int>(WeaponStatId.AmmunitionCount),
        };
    }

    /// <summary>What all units of one launcher have in common.</summary>
    sealed record UnitKind(string ItemId, int MergeTier, StatsController Stats, List<BuffData> Buffs, EquippedSocketType Socket)
    {
        public required int SquadronCount { get; init; }
        public required int SquadronSize { get; init; }

        /// <summary>How often each squadron can go out.</summary>
        public required int Launches { get; init; }
    }
}
