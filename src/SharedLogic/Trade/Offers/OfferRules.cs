using TamberLib.Tables.Conditions;
using TamberLib.Tables.Defs;

namespace TamberLib.Trade.Offers;

/// <summary>What offers demand of their tables, and that none of them nags.</summary>
sealed class OfferRules : DefinitionRules
{
    const float Percent = 100;

    protected override void Check()
    {
        var conditions = Defs.ConditionDefs.ToLookup(row => row.ConditionId);
        foreach (var offer in Defs.OfferDefs)
        {
            CheckOffer(offer);
            Need(offer.ConditionId.Length == 0 || conditions.Contains(offer.ConditionId), offer,
                $"there is no condition '{offer.ConditionId}'");
            Need(!offer.Featured || LimitsShowings([.. conditions[offer.ConditionId]], offer), offer,
                $"a featured offer would come back for ever: its condition must demand {OffersConditions.ShownLessThan}");
        }

        foreach (var content in Defs.OfferContentDefs)
        {
            Follow(content, content.OfferId, Defs.OfferDefDict, out _);
            Follow(content, content.ShopId, Defs.ShopItemDefDict, out _);
            foreach (var line in Defs.ShopItemPackDefs.Where(line => line.PackId == content.ShopId))
            {
                bool isAvailable = Defs.AvailabilityDefDict.GetValueOrDefault(line.ItemId) is { Available: true };
                Need(isAvailable, content, $"'{line.ItemId}' is not available, so the offer never appears");
            }
        }
    }

    void CheckOffer(OfferDef offer)
    {
        if (offer.GroupId.Length > 0)
            Follow(offer, offer.GroupId, Defs.OfferGroupDefDict, out _);
        Need(offer is { Lifetime: > 0, Cooldown: >= 0 }, offer, "needs a lifetime above 0, and a cooldown that is not negative");
        Need(offer.LastPriceMultiplier is >= 0 and < Percent, offer, "a discount lies from 0 to below 100 percent");
        bool hasSlot = Defs.OfferSlotDefs.Exists(slot => slot.MinPriority <= offer.Priority && offer.Priority <= slot.MaxPriority);
        Need(hasSlot, offer, $"no slot takes the priority {offer.Priority}");
        bool beginsWithItself = Defs.OfferContentDefs.Find(content => content.OfferId == offer.Id)?.ShopId == offer.Id;
        Need(beginsWithItself, offer, "its first content must be the shop item of the same id");
    }

    /// <summary>A row counts only if no later one can overrule it and no earlier one can skip it.</summary>
    static bool LimitsShowings(List<ConditionDef> rows, OfferDef offer)
    {
        int limit = rows.FindIndex(row =>
            row.Condition == OffersConditions.ShownLessThan && ConditionHandlers.SubjectOf(row.Argument) == offer.Id);
        return limit >= 0 && rows.SkipLast(1).Skip(limit - 1).All(row => row.Operator == ConditionsModule.LogicalAndOperator);
    }
}
