using TamberLib.Fleet.Inventory;
using TamberLib.Fleet.Upgrades;
using TamberLib.Progress.BattlePass;
using TamberLib.State.Commands;
using TamberLib.Tables;
using TamberLib.Trade.Shop;

namespace TamberLib.Simulated;

/// <summary>
/// A rich player who fights no battles and lets no time pass, but repeats each round trip of trades that the port allows.
/// </summary>
/// <remarks>Wealth is counted in silver, and each other currency at the best rate that the shops' gold packs give it.</remarks>
public sealed class Profiteer : IDisposable
{
    const int Fortune = 1_000_000_000, Repeats = 20;

    /// <summary>A roulette's gold comes only every dozen spins, and its luck needs many more to even out.</summary>
    const int RepeatsWithKeys = 400;

    static readonly string[] _Bought =
        [CurrencyConstants.SoftCurrencyItemId, CurrencyConstants.UpgradeCurrencyItemId, CurrencyConstants.CurrencyUpgradeBoostItemId];

    readonly TestPlayer _Player = new();
    readonly PortRoutine _Port;
    readonly Dictionary<string, double> _SilverPerUnit = [];

    public Profiteer(DateTime now)
    {
        _Player.Now = now;
        _Port = new PortRoutine(_Player);
        double silverPerGold = MostForOneGold(CurrencyConstants.SoftCurrencyItemId);
        _SilverPerUnit[CurrencyConstants.HardCurrencyItemId] = silverPerGold;
        foreach (string currency in _Bought)
            _SilverPerUnit[currency] = silverPerGold / MostForOneGold(currency);

        // Anything that can be had only once cannot be repeated. So the player already has all ships, the highest level, and the season
        // behind them.
        var ships = _Player.Defs.InventoryItemDefs.Where(item => item.Type == ItemConstants.ShipType).Select(item => item.Id);
        Inventory.AddItems(ships.Select(id => new AddItemRequest(id, 1)));
        _Port.Enter();
        string[] plenty = [.. _SilverPerUnit.Keys, ExperienceConstants.ExperienceItemId, CurrencyConstants.BattlePassExperienceItemId];
        Inventory.AddItems(plenty.Select(id => new AddItemRequest(id, Fortune)));
        DeedReporter.Follow(_Player);
        _Port.Collect();
    }

    InventoryModule Inventory => _Player.Get<InventoryModule>();

    IEnumerable<PreparedShopDef> Goods => _Player.Get<ShopModule>().PreparedShopDefs.Values;

    double Wealth => _SilverPerUnit.Sum(currency => _Port.Count(currency.Key) * currency.Value);

    /// <summary>Every round trip with its average gain, in silver.</summary>
    public List<(string Round, double Gain)> TryAllRounds() =>
    [
        .. Goods.Where(item => item.ShopDef.IAPId == "").Select(Buying),
        .. _Player.Defs.MergeMapDefs.Where(merge => _Player.Defs.ShopItemDefDict.ContainsKey(merge.Source)).Select(Merging),
        Try("renewing the dailies and skipping them all", Repeats, () => Renew(skip: _ => true)),
        .. _Player.Defs.BattlePassDailyChallenges.Select(daily => daily.Group).Distinct().Select(Skipping),
        Try("renewing the dailies for those that the port completes", Repeats, () => Renew(skip: _ => false)),
    ];

    public void Dispose() => _Player.Dispose();

    (string, double) Buying(PreparedShopDef item)
    {
        bool hasKeys = item.PackDefs
            .Any(line => line.ItemId is CurrencyConstants.NormalRouletteKeyId or CurrencyConstants.PremiumRouletteKey);
        return Try("buying " + item.ShopDef.Id, hasKeys ? RepeatsWithKeys / item.PackDefs[0].Count : 1, () => _Port.Buy(item.ShopDef.Id));
    }

    (string, double) Merging(MergeMapDef merge) => Try("merging up from " + merge.Source, 1, () =>
    {
        var merges = _Player.Get<ItemMergeModule>();
        Make(merges.MergeMap.GetValueOrDefault(merge.Result) ?? merge.Result);
    });

    (string, double) Skipping(int group) => Try($"renewing the dailies and skipping group {group}", Repeats,
        () => Renew(skip: id => _Player.Defs.BattlePassDailyChallengeDict[id].Group == group));

    /// <summary>Buys a unit, or merges it from two of the tier below. Returns the instance.</summary>
    string Make(string templateId)
    {
        if (_Player.Defs.MergeMapDefs.Find(merge => merge.Result == templateId) is not { Source: var lower })
        {
            var before = Inventory.GetTemplateAllInstanceIds(templateId);
            _Port.Buy(templateId);
            return Inventory.GetTemplateAllInstanceIds(templateId).Except(before).Single();
        }

        string[] pair = [Make(lower), Make(lower)];
        foreach (string unit in pair)
        {
            while (_Port.Upgrade(unit, ItemMergeModule.LevelStatId)) { }
        }

        _Port.Buy(ItemMergeModule.GetMergePriceId(_Player.Get<ItemMergeModule>().GetTier(pair[0])));
        var merged = SharedLogicCommand.ItemMergeModule.MergeItems(pair[0], pair[1]);
        return merged.ResultItems.First(made => made.Request.TemplateId == templateId).ItemId;
    }

    void Renew(Func<string, bool> skip)
    {
        _Port.Buy(BattlePassModule.RefreshItemId);
        SharedLogicCommand.BattlePassModule.RefreshDailyChallenges(force: true);
        foreach (var daily in _Player.Get<BattlePassModule>().CurrentDailyChallenges.Where(daily => skip(daily.Id)))
        {
            _Port.Buy(BattlePassModule.SkipChallengeItemId);
            SharedLogicCommand.BattlePassModule.SkipChallenge(daily.Id);
        }

        // Changing gold costs nothing by this count, and completes the challenges that ask for silver to be earned.
        _Port.Buy(BestPack(CurrencyConstants.SoftCurrencyItemId).ShopDef.Id);
    }

    /// <summary>The round is played as often again before it is measured, to use up whatever it finds only once.</summary>
    (string, double) Try(string name, int repeats, Action round)
    {
        Play();
        double before = Wealth;
        Play();
        return (name, Math.Round((Wealth - before) / repeats));

        void Play()
        {
            for (int repeat = 0; repeat < repeats; repeat++)
            {
                round();
                _Port.Collect();
            }

            SharedLogicCommand.CommandProcessor.RunSyncStep();
        }
    }

    PreparedShopDef BestPack(string currency) => Goods
        .Where(item => item.ShopDef.PriceItemId == CurrencyConstants.HardCurrencyItemId)
        .Where(item => item.PackDefs is [var line] && line.ItemId == currency)
        .MaxBy(UnitsPerGold)!;

    double MostForOneGold(string currency) => UnitsPerGold(BestPack(currency));

    static double UnitsPerGold(PreparedShopDef pack) => (double)pack.PackDefs[0].Count / pack.ShopDef.PriceItemCount;
}
