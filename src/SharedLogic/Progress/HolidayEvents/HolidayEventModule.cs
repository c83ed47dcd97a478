using System.Diagnostics.CodeAnalysis;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.State.Commands;
using TamberLib.Tables;

namespace TamberLib.Progress.HolidayEvents;

/// <summary>The event in which the player takes part.</summary>
[MessagePackObject]
public sealed class HolidayEventModuleState
{
    /// <summary>Null until the player has left an event with points. A changed clock may lead back into one.</summary>
    [Key(0)] public List<PastEventState>? PastEvents;

    /// <summary>Empty when there is none.</summary>
    [Key(1)] public string CurrentEventId = "";

    [Key(2)] public int EventPoints;
    [Key(3)] public long FreePointsTimeOfEnd;

    /// <summary>The costs of the steps that are paid.</summary>
    [Key(4)] public List<int> ClaimedSteps = [];
}

/// <summary>The holiday events. Tokens arrive as a currency, the player banks them as points, and points unlock steps of rewards.</summary>
public sealed class HolidayEventModule(ISharedLogic logic) : SharedLogicModule<HolidayEventModuleState>(logic), IWaiting
{
    const string Tokens = CurrencyConstants.HolidayCurrencyItemId;

    /// <summary>Passes the instances that have received something.</summary>
    public readonly ScheduledAction<List<(string ItemId, int Count)>> TransferReward = new(logic);

    public readonly ScheduledAction<string> StartEvent = new(logic);

    /// <summary>Passes the event that is over. Not raised if another one follows at once.</summary>
    public readonly ScheduledAction<string> FinishEvent = new(logic);

    /// <summary>Passes the points banked.</summary>
    public readonly ScheduledAction<int> AddEventProgress = new(logic);

    [Dependency] readonly List<HolidayEventDef> _HolidayEventDefs = null!;
    [Dependency] readonly Dictionary<string, HolidayEventDef> _HolidayEventDefsDict = null!;
    [Dependency] readonly List<HolidayRewardDef> _HolidayRewardDefs = null!;
    [Dependency] readonly HolidayLeaderboardsModule _HolidayLeaderboardsModule = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;

    public string CurrentEventId => State.CurrentEventId;

    /// <summary>Null between events. An event that has run out stays current until <see cref="UpgradeForCurrentEvent"/>.</summary>
    public HolidayEventDef? CurrentEvent => TryGetEventDef(CurrentEventId, out var def) ? def : null;

    public int EventPoints => State.EventPoints;
    public long FreePointsTimeOfEnd => State.FreePointsTimeOfEnd;
    public int FreePointsCount => CurrentEvent?.FreePoints ?? 0;

    /// <summary>True when nothing is left to win, or there is no event.</summary>
    public bool EventIsCompleted => CurrentSteps.All(step => RewardAlreadyClaimed(step.Key));

    /// <summary>The steps of each event, from the cheapest to the most expensive.</summary>
    public IReadOnlyDictionary<string, ILookup<int, HolidayRewardDef>> EventRewards => field ??= _HolidayRewardDefs
        .GroupBy(row => row.EventId)
        .ToDictionary(rows => rows.Key, rows => rows.OrderBy(row => row.Cost).ToLookup(row => row.Cost));

    ILookup<int, HolidayRewardDef> CurrentSteps => CurrentEvent is { } def && EventRewards.TryGetValue(def.Id, out var steps)
        ? steps
        : Enumerable.Empty<HolidayRewardDef>().ToLookup(row => row.Cost);

    public bool TryGetEventDef(string? eventId, [NotNullWhen(true)] out HolidayEventDef? def) =>
        _HolidayEventDefsDict.TryGetValue(eventId ?? "", out def);

    public bool EventIsActive(string eventId, DateTime now) => TryGetEventDef(eventId, out var def) && def.IsActiveAt(now);

    /// <summary>In ticks.</summary>
    [UnusedByGame]
    public long GetEventTimeLeft(DateTime now) => GetEventTimeLeft(CurrentEvent, now);

    [UnusedByGame]
    public long GetEventTimeLeft(HolidayEventDef? def, DateTime now) => def is null ? 0 : Math.Max(0, def.EndTimeTicks - now.Ticks);

    public bool FreePointsReady(DateTime now) => State.FreePointsTimeOfEnd < now.Ticks;

    /// <summary>In ticks.</summary>
    public long GetFreePointsOfRepeat(string eventId) =>
        TryGetEventDef(eventId, out var def) ? def.FreePointsSecondsOfRepeat * TimeSpan.TicksPerSecond : 0;

    public bool RewardAlreadyClaimed(int cost) => State.ClaimedSteps.Contains(cost);

    public bool CanClaimReward(int cost) => EventPoints >= cost && !RewardAlreadyClaimed(cost) && CurrentSteps.Contains(cost);

    /// <summary>Whether the player may still win the template in the running event.</summary>
    public bool StillGives(string templateId) => EventIsActive(CurrentEventId, CommandTimestamp)
        && CurrentSteps.Any(step => !RewardAlreadyClaimed(step.Key) && step.Any(row => row.ItemId == templateId));

    public void LimitWaits(DateTime now) =>
        State.FreePointsTimeOfEnd = Math.Min(State.FreePointsTimeOfEnd, now.Ticks + GetFreePointsOfRepeat(CurrentEventId));

    /// <summary>Follows the calendar. If two events run, the one that began first is the current one.</summary>
    [SharedCommand]
    public void UpgradeForCurrentEvent()
    {
        string before = CurrentEventId;
        var running = _HolidayEventDefs.Where(def => def.IsActiveAt(CommandTimestamp)).MinBy(def => def.StartTimeTicks);
        if (running is not null && running.Id != before)
        {
            RememberCurrentEvent();
            Enter(running.Id);
            _InventoryModule.TakeAll(Tokens);
            StartEvent.Schedule(running.Id);
        }
        else if (running is null && !string.IsNullOrEmpty(before))
        {
            RememberCurrentEvent();
            State.CurrentEventId = "";
            FinishEvent.Schedule(before);
        }
    }

    /// <summary>Returns the tokens that are due. After the event's end the inventory does not take them.</summary>
    [SharedCommand]
    public int GetFreePoints()
    {
        if (CurrentEvent is not { } def || !FreePointsReady(CommandTimestamp))
            return 0;

        State.FreePointsTimeOfEnd = CommandTimestamp.Ticks + GetFreePointsOfRepeat(def.Id);
        _InventoryModule.AddItem(new AddItemRequest(Tokens, def.FreePoints));
        return Math.Abs(def.FreePoints);
    }

    /// <summary>Banks all tokens as points.</summary>
    /// <param name="playerId">Not read: the state belongs to one player.</param>
    [SharedCommand]
    public void AddProgress(Guid playerId)
    {
        int tokens = _InventoryModule.TakeAll(Tokens);
        if (tokens == 0)
            return;

        State.EventPoints = int.CreateSaturating((long)EventPoints + tokens);
        _HolidayLeaderboardsModule.SendProgress(CurrentEventId, EventPoints);
        AddEventProgress.Schedule(tokens);
    }

    /// <summary>Reports the points together with the tokens that are not banked yet.</summary>
    /// <param name="playerId">Not read: the state belongs to one player.</param>
    [SharedCommand]
    public void SendLeaderBoardProgress(Guid playerId)
    {
        if (EventIsActive(CurrentEventId, CommandTimestamp))
            _HolidayLeaderboardsModule.SendProgress(CurrentEventId, EventPoints + _InventoryModule.GetInventoryItemCount(Tokens));
    }

    /// <summary>Pays all of the steps or none. Also pays none if a step is named twice.</summary>
    [SharedCommand]
    public bool ClaimHolidayReward(int[]? rewardCosts)
    {
        if (rewardCosts is null or [] || rewardCosts.Distinct().Count() < rewardCosts.Length || !rewardCosts.All(CanClaimReward))
            return false;

        var requests = rewardCosts.SelectMany(cost => CurrentSteps[cost]).Select(row => new AddItemRequest(row.ItemId, row.Count)).ToList();
        int announced = requests.Count;
        State.ClaimedSteps.AddRange(rewardCosts);

        // A ship comes in the colours of the event. The camouflage is fitted to it and is not a separate reward.
        if (requests.Exists(IsShip) && CurrentSteps.SelectMany(step => step).FirstOrDefault(IsCamouflage) is { } colours)
            requests.Add(new AddItemRequest(colours.ItemId, 1));

        var responses = _InventoryModule.AddItems(requests);
        responses.RemoveAll(response => response.RequestIndex >= announced);
        TransferReward.Schedule(responses.ConvertAll(response => (response.ItemId, response.Count)));
        return true;
    }

    void RememberCurrentEvent()
    {
        if (string.IsNullOrEmpty(CurrentEventId) || EventPoints == 0)
            return;

        State.PastEvents ??= [];
        State.PastEvents.Add(new PastEventState
        {
            EventId = CurrentEventId,
            EventPoints = EventPoints,
            FreePointsTimeOfEnd = FreePointsTimeOfEnd,
            ClaimedSteps = [.. State.ClaimedSteps],
        });
    }

    /// <summary>An event that the player has taken part in before continues where they left it.</summary>
    void Enter(string eventId)
    {
        var past = State.PastEvents?.Find(each => each.EventId == eventId) ?? new PastEventState();
        State.PastEvents?.Remove(past);
        State = new HolidayEventModuleState
        {
            PastEvents = State.PastEvents,
            CurrentEventId = eventId,
            EventPoints = past.EventPoints,
            FreePointsTimeOfEnd = past.FreePointsTimeOfEnd,
            ClaimedSteps = past.ClaimedSteps,
        };
    }

    bool IsShip(AddItemRequest request) => ShipModule.IsShipItemDef(_InventoryModule.GetDef(request.TemplateId));

    bool IsCamouflage(HolidayRewardDef row) =>
        _InventoryModule.GetTemplateItemDef<ZephInventoryItemDef>(row.ItemId)?.ItemSubType == InventoryItemSubtype.Camouflage;
}
