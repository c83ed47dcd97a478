using TamberLib.Fleet.Inventory;
using TamberLib.State;
using TamberLib.State.Commands;
using TamberLib.Trade.Shop;

namespace TamberLib.Trade.Offers;

/// <summary>Decides which offer is in which slot, and for how long.</summary>
/// <remarks> An offer leaves its slot in one of three ways: a refresh finds that its cooldown is over or its pack is no longer wanted; the
/// game reports the end of a timer; or it is purged. During its cooldown an offer does not come back, and if it is still in its slot, it
/// blocks it.
/// </remarks>
public abstract class BaseOffersModule(ISharedLogic logic) : SharedLogicModule<OffersModuleState>(logic), ILoadableModule, IWaiting
{
    /// <summary>Passes the offer and the slot.</summary>
    public readonly OrderedScheduledAction<string, string> OfferAdded = new(logic);

    public readonly OrderedScheduledAction<string> OfferRemoved = new(logic);

    /// <summary>An offer can no longer be bought. Also raised for every shop item that is bought, whether or not it is an offer.</summary>
    public readonly OrderedScheduledAction<string> OfferDeactivated = new(logic);

    [Dependency] readonly List<OfferDef> _OfferDefs = null!;
    [Dependency] readonly Dictionary<string, OfferDef> _OfferDefsDict = null!;
    [Dependency] readonly List<OfferContentDef> _OfferContentDefs = null!;
    [Dependency] readonly Dictionary<string, OfferGroupDef> _OfferGroupDefsDict = null!;
    [Dependency] readonly List<OfferSlotDef> _OfferSlotDefs = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly RandomModule _RandomModule = null!;
    [Dependency] readonly ShopModule _ShopModule = null!;
    [Dependency] readonly ZephShopModule _ZephShopModule = null!;

    public IReadOnlyDictionary<string, OfferDef> OfferDefsDict => _OfferDefsDict;

    public ILookup<string, OfferContentDef> OfferToOfferContent => field ??= _OfferContentDefs.ToLookup(content => content.OfferId);

    public List<OfferSlotState> OffersSlotsCopy => State.CurrentOffers.SafeClone();

    long Now => CommandTimestamp.Ticks;

    public override void MakeDefaultState()
    {
        base.MakeDefaultState();
        FollowDefinitions();
    }

    public void Load()
    {
        FollowDefinitions();
        _ShopModule.OnPurchasedItems += (shopId, _) => CountPurchase(shopId);
        _InventoryModule.OnItemsAdded += _ => RefreshOffers();
    }

    public void LimitWaits(DateTime now)
    {
        foreach (var offer in State.OffersStates.Values)
        {
            // The later of the two shows whether the offer has ended, so both are moved by the same amount.
            long ahead = Math.Max(0, Math.Max(offer.LastOfferStartTimeTicks, offer.LastCooldownStartTimeTicks) - now.Ticks);
            offer.LastOfferStartTimeTicks = Math.Max(0, offer.LastOfferStartTimeTicks - ahead);
            offer.LastCooldownStartTimeTicks = Math.Max(0, offer.LastCooldownStartTimeTicks - ahead);
        }

        foreach (var group in State.OffersGroupsStates.Values)
            group.LastOfferPurchaseUTCTicks = Math.Min(group.LastOfferPurchaseUTCTicks, now.Ticks);
    }

    /// <summary>Empties the slots whose time is up and fills the empty ones. Uses random numbers only if a slot is empty.</summary>
    [SharedCommand]
    public void RefreshOffers()
    {
        DropTriggers(HasExpired);
        foreach (var slot in State.CurrentOffers)
            EmptyIfOver(slot);

        if (State.CurrentOffers.Exists(IsEmpty))
        {
            var candidates = ByPriority(_OfferDefs.ToList().Shuffle(_RandomModule)).Where(IsAvailable).ToList();
            foreach (var slot in State.CurrentOffers.Where(IsEmpty))
            {
                if (PlaceFirstThatFits(candidates, slot) is { } placed)
                    candidates.Remove(placed);
            }
        }

        DropTriggers(trigger => trigger.Done);
    }

    /// <param name="triggerLifeTime">In ticks.</param>
    [SharedCommand]
    public void AddTrigger(string trigger, long triggerLifeTime)
    {
        if (!State.OffersTriggersStates.TryGetValue(trigger, out var state))
        {
            state = new OfferTriggerState();
            State.OffersTriggersStates.Add(trigger, state);
        }

        state.LastOccurrenceTimeTicks = Now;
        state.TriggerLifeTime = triggerLifeTime;
        RefreshOffers();
    }

    /// <summary>Frees the offer's slot, if its lifetime really is over; the next refresh fills it.</summary>
    [SharedCommand]
    public void OfferLifetimeTimerExpired(string offerId)
    {
        if (SlotOf(offerId) is not { } slot || EndOfLife(offerId) > Now)
            return;
        State.OffersStates[offerId].LastCooldownStartTimeTicks = EndOfLife(offerId);
        Empty(slot);
        OfferDeactivated.Schedule(offerId);
    }

    /// <summary>Replaces the offer with the best other one, without any random choice, if its cooldown really is over.</summary>
    [SharedCommand]
    public void OfferCooldownTimerExpired(string offerId)
    {
        if (SlotOf(offerId) is not { } slot || EndOfCooldown(offerId) > Now)
            return;
        Empty(slot);
        PlaceFirstThatFits(ByPriority(_OfferDefs).Where(IsAvailable), slot);
    }

    /// <summary>Removes an offer at once, and forgets its cooldown.</summary>
    [SharedCommand]
    public void PurgeOffer(string offerId)
    {
        State.OffersStates.GetValueOrDefault(offerId)?.LastCooldownStartTimeTicks = 0;
        if (SlotOf(offerId) is { } slot)
            Empty(slot);
    }

    /// <summary>Whether it can be bought, as of the latest command.</summary>
    public bool GetOfferActive(string offerId) => SlotOf(offerId) is not null && EndOfLife(offerId) >= Now && !IsCoolingDown(offerId);

    public int GetOfferPurchaseCount(string offerId) => State.OffersStates.GetValueOrDefault(offerId)?.PurchaseCount ?? 0;

    public int GetOfferGenerateCount(string offerId) => State.OffersStates.GetValueOrDefault(offerId)?.GenerateCount ?? 0;

    public List<OfferContentDef> GetOfferContents(string offerId) => [.. OfferToOfferContent[offerId]];

    public OfferState? GetOfferStateCopy(string? offerId) => State.OffersStates.GetValueOrDefault(offerId ?? "")?.SafeClone();

    public OfferDef? GetOfferDef(string? offerId) => _OfferDefsDict.GetValueOrDefault(offerId ?? "");

    /// <summary>Whether the trigger has been reported and has not expired. Checking it uses it up at the end of the refresh.</summary>
    public bool CheckTrigger(string trigger)
    {
        DropTriggers(HasExpired);
        if (!State.OffersTriggersStates.TryGetValue(trigger, out var state))
            return false;
        state.Done = true;
        return true;
    }

    protected abstract bool CheckCondition(string conditionId);

    /// <summary>Called before an offer is placed whose shop item is empty; false prevents that.</summary>
    protected abstract bool TryAddOfferContent(string offerId);

    static bool IsEmpty(OfferSlotState slot) => string.IsNullOrEmpty(slot.OfferId);

    static IEnumerable<OfferDef> ByPriority(List<OfferDef> offers) => offers.OrderByDescending(offer => offer.Priority);

    static SortedMap<T> OneForEach<T>(IEnumerable<string> ids, SortedMap<T> known, Func<string, T> create) where T : class
    {
        SortedMap<T> states = [];
        foreach (string id in ids)
            states[id] = known.GetValueOrDefault(id) ?? create(id);
        return states;
    }

    /// <summary>Leaves exactly one state for each offer, group and slot in the current definitions.</summary>
    void FollowDefinitions()
    {
        State.OffersTriggersStates ??= [];
        State.OffersStates = OneForEach(_OfferDefsDict.Keys, State.OffersStates, id => new OfferState { Id = id });
        State.OffersGroupsStates = OneForEach(_OfferGroupDefsDict.Keys, State.OffersGroupsStates, id => new OfferGroupState { Id = id });
        State.CurrentOffers = _OfferSlotDefs
            .ConvertAll(def => State.CurrentOffers.Find(slot => slot.Id == def.Id) ?? new() { Id = def.Id });
        foreach (var slot in State.CurrentOffers.Where(slot => GetOfferDef(slot.OfferId) is null))
            slot.OfferId = null;
    }

    void CountPurchase(string shopId)
    {
        foreach (var offer in _OfferDefs.Where(offer => Sells(offer, shopId)))
        {
            var state = State.OffersStates[offer.Id];
            state.PurchaseCount++;
            state.LastCooldownStartTimeTicks = Now;
            if (GroupOf(offer) is { } group)
                State.OffersGroupsStates[group.Id].LastOfferPurchaseUTCTicks = Now;
        }

        RefreshOffers();
        OfferDeactivated.Schedule(shopId);
    }

    void EmptyIfOver(OfferSlotState slot)
    {
        if (slot.OfferId is not { Length: > 0 } offerId)
            return;

        var state = State.OffersStates[offerId];
        if (!IsCoolingDown(offerId) && EndOfLife(offerId) < Now)
            state.LastCooldownStartTimeTicks = EndOfLife(offerId);
        if (CanBeDelivered(offerId) && !(IsCoolingDown(offerId) && EndOfCooldown(offerId) <= Now))
            return;

        // An offer that had to leave early has not had its full time, and may come back.
        if (!IsCoolingDown(offerId))
            state.GenerateCount--;
        Empty(slot);
    }

    void Empty(OfferSlotState slot)
    {
        OfferRemoved.Schedule(slot.OfferId!);
        slot.OfferId = null;
    }

    OfferDef? PlaceFirstThatFits(IEnumerable<OfferDef> candidates, OfferSlotState slot)
    {
        var range = _OfferSlotDefs.Find(def => def.Id == slot.Id)!;
        var offer = candidates.FirstOrDefault(candidate =>
            !IsGroupShown(candidate) && range.MinPriority <= candidate.Priority && candidate.Priority <= range.MaxPriority);
        if (offer is null || HasEmptyPack(offer) && !TryAddOfferContent(offer.Id))
            return offer;

        slot.OfferId = offer.Id;
        var state = State.OffersStates[offer.Id];
        state.LastOfferStartTimeTicks = Now;
        state.GenerateCount++;
        OfferAdded.Schedule(offer.Id, slot.Id);
        return offer;
    }

    /// <summary>The condition is checked last, since that can use up a trigger.</summary>
    bool IsAvailable(OfferDef offer) =>
        CanBeDelivered(offer.Id) && !IsGroupShown(offer) && SlotOf(offer.Id) is null && EndOfCooldown(offer.Id) <= Now
        && !IsGroupCoolingDown(offer) && CheckCondition(offer.ConditionId);

    bool CanBeDelivered(string offerId) => OfferToOfferContent.Contains(offerId)
        && OfferToOfferContent[offerId].All(content => _ShopModule.GetPurchaseDef(content.ShopId)?.PackDefs.All(HasRoomFor) == true);

    bool HasRoomFor(ShopItemPackDef line)
    {
        if (_InventoryModule.GetTemplateItemDef<AvailabilityDef>(line.ItemId) is not { Available: true })
            return false;
        var item = _InventoryModule.GetDef(line.ItemId);
        bool hasRoom = item.UnlimitedCount || item.MaxCount >= _InventoryModule.GetInventoryItemCount(item.Id) + line.Count;
        return hasRoom && !_ZephShopModule.MayComeFree(item.Id);
    }

    bool Sells(OfferDef offer, string shopId) =>
        offer.Id == shopId || OfferToOfferContent[offer.Id].Any(content => content.ShopId == shopId);

    bool HasEmptyPack(OfferDef offer) =>
        OfferToOfferContent[offer.Id].Any(content => _ShopModule.GetPurchaseDef(content.ShopId)!.PackDefs.Count == 0);

    /// <summary>Whether the offer's group allows only one offer at a time, and already has one in a slot.</summary>
    bool IsGroupShown(OfferDef offer) =>
        GroupOf(offer) is { SingleOffer: true } && State.CurrentOffers.Exists(slot => GetOfferDef(slot.OfferId)?.GroupId == offer.GroupId);

    bool IsGroupCoolingDown(OfferDef offer) => GroupOf(offer) is { } group
        && State.OffersGroupsStates[group.Id].LastOfferPurchaseUTCTicks + group.Cooldown * TimeSpan.TicksPerSecond > Now;

    OfferGroupDef? GroupOf(OfferDef offer) => string.IsNullOrEmpty(offer.GroupId) ? null : _OfferGroupDefsDict[offer.GroupId];

    OfferSlotState? SlotOf(string offerId) => State.CurrentOffers.Find(slot => !IsEmpty(slot) && slot.OfferId == offerId);

    bool IsCoolingDown(string offerId) =>
        State.OffersStates[offerId].LastCooldownStartTimeTicks > State.OffersStates[offerId].LastOfferStartTimeTicks;

    long EndOfLife(string offerId) => State.OffersStates[offerId].LastOfferStartTimeTicks + _OfferDefsDict[offerId].LifetimeParsed.Ticks;

    long EndOfCooldown(string offerId) =>
        State.OffersStates[offerId].LastCooldownStartTimeTicks + _OfferDefsDict[offerId].CooldownParsed.Ticks;

    bool HasExpired(OfferTriggerState trigger) => trigger.TriggerLifeTime < Now - trigger.LastOccurrenceTimeTicks;

    void DropTriggers(Func<OfferTriggerState, bool> isSpent)
    {
        foreach (var (name, _) in State.OffersTriggersStates.Where(entry => isSpent(entry.Value)).ToList())
            State.OffersTriggersStates.Remove(name);
    }
}
