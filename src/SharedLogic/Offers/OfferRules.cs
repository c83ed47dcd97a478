/*
 * Validates offers, their contents and the conditions under which they show. Check first tests
 * each offer, both on its own and against its group, slots, first content and condition rows. It
 * then follows each content row to its offer and shop item, and looks at every line of the pack
 * sold under that shop id. LimitsShowings decides whether a condition really caps how often a
 * featured offer is shown.
 */
using TamberLib.Conditions;
using TamberLib.Defs;

namespace TamberLib.Offers;

/// <summary>What offers demand of their tables, and that none of them nags.</summary>
sealed class OfferRules : IDefinitionRules
{
    const float Percent = 100;

    public void Check(Definitions defs, DefinitionsCheck check)
    {
        var conditions = defs.ConditionDefs.ToLookup(row => row.ConditionId);
        foreach (var offer in defs.OfferDefs)
        {
            CheckOffer(offer, defs, check);
            check.Need(offer.ConditionId.Length == 0 || conditions.Contains(offer.ConditionId), offer,
                $"there is no condition '{offer.ConditionId}'");
            // A featured offer without condition rows fails too, since an empty list holds no
            // limit.
            check.Need(!offer.Featured || LimitsShowings([.. conditions[offer.ConditionId]], offer), offer,
                $"a featured offer would come back for ever: its condition must demand {OffersConditions.ShownLessThan}");
        }

        foreach (var content in defs.OfferContentDefs)
        {
            check.Follow(content, content.OfferId, defs.OfferDefDict, out _);
            check.Follow(content, content.ShopId, defs.ShopItemDefDict, out _);
            foreach (var line in defs.ShopItemPackDefs.Where(line => line.PackId == content.ShopId))
            {
                // An item without an availability row counts as not available.
                bool isAvailable = defs.AvailabilityDefDict.GetValueOrDefault(line.ItemId) is { Available: true };
                check.Need(isAvailable, content, $"'{line.ItemId}' is not available, so the offer never appears");
            }
        }
    }

    static void CheckOffer(OfferDef offer, Definitions defs, DefinitionsCheck check)
    {
        if (offer.GroupId.Length > 0)
            check.Follow(offer, offer.GroupId, defs.OfferGroupDefDict, out _);
        check.Need(offer is { Lifetime: > 0, Cooldown: >= 0 }, offer, "needs a lifetime above 0, and a cooldown that is not negative");
        check.Need(offer.LastPriceMultiplier is >= 0 and < Percent, offer, "a discount lies from 0 to below 100 percent");
        // Both bounds are inclusive, and one matching slot is enough.
        bool hasSlot = defs.OfferSlotDefs.Exists(slot => slot.MinPriority <= offer.Priority && offer.Priority <= slot.MaxPriority);
        check.Need(hasSlot, offer, $"no slot takes the priority {offer.Priority}");
        // Find takes the first row in table order, so moving content rows can break this rule. An
        // offer without content fails as well.
        bool countsPurchases = defs.OfferContentDefs.Find(content => content.OfferId == offer.Id)?.ShopId == offer.Id;
        check.Need(countsPurchases, offer, "its first content must be the shop item of the same id, or buying it does not end it");
    }

    /// <summary>A row counts only if no later one can overrule it and no earlier one can skip it.</summary>
    static bool LimitsShowings(List<ConditionDef> rows, OfferDef offer)
    {
        int limit = rows.FindIndex(row =>
            row.Condition == OffersConditions.ShownLessThan && ConditionHandlers.SubjectOf(row.Argument) == offer.Id);
        // An operator joins its row to the next, so that of the last row is ignored and the one
        // just before the limit matters. With four rows and the limit at index 2, rows 1 and 2
        // must say "and", while row 0 may say anything. At index 0 the negative skip drops
        // nothing.
        return limit >= 0 && rows.SkipLast(1).Skip(limit - 1).All(row => row.Operator == ConditionsModule.LogicalAndOperator);
    }
}
