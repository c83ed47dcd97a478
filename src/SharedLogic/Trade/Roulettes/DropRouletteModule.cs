using TamberLib.Fleet.Inventory;
using TamberLib.State;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Tables.Conditions;

namespace TamberLib.Trade.Roulettes;

/// <summary>
/// The two roulettes of a season. Each spin costs one key; the normal keys expire with the season, the premium ones do not.
/// </summary>
public sealed class DropRouletteModule(ISharedLogic logic) : SharedLogicModule<DropRouletteModuleState>(logic), ILoadableModule, IWaiting
{
    /// <summary>Whether the rookie path has unlocked the roulettes for the player.</summary>
    public const string OpenCondition = "roulettes_are_open";

    const int MillisecondsPerSecond = 1000;

    [Dependency] readonly List<DropRouletteDef> _DropRouletteDefs = null!;
    [Dependency] readonly List<DropRoulettePoolDef> _DropRoulettePoolDefs = null!;
    [Dependency] readonly Dictionary<string, InventoryItemDef> _InventoryDefsDict = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly CurrencyModule _CurrencyModule = null!;
    [Dependency] readonly RandomModule _RandomModule = null!;
    [Dependency] readonly ConditionsModule _ConditionsModule = null!;

    public DropRouletteState? NormalRoulette => State.NormalDropRoulette;
    public DropRouletteState? PremiumRoulette => State.PremiumDropRoulette;
    public int SeasonId => State.SeasonId;
    public long EndTimestamp => State.EndTimestamp;
    public int CountNormalRouletteKey => _CurrencyModule.GetCurrencyCount(CurrencyConstants.NormalRouletteKeyId);
    public int CountPremiumRouletteKey => _CurrencyModule.GetCurrencyCount(CurrencyConstants.PremiumRouletteKey);

    /// <inheritdoc cref="DropRouletteModuleState.UnseenLapsedKeys"/>
    public int UnseenLapsedKeys => State.UnseenLapsedKeys;

    public bool HasRouletteActive(DateTime time) => !State.IsExpired(time.Ticks);

    /// <summary>
    /// Prizes whose items no longer exist are removed from the roulettes, because a spin that won one would fail. If a prize's target roll
    /// has been lowered, that also applies to roulettes already begun.
    /// </summary>
    public void Load()
    {
        var prizes = _DropRoulettePoolDefs.ToDictionary(prize => prize.Id);
        DropRouletteState?[] roulettes =
            [NormalRoulette, PremiumRoulette, State.Past?.NormalDropRoulette, State.Past?.PremiumDropRoulette];
        foreach (var slots in roulettes.OfType<DropRouletteState>().Select(roulette => roulette.Slots))
        {
            slots.RemoveAll(slot => !_InventoryDefsDict.ContainsKey(slot.Item.ItemTypeId));
            foreach (var slot in slots)
            {
                if (prizes.GetValueOrDefault(slot.Id) is { TargetRoll: > 0 } prize)
                    slot.TargetRoll = Math.Min(slot.TargetRoll, prize.TargetRoll);
            }
        }
    }

    public void LimitWaits(DateTime now)
    {
        // Only a clock that ran ahead can have closed a season that ends later.
        if (State.Past?.EndTimestamp < State.EndTimestamp)
            TryToResume(now);
        State.EndTimestamp = Math.Min(State.EndTimestamp, now.Ticks + State.Duration * TimeSpan.TicksPerSecond);
    }

    /// <summary>Starts the next season if the last one is over. A season starts when the player first sees it, so none is missed.</summary>
    [SharedCommand]
    public void RefreshDropRoulette()
    {
        if (HasRouletteActive(CommandTimestamp))
            return;
        if (TryToResume(CommandTimestamp))
        {
            LimitWaits(CommandTimestamp);
            return;
        }

        // A copy, since the new season may go on with the same roulettes.
        var past = State.SafeClone();
        past.Past = null;
        State = new DropRouletteModuleState
        {
            NormalDropRoulette = State.NormalDropRoulette,
            PremiumDropRoulette = State.PremiumDropRoulette,
            SeasonId = _DropRouletteDefs.Exists(def => def.SeasonId > past.SeasonId) ? past.SeasonId + 1 : 1,
            Past = past,
            UnseenLapsedKeys = State.UnseenLapsedKeys,
        };
        if (_DropRouletteDefs.Find(def => def.SeasonId == State.SeasonId) is not { } season)
            return;

        State.Duration = season.Duration / MillisecondsPerSecond;
        State.EndTimestamp = CommandTimestamp.Ticks + State.Duration * TimeSpan.TicksPerSecond;

        // A newcomer's first keys are gifts that could not be used yet.
        if (_ConditionsModule.CheckCondition(OpenCondition))
            past.LapsedKeys = _InventoryModule.TakeAll(CurrencyConstants.NormalRouletteKeyId);
        State.UnseenLapsedKeys += past.LapsedKeys;

        State.NormalDropRoulette = Successor(State.NormalDropRoulette, RouletteType.Normal);
        State.PremiumDropRoulette = Successor(State.PremiumDropRoulette, RouletteType.Premium);
    }

    [SharedCommand]
    public void SetLapsedKeysSeen() => State.UnseenLapsedKeys = 0;

    /// <summary>The slots that were won, in order; empty when there are fewer keys than spins.</summary>
    [SharedCommand]
    public List<DropRouletteSlotState> RotateNormalRoulette(int count) =>
        Rotate(NormalRoulette, CurrencyConstants.NormalRouletteKeyId, count);

    /// <inheritdoc cref="RotateNormalRoulette"/>
    [SharedCommand]
    public List<DropRouletteSlotState> RotatePremiumRoulette(int count) =>
        Rotate(PremiumRoulette, CurrencyConstants.PremiumRouletteKey, count);

    /// <summary>Returns to the season that was left, if it is still running, and gives back the keys that expired with it.</summary>
    bool TryToResume(DateTime now)
    {
        if (State.Past is not { } other || other.IsExpired(now.Ticks))
            return false;

        State.Past = null;
        other.Past = State;
        other.UnseenLapsedKeys = Math.Max(0, State.UnseenLapsedKeys - other.LapsedKeys);
        State = other;
        if (other.LapsedKeys > 0)
            _InventoryModule.AddItem(new AddItemRequest(CurrencyConstants.NormalRouletteKeyId, other.LapsedKeys));
        other.LapsedKeys = 0;
        return true;
    }

    List<DropRouletteSlotState> Rotate(DropRouletteState? roulette, string keyId, int count)
    {
        List<DropRouletteSlotState> won = [];
        if (roulette is null || _CurrencyModule.GetCurrencyCount(keyId) < count)
            return won;

        // The keys are taken afterwards, so that a roulette that runs out of prizes costs only the completed spins.
        int spins = 0;
        for (; spins < count && roulette.DropRouletteHasRewards; spins++)
            won.AddRange(RouletteSpin.RotateRoulette(roulette, prizes => _InventoryModule.AddItems(prizes), _RandomModule.Random));
        if (spins > 0)
            _InventoryModule.RemoveItemByType(keyId, spins);
        return won;
    }

    /// <summary>If the season has no other roulette of its type, the old one stays, including what has been won from it.</summary>
    DropRouletteState? Successor(DropRouletteState? current, RouletteType type)
    {
        var prizes = _DropRoulettePoolDefs.ToLookup(prize => prize.DropRouletteId);
        var next = _DropRouletteDefs.Find(def =>
            def.Type == type && def.SeasonId == State.SeasonId && def.Id != current?.DropRouletteId && prizes.Contains(def.Id));
        return next is null ? current : DropRouletteState.Fresh(next.Id, prizes[next.Id]);
    }
}
