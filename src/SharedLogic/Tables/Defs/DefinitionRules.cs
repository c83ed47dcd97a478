using System.Diagnostics.CodeAnalysis;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Progress.Challenges;

namespace TamberLib.Tables.Defs;

/// <summary>
/// Checks the definitions for one feature: a wrong row would otherwise make a player's command fail. Every class that derives from this one
/// is used.
/// </summary>
public abstract class DefinitionRules
{
    readonly List<string> _Faults = [];

    protected Definitions Defs { get; private set; } = null!;

    /// <summary>Returns everything that breaks the rules of any feature. Each line names the file, the row and the mistake.</summary>
    public static IReadOnlyList<string> FindFaults(Definitions defs)
    {
        List<string> faults = [];
        foreach (var type in GameTypes.Implementing<DefinitionRules>())
        {
            var rules = (DefinitionRules)Activator.CreateInstance(type)!;
            rules.Defs = defs;
            rules.Check();
            faults.AddRange(rules._Faults);
        }

        // All rows that are made from one file can have the same mistake.
        return [.. faults.Distinct()];
    }

    protected abstract void Check();

    /// <summary>Reports a mistake in the row unless the rule holds, and returns whether it does.</summary>
    protected bool Need(bool holds, object row, string reason)
    {
        if (!holds)
            _Faults.Add($"{Defs.PlaceOf(row)}{(DefsParser.IdOf(row) is { Length: > 0 } id ? $" ({id})" : "")}: {reason}");
        return holds;
    }

    /// <summary>For mistakes that do not belong to a single row, such as a missing row.</summary>
    protected bool NeedOfPage(bool holds, string page, string reason)
    {
        if (!holds)
            _Faults.Add($"{ContentFiles.DisplayPath($"{Definitions.Folder}/{page}{ContentFiles.DataEnding}")}: {reason}");
        return holds;
    }

    /// <summary>Looks up an id from a row in another table.</summary>
    protected bool Follow<T>(object row, string id, Dictionary<string, T> table, [NotNullWhen(true)] out T? found) where T : class =>
        Need(table.TryGetValue(id, out found), row, $"there is no {typeof(T).Name} '{id}'") && found is not null;

    /// <summary>
    /// Checks a row that gives something to the player: the item must exist, the full count must arrive whatever the player owns and
    /// whatever the date, and some ship must be able to carry it.
    /// </summary>
    /// <returns>Whether the item exists.</returns>
    protected bool NeedGift(object row, string itemId, int count)
    {
        if (!Follow(row, itemId, Defs.InventoryItemDefDict, out var item))
            return false;

        Need(item.Enabled, row, $"'{itemId}' is withdrawn (\"enabled\": false), so nothing may sell or give it");
        Need(count >= 1, row, $"gives {count} of '{itemId}'");
        Need(item.Stackable || count <= 1, row, $"'{itemId}' does not stack: each copy takes a row");
        bool alwaysArrives = item.Stackable || item.UnlimitedCount || Defs.ItemCompensationDefDict.ContainsKey(itemId);
        Need(alwaysArrives, row, $"a player who has '{itemId}' already would get nothing: it needs a compensation");
        Need(itemId != CurrencyConstants.HolidayCurrencyItemId, row, $"'{itemId}' arrives only during an event");
        Need(item.Type != nameof(InventoryItemType.RotateShop), row, $"'{itemId}' works only when it is bought");
        Need(FitsSomeShip(item), row, $"'{itemId}' cannot be fitted to any ship");
        return true;
    }

    /// <summary>Whether a player can have only one, such as a ship, so that any further one is paid out instead.</summary>
    protected bool IsOwnedOnce(string itemId) => Defs.InventoryItemDefDict.GetValueOrDefault(itemId) is { UnlimitedCount: false };

    /// <summary>Checks a row whose reward is on a separate page.</summary>
    protected void NeedReward(object row, string rewardId, IEnumerable<ChallengeRewardDef> page) =>
        Need(page.Any(reward => reward.RewardId == rewardId), row, $"the reward '{rewardId}' has no rows, so it could never be claimed");

    /// <summary>Every ship can wear paint, and the slot for it has no row.</summary>
    bool FitsSomeShip(InventoryItemDef item)
    {
        var equipment = Defs.EquipmentItemDefDict.GetValueOrDefault(item.Id);
        if (equipment is null)
            return true;
        return equipment.EquipmentSlotType == EquipmentSlotType.Camouflage
            || Defs.EquipmentSlotDefs.Exists(slot => slot.SlotType == equipment.EquipmentSlotType && !slot.Lock);
    }
}
