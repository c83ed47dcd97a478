/*
 * Registers the tests that condition rows can name about purchases, offers and triggers.
 * ConditionHandlers splits a row's argument at the commas and converts each part to the type of
 * the lambda's parameter, so "pack,3" fits a test with two parameters, while a wrong number of
 * parts throws.
 */
using TamberLib.Progress.Players;
using TamberLib.Trade.Offers;

namespace TamberLib.Tables.Conditions;

/// <summary>Tests of the player's purchases for real money.</summary>
public sealed class IapConditions : IConditionSet
{
    [Dependency] readonly ZephPlayerInfoModule _ZephPlayerInfoModule = null!;
    [Dependency] readonly ISharedLogic _SharedLogic = null!;

    public void Register(ConditionHandlers handlers)
    {
        handlers.Add("IAPRealPointsMoreThan", (int points) => _ZephPlayerInfoModule.IAPRealPointsSpent > points);
        handlers.Add("IAPRealPointsLessThan", (int points) => _ZephPlayerInfoModule.IAPRealPointsSpent < points);
        handlers.Add("IAPCountMoreThan", (int count) => _ZephPlayerInfoModule.IAPCount > count);
        handlers.Add("IAPCountLessThan", (int count) => _ZephPlayerInfoModule.IAPCount < count);
        handlers.Add("IapPackPurchasedCountMoreThan", (string pack, int count) => _ZephPlayerInfoModule.GetIAPCount(pack) > count);
        handlers.Add("IapPackPurchasedCountLessThan", (string pack, int count) => _ZephPlayerInfoModule.GetIAPCount(pack) < count);
        // Days are spans of 24 hours, not calendar days. With 7, a purchase 6 days and 23 hours
        // ago meets this test, and one 8 days ago meets the next; at exactly 7 days neither holds.
        handlers.Add("IapPackPurchasedLastDays", (string pack, int days) => TicksSinceBuying(pack) < days * TimeSpan.TicksPerDay);
        handlers.Add("IapPackNotPurchasedLastDays", (string pack, int days) => TicksSinceBuying(pack) > days * TimeSpan.TicksPerDay);
    }

    long TicksSinceBuying(string pack) => _SharedLogic.CommandTimestamp.Ticks - _ZephPlayerInfoModule.GetIAPLastPurchaseTicks(pack);
}

/// <summary>Tests of an offer's own history.</summary>
public sealed class OffersConditions : IConditionSet
{
    public const string Purchased = "PackPurchased", NotPurchased = "PackNotPurchased", ShownLessThan = "OfferShowCountLessThan";

    [Dependency] readonly ZephOffersModule _OffersModule = null!;

    public void Register(ConditionHandlers handlers)
    {
        handlers.Add(Purchased, (string offerId) => _OffersModule.GetOfferPurchaseCount(offerId) > 0);
        handlers.Add(NotPurchased, (string offerId) => _OffersModule.GetOfferPurchaseCount(offerId) == 0);
        // With 3, this holds while the offer has been generated at most twice.
        handlers.Add(ShownLessThan, (string offerId, int times) => _OffersModule.GetOfferGenerateCount(offerId) < times);
    }
}

/// <summary>The only test with a side effect: it uses up the trigger that it finds.</summary>
public sealed class TriggerConditions : IConditionSet
{
    [Dependency] readonly ZephOffersModule _OffersModule = null!;

    /// <summary>
    /// Row order matters, because ConditionsModule skips tests that cannot change the result. After
    /// a failed level test joined by &amp;&amp;, the trigger is kept; placed before that test, it
    /// is used up even though the whole condition fails.
    /// </summary>
    public void Register(ConditionHandlers handlers) =>
        handlers.Add("CheckTrigger", (string trigger) => _OffersModule.CheckTrigger(trigger));
}
