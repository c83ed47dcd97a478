/*
 * Lets the game change the state of offers by sending command records. A wrapper packs its
 * arguments into a record, Send hands it to the CommandProcessor, and the record's Run calls the
 * module method of the same name. Game and backend run the same commands and compare a hash, so
 * whatever a module needs from the caller has to travel in the record's keyed properties.
 */
using TamberLib.Trade.Offers;

namespace TamberLib.State.Commands;

public static partial class SharedLogicCommand
{
    public static class BaseOffersModule
    {
        /// <summary>
        /// The attribute marks only the wrapper. The record is still a command, so one that is in a
        /// log can still be run.
        /// </summary>
        [UnusedByGame]
        [SharedCommand]
        public static void PurgeOffer(string offerId) => Send(new BaseOffersModule_PurgeOffer(offerId));

        [SharedCommand]
        public static void OfferLifetimeTimerExpired(string offerId) => Send(new BaseOffersModule_OfferLifetimeTimerExpired(offerId));

        [UnusedByGame]
        [SharedCommand]
        public static void OfferCooldownTimerExpired(string offerId) => Send(new BaseOffersModule_OfferCooldownTimerExpired(offerId));

        [SharedCommand]
        public static void RefreshOffers() => Send(new BaseOffersModule_RefreshOffers());

        [SharedCommand]
        public static void AddTrigger(string trigger, long triggerLifeTime) =>
            Send(new BaseOffersModule_AddTrigger(trigger, triggerLifeTime));
    }

    public static class ZephOffersModule
    {
        /// <summary>
        /// A null list is passed on to the module as null, not turned into an empty one.
        /// </summary>
        [UnusedByGame]
        [SharedCommand]
        public static void ApplyTestOffers(List<string>? testOffers) => Send(new ZephOffersModule_ApplyTestOffers(testOffers));
    }
}

/// <summary>
/// The records stay outside SharedLogicCommand. Inside it, BaseOffersModule would mean the static
/// wrapper class, which C# does not accept as a type argument.
/// </summary>
[MessagePackObject]
public sealed record BaseOffersModule_PurgeOffer([property: Key(1)] string offerId) : ICommand<BaseOffersModule>
{
    public void Run(BaseOffersModule module) => module.PurgeOffer(offerId);
}

[MessagePackObject]
public sealed record BaseOffersModule_OfferLifetimeTimerExpired([property: Key(1)] string offerId) : ICommand<BaseOffersModule>
{
    public void Run(BaseOffersModule module) => module.OfferLifetimeTimerExpired(offerId);
}

[MessagePackObject]
public sealed record BaseOffersModule_OfferCooldownTimerExpired([property: Key(1)] string offerId) : ICommand<BaseOffersModule>
{
    public void Run(BaseOffersModule module) => module.OfferCooldownTimerExpired(offerId);
}

[MessagePackObject]
public sealed record BaseOffersModule_RefreshOffers : ICommand<BaseOffersModule>
{
    public void Run(BaseOffersModule module) => module.RefreshOffers();
}

/// <summary>
/// The key numbers decide where each value sits in the serialized record, so renumbering them would
/// make commands that are already in a log read wrongly.
/// </summary>
[MessagePackObject]
public sealed record BaseOffersModule_AddTrigger([property: Key(1)] string trigger, [property: Key(2)] long triggerLifeTime)
    : ICommand<BaseOffersModule>
{
    public void Run(BaseOffersModule module) => module.AddTrigger(trigger, triggerLifeTime);
}

[MessagePackObject]
public sealed record ZephOffersModule_ApplyTestOffers([property: Key(1)] List<string>? testOffers) : ICommand<ZephOffersModule>
{
    public void Run(ZephOffersModule module) => module.ApplyTestOffers(testOffers);
}
