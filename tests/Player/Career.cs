using TamberLib.Fleet.Equipment;
using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.BattlePass;
using TamberLib.Progress.HolidayEvents;
using TamberLib.Progress.Players;
using TamberLib.Progress.RookiePath;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Trade.Shop;

namespace TamberLib.Simulated;

/// <summary>A player who comes every evening for five battles, wins every other one, and never pays real money.</summary>
/// <remarks>They buy the next rank of ship as soon as they can, and from the highest rank on everything else, the cheapest first.</remarks>
public sealed class Career : IDisposable
{
    public const int BattlesPerDay = 5, MaxRank = 8;

    static readonly TimeSpan _Evening = TimeSpan.FromHours(18), _BattleAndPort = TimeSpan.FromMinutes(10);

    readonly Plan _Plan;
    readonly TestPlayer _Player;
    readonly PortRoutine _Port;
    SeededRandom _Dice;

    /// <param name="player">A new player, such as one with a backend; null makes one.</param>
    public Career(Plan plan, TestPlayer? player = null)
    {
        _Plan = plan;
        _Dice = new SeededRandom(plan.Seed);
        _Player = player ?? new TestPlayer(id: new Guid([.. new byte[12], .. BitConverter.GetBytes(_Dice.Range(0, int.MaxValue))]));
        _Port = new PortRoutine(_Player);
        _Player.Now = plan.FirstDay;
        DeedReporter.Follow(_Player);
        SharedLogicCommand.StartShipModule.AddStartShip(plan.StartShip);
    }

    /// <param name="Skill">1 for an average player.</param>
    /// <param name="ShareForWeapons">The share of their silver that they will pay for a better weapon.</param>
    public sealed record Plan(uint Seed, string StartShip, DateTime FirstDay, float Skill, float ShareForWeapons);

    public int Days { get; private set; }
    public int Battles { get; private set; }
    public int Level => _Player.Get<AccountExperienceModule>().CurrentLevel;
    public List<decimal> Qualities { get; } = [];
    public int? BattlesToSecondShip { get; private set; }
    public int? DaysOnRookiePath { get; private set; }

    /// <summary>The battles fought before a ship of each rank was first commanded, with what it carries.</summary>
    public SortedDictionary<int, int> BattlesToRank { get; } = [];

    /// <summary>For each day, the rewards besides the battles' own pay.</summary>
    public List<int> RewardsByDay { get; } = [];

    /// <summary>For each season that has ended, the days left when its last free reward was taken; -1 if never.</summary>
    public IEnumerable<int> DaysToSpare =>
        SpareDaysBySeasonEnd.Where(season => season.Key <= _Player.Now.Ticks).Select(season => season.Value);

    /// <summary>The holidays that have begun and ended since the first day without the player winning their ship.</summary>
    public IEnumerable<string> HolidaysMissed => _Player.Defs.HolidayEventDefs
        .Where(holiday => holiday.StartTime >= _Plan.FirstDay && holiday.EndTime <= _Player.Now)
        .Select(holiday => holiday.Id).Except(EventsCompleted);

    /// <summary>The ships that the player lacks, and the weapons and units that the shops could sell for a ship's slots.</summary>
    public IEnumerable<string> Missing => Collection.Where(id => _Port.Count(id) == 0);

    HashSet<string> EventsCompleted { get; } = [];
    Dictionary<long, int> SpareDaysBySeasonEnd { get; } = [];

    List<string> Collection => field ??= [.. _Player.Defs.InventoryItemDefs.Where(BelongsInCollection).Select(item => item.Id)];

    public void PlayDay()
    {
        _Player.Now = _Plan.FirstDay.AddDays(Days) + _Evening + TimeSpan.FromHours(_Dice.Range(0f, 1f));
        Days++;
        _Port.Enter();
        int rewards = VisitPort();
        for (int battle = 0; battle < BattlesPerDay; battle++)
        {
            _Player.Now += _BattleAndPort;
            Battles++;
            Qualities.Add(ImaginedBattle.Fight(_Player, won: Battles % 2 == 0, _Plan.Skill, ref _Dice));
            rewards += VisitPort();
        }

        _Port.UpgradeWeapons();
        RewardsByDay.Add(rewards + VisitPort());
        SharedLogicCommand.CommandProcessor.RunSyncStep();
    }

    public void Dispose() => _Player.Dispose();

    int VisitPort()
    {
        int rewards = _Port.Collect();
        _Port.RunRookieErrands();
        Shop();
        _Port.FitOut();
        NoteMilestones();
        return rewards;
    }

    void Shop()
    {
        var ranks = _Player.Get<ItemRankModule>();
        var inventory = _Player.Get<InventoryModule>();
        int owned = _Player.Get<ShipModule>().ShipItems.Max(ship => (int)ranks.GetTemplateRank(inventory.GetTemplateId(ship)));
        var wanted = owned >= MaxRank
            ? Missing
            : Missing.Where(id => ShipModule.IsShipItemDef(inventory.GetDef(id)) && (int)ranks.GetTemplateRank(id) == owned + 1);
        if (wanted.Where(_Player.Defs.ShopItemDefDict.ContainsKey).Where(_Port.IsUnlocked).MinBy(PriceOf) is { } next)
            _Port.Buy(next);

        _Port.FitOut();
        float budget = _Port.Count(CurrencyConstants.SoftCurrencyItemId) * _Plan.ShareForWeapons;
        if (_Port.BetterEquipment().Where(id => PriceOf(id) <= budget).MaxBy(PriceOf) is { } weapon)
            _Port.Buy(weapon);
    }

    void NoteMilestones()
    {
        if (_Player.Get<ShipModule>().ShipItems.Count() > 1)
            BattlesToSecondShip ??= Battles;
        for (int rank = 1; rank <= Math.Min(_Port.Rank, MaxRank); rank++)
            BattlesToRank.TryAdd(rank, Battles);
        if (!_Player.Get<RookiePathModule>().RookiePathActive)
            DaysOnRookiePath ??= Days;
        if (_Player.Get<HolidayEventModule>() is { CurrentEvent: { } holiday, EventIsCompleted: true })
            EventsCompleted.Add(holiday.Id);

        var pass = _Player.Get<BattlePassModule>();

        // The first season may be too short for the levels that all seasons share.
        bool isFinished = pass.AllCurrentSeasonRewards
            .Where(reward => reward.Type == BattlePassRewardType.Free)
            .Where(reward => !pass.IsCurrentSeasonRookie || reward.SeasonId == pass.CurrentSeason)
            .All(reward => pass.RewardCollected(reward.Id));
        int daysLeft = new TimeSpan(pass.SeasonEndTimeSpan - _Player.Now.Ticks).Days;
        SpareDaysBySeasonEnd[pass.SeasonEndTimeSpan] =
            Math.Max(SpareDaysBySeasonEnd.GetValueOrDefault(pass.SeasonEndTimeSpan, -1), isFinished ? daysLeft : -1);
    }

    int PriceOf(string templateId) => _Player.Get<ShopModule>().GetPurchaseDef(templateId)!.ShopDef.PriceItemCount;

    /// <summary>
    /// Leaves out paint, what is built into ships and units, items that only merging makes, and those that are never sold.
    /// </summary>
    bool BelongsInCollection(InventoryItemDef item)
    {
        var defs = _Player.Defs;
        var kind = defs.EquipmentItemDefDict.GetValueOrDefault(item.Id)?.EquipmentSlotType;
        bool fitsShip = kind != EquipmentSlotType.Ability && defs.EquipmentSlotDefs.Exists(slot => slot.SlotType == kind);
        return ShipModule.IsShipItemDef(item) || fitsShip && item.Enabled
            && !TestPlayer.NeverSold.Contains(item.Id) && !defs.MergeMapDefs.Exists(merge => merge.Result == item.Id);
    }
}
