/*
 * Validates the offer tables against the condition, shop, slot and item tables. Check first walks
 * the offers: it reduces each condition to the rows that must hold, then tests the offer's own
 * fields and whether its goods are usable by a player who has only just met those rows. A second
 * pass walks the contents, following their links to offer and shop item, comparing the claimed
 * discount with shop prices, and testing item availability. Findings go through the inherited Need
 * and Follow, whose results also decide whether dependent checks run.
 */
using System.Globalization;
using TamberLib.Tables;
using TamberLib.Tables.Conditions;
using TamberLib.Tables.Defs;
using TamberLib.Trade.Roulettes;
using TamberLib.Trade.Shop;

namespace TamberLib.Trade.Offers;

/// <summary>
/// Checks the tables of the offers. Offers must not appear too often, and everything they sell must be useful when they appear.
/// </summary>
sealed class OfferRules : DefinitionRules
{
    const string OffersAreOpen = "offers_are_open", PassIsOpen = "pass_is_open";
    const int Percent = 100;

    /// <summary>Items that a newcomer cannot use yet, with the condition that says when the port has unlocked them.</summary>
    static readonly Dictionary<string, string> _OpenedLater = new()
    {
        [ItemConstants.TokenBattlePassId] = PassIsOpen,
        [ItemConstants.TokenBattlePassEliteId] = PassIsOpen,
        [CurrencyConstants.NormalRouletteKeyId] = DropRouletteModule.OpenCondition,
        [CurrencyConstants.PremiumRouletteKey] = DropRouletteModule.OpenCondition,
    };

    protected override void Check()
    {
        // A lookup keeps the rows of one condition in table order, which DemandsOf relies on, and
        // gives an empty sequence for an unknown id instead of throwing.
        var conditions = Defs.ConditionDefs.ToLookup(row => row.ConditionId);
        foreach (var offer in Defs.OfferDefs)
        {
            CheckOffer(offer);
            Need(offer.ConditionId.Length == 0 || conditions.Contains(offer.ConditionId), offer,
                $"there is no condition '{offer.ConditionId}'");

            // A row's operator joins it to the next row, and the last row's operator is ignored.
            // For A or B and C, read from left to right, only C is demanded, because the "or" lets
            // either A or B fail.
            List<ConditionDef> demands = [.. DemandsOf([.. conditions[offer.ConditionId]])];
            Need(!offer.Featured || LimitsShowings(demands, offer), offer,
                $"a featured offer would come back for ever: its condition must require {OffersConditions.ShownLessThan}");
            Need(!offer.Featured || Requires(demands, OffersAreOpen), offer,
                $"the port would not show it yet: its condition must require {CheckConditions.Name} '{OffersAreOpen}'");
            foreach (var content in Defs.OfferContentDefs.Where(content => content.OfferId == offer.Id))
                CheckUse(content, demands);
        }

        var rates = new ShopRates(Defs);
        foreach (var content in Defs.OfferContentDefs)
        {
            // The order matters: the discount is computed only once both links resolve and the
            // pack has rows. Each content is priced on its own, not as a sum over the offer.
            if (Follow(content, content.OfferId, Defs.OfferDefDict, out var offer)
                && Follow(content, content.ShopId, Defs.ShopItemDefDict, out var shopItem)
                && Need(PackOf(content).Any(), content, $"its buyer would get nothing: ShopItemPacks has no rows for '{content.ShopId}'"))
                CheckDiscount(offer, rates.PriceOf(shopItem), rates.WorthOf(shopItem.Id));
            foreach (var line in PackOf(content))
            {
                // An item without a row in the availability table counts as unavailable.
                bool isAvailable = Defs.AvailabilityDefDict.GetValueOrDefault(line.ItemId) is { Available: true };
                Need(isAvailable, content, $"'{line.ItemId}' is not available, so the offer never appears");
            }
        }
    }

    /// <summary>
    /// The rows that must hold for the condition to be met: no later row can overrule them, and no earlier row skips them.
    /// </summary>
    static IEnumerable<ConditionDef> DemandsOf(List<ConditionDef> rows) => rows
        .Where((_, place) => rows.SkipLast(1).Skip(place - 1).All(row => row.Operator == ConditionsModule.LogicalAndOperator));

    /// <summary>
    /// The limit must name this same offer, since a count of another offer's showings would not
    /// stop this one.
    /// </summary>
    static bool LimitsShowings(List<ConditionDef> demands, OfferDef offer) => demands
        .Exists(row => row.Condition == OffersConditions.ShownLessThan && ConditionHandlers.SubjectOf(row.Argument) == offer.Id);

    /// <summary>
    /// Only the given rows are searched; conditions that they refer to are not expanded.
    /// </summary>
    static bool Requires(List<ConditionDef> demands, string conditionId) =>
        demands.Exists(row => row.Condition == CheckConditions.Name && ConditionHandlers.SubjectOf(row.Argument) == conditionId);

    static int LevelIn(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out int level) ? level : 0;

    void CheckOffer(OfferDef offer)
    {
        if (offer.GroupId.Length > 0)
            Follow(offer, offer.GroupId, Defs.OfferGroupDefDict, out _);
        Need(offer is { Lifetime: > 0, Cooldown: >= 0 }, offer, "needs a lifetime above 0, and a cooldown that is not negative");
        Need(offer.LastPriceMultiplier is >= 0 and < Percent, offer, "a discount must be from 0 to below 100 percent");
        bool hasSlot = Defs.OfferSlotDefs.Exists(slot => slot.MinPriority <= offer.Priority && offer.Priority <= slot.MaxPriority);
        Need(hasSlot, offer, $"no slot takes the priority {offer.Priority}");
        // Find takes the first content in table order. An offer without contents yields null here
        // and fails too.
        bool beginsWithItself = Defs.OfferContentDefs.Find(content => content.OfferId == offer.Id)?.ShopId == offer.Id;
        Need(beginsWithItself, offer, "its first content must be the shop item of the same id");
    }

    void CheckDiscount(OfferDef offer, decimal price, decimal worth)
    {
        // The guard keeps the discount from going negative and avoids dividing by a worth of zero.
        // A price of 5 against a worth of 20 gives 75 percent.
        decimal discount = worth > price ? Percent * (1 - price / worth) : 0;
        Need((decimal)offer.LastPriceMultiplier <= discount, offer, string.Create(CultureInfo.InvariantCulture,
            $"its discount can be {Math.Floor(discount)} percent at most: it costs ${price:0.00}, and the shops ask ${worth:0.00}"));
    }

    void CheckUse(OfferContentDef content, List<ConditionDef> demands)
    {
        // The condition is strict, so "more than 5" means level 6 at the earliest. Demands hold
        // together, so the highest one counts; without any, the level is 1.
        int lowestLevel = 1 + demands.Where(row => row.Condition == PlayerLevelConditions.MoreThan)
            .Select(row => LevelIn(row.Argument)).DefaultIfEmpty().Max();
        foreach (string itemId in PackOf(content).Select(line => line.ItemId))
        {
            var locks = Defs.ItemBuyRequirementDefs.Where(row => row.TemplateId == itemId);
            // An item without locks passes. A lock of another type fails at once, because reaching
            // a level does not open it.
            bool isUnlocked = locks
                .All(row => row.RequirementType == RequirementType.AvailabilityLevel && LevelIn(row.Value) <= lowestLevel);
            Need(isUnlocked, content, $"'{itemId}' is locked at level {lowestLevel}, at which the offer can appear");

            string? opening = _OpenedLater.GetValueOrDefault(itemId);
            Need(opening is null || Requires(demands, opening), content,
                $"'{itemId}' may still be useless: the offer's condition must require {CheckConditions.Name} '{opening}'");
        }
    }

    IEnumerable<ShopItemPackDef> PackOf(OfferContentDef content) => Defs.ShopItemPackDefs.Where(line => line.PackId == content.ShopId);
}
