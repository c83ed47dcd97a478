using System.Diagnostics.CodeAnalysis;
using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Progress.Challenges;

namespace TamberLib.Tables.Defs;

/// <summary>
/// What one feature demands of the definitions: a wrong row would otherwise fail a command in a player's hands. Every class that derives
/// from this is asked.
/// </summary>
public abstract class DefinitionRules
{
    readonly List<string> _Faults = [];

    protected Definitions Defs { get; private set; } = null!;

    /// <summary>What breaks the rules of any feature. One line for each fault: the file, the row, and what is wrong.</summary>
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

        // The rows that one file makes can all have the same fault.
        return [.. faults.Distinct()];
    }

    protected abstract void Check();

    /// <summary>Notes a fault of the row unless the rule holds, and says whether it does.</summary>
    protected bool Need(bool holds, object row, string reason)
    {
        if (!holds)
            _Faults.Add($"{Defs.PlaceOf(row)}{(DefsParser.IdOf(row) is { Length: > 0 } id ? $" ({id})" : "")}: {reason}");
        return holds;
    }

    /// <summary>For what no single row is to blame for, such as one that is missing.</summary>
    protected bool NeedOfPage(bool holds, string page, string reason)
    {
        if (!holds)
            _Faults.Add($"{ContentFiles.Shown($"{Definitions.Folder}/{page}{ContentFiles.DataEnding}")}: {reason}");
        return holds;
    }

    /// <summary>Follows an id in a row to another table.</summary>
    protected bool Follow<T>(object row, string id, Dictionary<string, T> table, [NotNullWhen(true)] out T? found) where T : class =>
        Need(table.TryGetValue(id, out found), row, $"there is no {typeof(T).Name} '{id}'") && found is not null;

    /// <summary>
    /// For every row that hands something to the player: the item exists, all of the count arrives, it arrives whatever the player owns
    /// and whatever the date, and some ship can carry it.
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
        Need(FitsSomeShip(item), row, $"'{itemId}' can be fitted to no ship");
        return true;
    }

    /// <summary>Whether a player can have only one, as of a ship, so that every further one is paid out.</summary>
    protected bool IsOwnedOnce(string itemId) => Defs.InventoryItemDefDict.GetValueOrDefault(itemId) is { UnlimitedCount: false };

    /// <summary>For every row whose reward stands on a page of its own.</summary>
    protected void NeedReward(object row, string rewardId, IEnumerable<ChallengeRewardDef> page) =>
        Need(page.Any(reward => reward.RewardId == rewardId), row, $"the reward '{rewardId}' has no rows, so it could never be claimed");

    /// <summary>Every ship wears paint, for which no slot has a row.</summary>
    bool FitsSomeShip(InventoryItemDef item)
    {
        var equipment = Defs.EquipmentItemDefDict.GetValueOrDefault(item.Id);
        if (equipment is null)
            return true;
        return equipment.EquipmentSlotType == EquipmentSlotType.Camouflage
            || Defs.EquipmentSlotDefs.Exists(slot => slot.SlotType == equipment.EquipmentSlotType && !slot.Lock);
    }
}
