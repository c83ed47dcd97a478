/*
 * Walks through the catalogue's items and projectiles and gathers readable faults in the data,
 * without changing it. FindFaults empties the shared fault list, sets the current file, and hands
 * an item to the check for its kind. Those checks look up references with Follow and
 * FollowIntoSlot and report through Need, which adds the current file to the message. A fault does
 * not stop the run, so later checks must cope with references that led nowhere. The list and the
 * current file are fields, so one instance cannot serve two runs at the same time.
 */
using Quill.Protocol;
using Quill.Stats;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;
using Vantor.Bodies;
using Zeph.Items.Records;
using Zeph.Items.Stats;
using Zeph.Models.Shapes;
using Zeph.Models.Ships;

namespace Zeph.Items;

/// <summary>Checks every reference between items, and the items against the limits of a battle.</summary>
public sealed class ItemCheck(ItemCatalogue catalogue)
{
    /// <summary>A game id has five bits for a pawn's guns, three for the members of a squadron and four for a weapon's muzzles.</summary>
    const int MaxSockets = 31, MaxInSquadron = 7, MaxMuzzles = 14;

    /// <summary>
    /// Read once, when the checker is created; rows of other kinds are dropped. FarthestRange
    /// searches it for the upgrade of a weapon's range.
    /// </summary>
    readonly List<BuffStatConfig> _Upgrades =
        [.. catalogue.Files.Read<ConfigTable>($"{ConfigTable.Folder}/BuffStats").Rows.OfType<BuffStatConfig>()];

    readonly List<string> _Faults = [];
    /// <summary>
    /// The path, without its ending, of the file being checked. Need puts it in front of a fault,
    /// so it must be set before the first check of a file.
    /// </summary>
    string _File = "";

    /// <summary>One line for each mistake: the file, the place in it, and what is wrong.</summary>
    public IReadOnlyList<string> FindFaults()
    {
        _Faults.Clear();
        foreach (var item in catalogue.Items)
        {
            _File = $"{Item.Folder}/{item.Id}";
            CheckDefinition(item);
            // Stands apart from the chain below because ships and units are pawns too and still
            // need the check of their own kind.
            if (item is PawnItem pawn)
                NeedStat("health", pawn.Stats.Health);
            if (item is ShipItem ship)
                CheckShip(ship);
            else if (item is UnitItem unit)
                CheckUnit(unit);
            else if (item is WeaponItem weapon)
                CheckWeapon(weapon);
            else if (item is AbilityItem ability)
                CheckAbility(ability);
        }

        foreach (var projectile in catalogue.Projectiles)
        {
            _File = $"{ProjectileRecord.Folder}/{projectile.Id}";
            bool guided = projectile.Type is ProjectileKind.Rocket or ProjectileKind.Torpedo or ProjectileKind.UnguidedTorpedo;
            // Compares two truths, so it fails both ways: a rocket without guidance is a fault,
            // and so is a bullet with it.
            Need(guided == projectile.Guidance is not null, "guidance", "rockets and torpedoes have it, and nothing else");
            Need(projectile.MaxDeltaTime >= 0.001f, "maxDeltaTime", "must be a millisecond or more");
            Need(projectile.CollidesWith.HasFlag(ProjectileTargets.Ground), "collidesWith", "without Ground it flies through islands");
        }

        // A copy, because the next run clears the list and would otherwise empty a result that a
        // caller still holds.
        return [.. _Faults];
    }

    void CheckDefinition(Item item)
    {
        // Follow has already reported an unknown currency and returned null, so the type is tested
        // just for an item that was found.
        if (item.Price is { } price && Follow<Item>(price.Currency, "price.currency") is { } currency)
            Need(currency.Definition.Type == InventoryItemType.Currency, "price.currency", $"'{currency.Id}' is not a currency");
        if (Follow<Item>(item.Definition.MergeResult, "definition.mergeResult") is { } result)
        {
            // A tier 2 item must merge into tier 3 of the same family. MainItemId falls back to
            // the item's own id, so the other tiers have to name the id of the tier that leaves it
            // out.
            bool isNextTier = result.MainItemId == item.MainItemId && result.Definition.Tier == item.Definition.Tier + 1;
            Need(isNextTier, "definition.mergeResult", $"'{result.Id}' is not the next tier of this item");
        }

        if (item is ShipItem or WeaponItem)
            Need(item.MainItemId == item.Id, "definition.mainItemId", "ships and weapons have a template each");
    }

    void CheckShip(ShipItem ship)
    {
        // Finds the first ship of that name, which is normally the ship itself. When two share a
        // name, the first passes and the later one is reported.
        var namesake = catalogue.All<ShipItem>().First(other => other.Name == ship.Name);
        Need(namesake == ship, "name", $"is also that of '{namesake.Id}'");
        Need(ship.Hull is { Length: > 0, Beam: > 0, Draught: > 0, Freeboard: > 0 }, "hull", "each measure must be above 0");
        CheckHandling(ship.Handling, "handling");
        Need(ship.AllSockets().Count() <= MaxSockets, "slots", $"a ship has at most {MaxSockets} sockets");
        // A consumable slot counts whatever it holds; another slot counts if its default item is
        // an active ability. Two consumable slots, one active and one passive ability therefore
        // make three buttons.
        int buttons = ship.Slots.Count(slot => slot.SlotType == EquipmentSlotType.Consumable
            || catalogue.Find(slot.DefaultItem ?? "") is AbilityItem { Stats.AbilityUseType: AbilityUseType.Active });
        Need(buttons <= ShipItem.MaxButtons, "slots", $"{buttons} active abilities and consumables for {ShipItem.MaxButtons} buttons");
        bool submarine = ship.Stats.PawnSubtype == PawnSubtype.Submarine;
        Need(submarine == ship.Diving is not null, "diving", "submarines have it, and nothing else");
        // The diving depth is (draft × coefficient - 1) / 0.057, so the product must exceed 1. A
        // draft of 0.5 with a coefficient of 2 gives depth 0 and fails; with 2.2 it gives about
        // 1.75 m.
        Need(ship.Diving is null || ship.Diving.DiveMassCoeff * ship.Handling.ShipDraft > 1, "diving.diveMassCoeff", "too light to dive");
        for (int index = 0; index < ship.Slots.Count; index++)
            CheckSlot(ship, index);

        string place = "stats.helicopterLandingItemId";
        // An id that is present is checked even if no slot needs it. A missing one passes here and
        // becomes a fault below if the ship has a helicopter landing.
        var carrier = Follow<UnitItem>(ship.Stats.HelicopterLandingItemId, place);
        if (ship.Slots.Any(slot => slot.LandingType == LandingType.Helicopter))
            Need(carrier?.Stats.PawnSubtype == PawnSubtype.TransportHelicopter, place, "a helicopter landing needs a transport helicopter");
        // The blocks come from the ship's look, so their faults must name that file. Checks of the
        // ship's own file belong above this line; FindFaults sets the path again for the next
        // item.
        _File = ItemCatalogue.LookOf(ship);
        foreach (var (index, block) in ship.Model.Blocks.Index())
        {
            Need(Shipyard.Draws(ship.Hull.Style, block.Part), $"blocks[{index}].part", $"no {block.Part} is drawn on a {ship.Hull.Style}");
            // A block at z 0.4 with length 0.3 ends at 0.55 and passes; at z 0.5 it ends at 0.65
            // and fails, as the limit is 0.6.
            Need(IsOnShip(block), $"blocks[{index}]", $"the {block.Part} reaches far beyond the ship; "
                + "z and length are shares of her length, x and width of her beam, base and height metres");
        }
    }

    /// <summary>Leaves room for a wing ship's span and a carrier's mast, but not for a decimal point in the wrong place.</summary>
    static bool IsOnShip(ShipBlock block) => MathF.Abs(block.Z) + block.Length / 2 < 0.6f
        && MathF.Abs(block.X) + block.Width / 2 < 2.5f && block.Base + block.Height < 10;

    void CheckSlot(ShipItem ship, int index)
    {
        var slot = ship.Slots[index];
        string place = $"slots[{index}]";
        bool placed = slot.SlotType is not (EquipmentSlotType.Ability or EquipmentSlotType.Consumable or EquipmentSlotType.Satellite);
        // Order matters: a slot for something mounted may not follow any slot that can be empty,
        // whatever that earlier slot's type. With a gun, an optional consumable and another gun,
        // the third slot is reported.
        Need(!placed || !ship.Slots.Take(index).Any(earlier => earlier.CanEmpty), place, "comes after a slot that may be empty");
        Need(slot.CanEmpty || slot.DefaultItem is not null, place, "needs a defaultItem or canEmpty");
        Need(catalogue.Items.Any(item => item.Definition.EquipmentSlotType == slot.SlotType), place + ".slotType",
            $"no item fits a {slot.SlotType} slot");
        Need(slot.SlotType == EquipmentSlotType.Landing == (slot.LandingType != LandingType.None), place + ".landingType",
            "landing slots have it, and no others");
        // Called for its faults alone: an id that is present must lead to a weapon. The result is
        // not needed.
        Follow<WeaponItem>(slot.OverrideSpawnItem, place + ".overrideSpawnItem");
        if (FollowIntoSlot(slot.DefaultItem, slot.SlotType, place + ".defaultItem") is UnitItem unit)
        {
            // An airplane body without a vertical start altitude has to roll to take off. Other
            // bodies, and a unit for which no body is found, do not match the pattern.
            bool needsRunway = catalogue.BodyOf(unit) is AirplaneBody { VerticalStartAltitude: null };
            Need(!needsRunway || ship.Runways > 0, place + ".defaultItem", $"'{unit.Id}' needs a runway");
        }

        foreach (var (number, socket) in slot.Sockets.Index())
        {
            string socketPlace = $"{place}.sockets[{number}]";
            Need(MathF.Abs(socket.Z) <= 0.5f && MathF.Abs(socket.X) <= 0.5f, socketPlace, "is outside the hull");
            // The sector is an index into the ship's sectors, counted from 0: with two sectors, 0
            // and 1 are valid. Sockets of other slot types are not checked for it.
            if (slot.SlotType == EquipmentSlotType.UnguidedTorpedo)
                Need(socket.Sector >= 0 && socket.Sector < ship.Sectors.Count, socketPlace + ".sector", "is not a sector of the ship");
        }
    }

    /// <summary>
    /// Serves ships and escort units alike; the place is the prefix that leads to the handling
    /// within the file.
    /// </summary>
    void CheckHandling(ShipHandling handling, string place)
    {
        Need(handling.Mass > 0, place + ".mass", "must be above 0");
        Need(handling.MaxVelocity > 0, place + ".maxVelocity", "must be above 0");
        Need(handling.ShipDraft is > 0 and < 1, place + ".shipDraft", "must be between 0 and 1");
        Need(handling.MaxRudderAngle > 0, place + ".maxRudderAngle", "must be above 0");
        Need(handling.DragValue.Z > 0, place + ".dragValue", "without drag ahead the engine gets no power");
        // The limit is on the product, so heavier hulls need smaller coefficients: a mass of 1000
        // allows 0.2 at most.
        Need(handling.Mass * handling.RollCoeff <= 200, place + ".rollCoeff", "the hull would roll over in a turn");
    }

    void CheckUnit(UnitItem unit)
    {
        // The tiers of a unit share one body, stored with a single tier. None or several is a
        // fault, repeated for each tier of the family, and the slots are then not compared because
        // there is no clear owner.
        var owners = catalogue.All<UnitItem>().Where(tier => tier.MainItemId == unit.MainItemId && tier.Body is not null).ToList();
        Need(owners.Count == 1, "body", $"exactly one tier of '{unit.MainItemId}' must have it");
        if (owners is [var owner])
        {
            // Compares slot by slot in order, so sockets of 2 and 1 do not match 1 and 2 although
            // the totals agree.
            bool sameSlots = unit.Slots.Select(slot => slot.SocketCount).SequenceEqual(owner.Slots.Select(slot => slot.SocketCount));
            Need(sameSlots, "slots", $"must have the sockets of '{owner.Id}', whose body it shares");
        }

        Need(unit.Body is null || PawnTypeOf(unit.Body) == unit.Stats.PawnType, "body.kind", $"does not suit a {unit.Stats.PawnType}");
        Need(unit.Stats.SquadronSize is >= 1 and <= MaxInSquadron, "stats.squadronSize", $"must be 1 to {MaxInSquadron}");
        if (unit.Body is EscortBody escort)
            CheckHandling(escort.Handling, "body.handling");
        foreach (var (index, slot) in unit.Slots.Index())
            FollowIntoSlot(slot.Item, slot.SlotType, $"slots[{index}].item");
    }

    void CheckWeapon(WeaponItem weapon)
    {
        var stats = weapon.Stats;
        NeedStat("rechargeRate", stats.RechargeRate);
        NeedStat("magasinSize", stats.MagasinSize);
        NeedStat("maxRange", stats.MaxRange);
        // The rate matters between shots of one magazine, so a weapon with a single shot may leave
        // it out.
        if (stats.MagasinSize > 1)
            NeedStat("shootRate", stats.ShootRate);
        Need(stats.AmmunitionCount != 0, "stats.ammunitionCount", "is missing; below 0 it never runs out");
        Need(weapon.Model.Barrels is >= 1 and <= MaxMuzzles, "model.barrels", $"must be 1 to {MaxMuzzles}");
        // Drones have no projectile record. They strike ships alone, so a launcher that locks on
        // to aircraft or projectiles is reported, and the projectile checks below are skipped.
        if (weapon.Mechanism.Type == WeaponKind.KamikazeLauncher)
        {
            CheckTargets(stats, "its drones", ProjectileTargets.Ship);
            return;
        }

        if (catalogue.FindProjectile(weapon.Mechanism.Projectile ?? "") is not { } projectile)
        {
            Need(false, "mechanism.projectile", $"unknown projectile '{weapon.Mechanism.Projectile}'");
            return;
        }

        // The lifetime may be missing only if it depends on the range and the projectile cannot be
        // shot down.
        if (projectile.Destroyable || !stats.RangeDependentProjectileLifetime)
            NeedStat("projectileLifeTime", stats.ProjectileLifeTime);
        Need(stats.ProjectileHealth > 0 == projectile.Destroyable, "stats.projectileHealth",
            $"must be above 0 exactly if '{projectile.Id}' is destroyable");
        // A projectile that is visible but not destroyable needs a detection distance here, yet
        // must have no health above.
        Need(stats.ProjectileBaseDetectionDistance > 0 == (projectile.Destroyable || projectile.Visible),
            "stats.projectileBaseDetectionDistance", $"must be above 0 exactly if '{projectile.Id}' is destroyable or visible");
        CheckTargets(stats, $"'{projectile.Id}'", projectile.CollidesWith);
        // CheckTargets compares kinds of target and not their depth, so weapons that aim at the
        // underwater layer need this separate test.
        bool dives = projectile.Type is ProjectileKind.Torpedo or ProjectileKind.NavalMine or ProjectileKind.Mortar;
        Need(dives || !stats.FocusTargetLayers.HasFlag(FocusLayerType.Underwater), "stats.focusTargetLayers",
            $"'{projectile.Id}' cannot follow a submarine that dives");
        CheckReach(weapon, projectile);
    }

    /// <summary>
    /// A weapon must be able to hit everything it locks on to. Manual aiming checks only layers, an automatic gun also checks types.
    /// </summary>
    void CheckTargets(WeaponConfig stats, string round, ProjectileTargets struck)
    {
        // Stops at the first pawn that cannot be hit, so another may be reported once this one is
        // settled.
        var missed = catalogue.All<PawnItem>().FirstOrDefault(pawn => IsTarget(pawn.Stats) && !struck.HasFlag(TargetOf(pawn)));
        Need(missed is null, "stats.focusTargetType", $"it locks on to '{missed?.Id}', which {round} cannot hit");
        // Projectiles are not pawns and do not turn up in the search above.
        Need(struck.HasFlag(ProjectileTargets.Projectile) || !stats.FocusTargetType.HasFlag(FocusTargetType.Projectile),
            "stats.focusTargetType", $"{round} cannot hit projectiles");

        bool IsTarget(PawnConfig pawn)
        {
            bool isInLayer = (pawn.FocusLayer & stats.FocusTargetLayers) != 0;
            bool isOfType = (pawn.FocusTargetType & stats.FocusTargetType) != 0;
            // A pawn in a matching layer but of another type is a target for a manual weapon and
            // not for an automatic one. The same goes for a matching type in another layer.
            return stats.IsAutoAim ? isInLayer && isOfType : isInLayer || isOfType;
        }
    }

    /// <summary>
    /// Whatever does not fly or land counts as a ship, including pawns of type Satellite.
    /// </summary>
    static ProjectileTargets TargetOf(PawnItem pawn) => pawn.Stats.PawnType switch
    {
        PawnType.Airplane => ProjectileTargets.Airplane,
        PawnType.Helicopter => ProjectileTargets.Helicopter,
        PawnType.Landing => ProjectileTargets.LandingVehicle,
        _ => ProjectileTargets.Ship,
    };

    /// <summary>A round must live long enough to cover its weapon's range with all upgrades.</summary>
    void CheckReach(WeaponItem weapon, ProjectileRecord projectile)
    {
        float range = FarthestRange(weapon), speed = projectile.Speed, gravity = BodySpace.EarthGravity * projectile.GravityFactor;
        // Speed squared over gravity is the farthest a shot flies over level ground, at 45° and
        // without air drag. Without gravity it is infinite, and the flight time below becomes
        // range / speed.
        float reach = speed * speed / gravity;
        // Leaving here also keeps range / reach at 1 or less, without which Asin below would give
        // no number.
        if (projectile.Type is ProjectileKind.Bullet or ProjectileKind.Flamethrower && range > reach)
        {
            Need(false, "stats.maxRange", $"'{projectile.Id}' flies only {reach:0} m");
            return;
        }

        // A bullet needs longer than range / speed because it flies in an arc. With speed 100,
        // gravity 10 and range 500, reach is 1000, the launch angle is half of Asin(0.5), or 15°,
        // and the time is 5 / 0.966, about 5.18 s. A mortar's shell takes as long to fall as to
        // rise, hence the factor 2. Bombs and mines get 0, so any lifetime above 0 will do.
        float seconds = projectile.Type switch
        {
            ProjectileKind.Airbomb or ProjectileKind.NavalMine => 0,
            // The speed of a mortar's shell is its upward speed.
            ProjectileKind.Mortar => 2 * speed / gravity,
            ProjectileKind.Bullet or ProjectileKind.Flamethrower => range / speed / MathF.Cos(MathF.Asin(range / reach) / 2),
            // It makes no progress while it falls into the water or climbs, and its motor needs time to accelerate.
            _ => range / speed + (projectile.Guidance?.AccelerationTime ?? 0),
        };
        Need(weapon.Stats.RangeDependentProjectileLifetime || weapon.Stats.ProjectileLifeTime > seconds, "stats.projectileLifeTime",
            $"'{projectile.Id}' needs more than {seconds:0.##} s for the {range:0.#} m of a fully upgraded weapon");
    }

    float FarthestRange(WeaponItem weapon)
    {
        const int points = UpgradeItemModule.DefaultMaxUpgradeCount * (int)UpgradeType.Ultra;
        var upgrade = _Upgrades.Find(row => row.ItemSubtype == weapon.Definition.ItemSubType && row.StatId == WeaponStatId.MaxRange);
        // With a base range of 1000, a percentage value of 0.2 gives 1200, as does an absolute
        // value of 200. Without a matching row the switch sees null and keeps the base range.
        return upgrade?.BuffType switch
        {
            BuffValueType.NumericPercentage => weapon.Stats.MaxRange * (1 + upgrade.GetValue(points)),
            BuffValueType.NumericAbsolute => weapon.Stats.MaxRange + upgrade.GetValue(points),
            _ => weapon.Stats.MaxRange,
        };
    }

    void CheckAbility(AbilityItem ability)
    {
        // The cues follow the same rule as a unit's body: one level holds them for all. The types
        // are compared below just when that owner is clear.
        var owners = catalogue.All<AbilityItem>().Where(level => level.MainItemId == ability.MainItemId && level.Cues is not null).ToList();
        Need(owners.Count == 1, "cues", $"exactly one level of '{ability.MainItemId}' must have them");
        Need(ability.Stats.AbilityType != AbilityType.Default, "stats.abilityType", "is missing");
        if (owners is [var owner])
            Need(ability.Stats.AbilityType == owner.Stats.AbilityType, "stats.abilityType", $"differs from that of '{owner.Id}'");
    }

    /// <summary>A stat that is missing from a file is 0.</summary>
    void NeedStat(string name, float value) => Need(value > 0, "stats." + name, "is missing, or not above 0");

    /// <summary>
    /// A body that matches none of the three kinds counts as a satellite, so a new kind with a pawn
    /// type of its own needs an arm here.
    /// </summary>
    static PawnType PawnTypeOf(UnitBody body) => body switch
    {
        AirplaneBody => PawnType.Airplane,
        HelicopterBody => PawnType.Helicopter,
        LandingVehicleBody => PawnType.Landing,
        _ => PawnType.Satellite,
    };

    Item? FollowIntoSlot(string? id, EquipmentSlotType slot, string place)
    {
        var item = Follow<Item>(id, place);
        // A null item was either left out or already reported by Follow, so it passes. An item
        // that does not fit is still returned, and the caller can go on checking it.
        Need(item is null || item.Definition.EquipmentSlotType == slot, place, $"'{id}' does not fit a {slot} slot");
        return item;
    }

    T? Follow<T>(string? id, string place) where T : Item
    {
        // An empty id is no fault, so callers must demand a required reference themselves. Null
        // can thus mean left out, unknown or of the wrong kind, and the last two have been
        // reported.
        if (string.IsNullOrEmpty(id))
            return null;
        var item = catalogue.Find(id);
        Need(item is T, place, item is null ? $"unknown item '{id}'" : $"'{id}' is not a {typeof(T).Name}");
        return item as T;
    }

    /// <summary>
    /// Records the fault and returns, so callers must leave by themselves if they cannot go on. The
    /// message is built before the call even when the condition holds, so its parts must tolerate
    /// null.
    /// </summary>
    void Need(bool holds, string place, string fault)
    {
        if (!holds)
            _Faults.Add($"{ContentFiles.DisplayPath(_File + ContentFiles.DataEnding)}: {place}: {fault}");
    }
}
