using MessagePack;
using Quill.Protocol.Snapshots;
using Quill.Settings;
using Quill.Signals;
using TamberLib.Progress.Battles;
using TamberLib.Progress.Players;
using TamberLib.Remote.Backend;
using TamberLib.Tables;
using TamberLib.Trade.Shop;
using Zeph.Online.Matchmaking;
using Zeph.Profile.Inventory;
using Zeph.Signals;

namespace Zeph.Contexts.Difficulty;

/// <summary>One reason for easier battles.</summary>
public interface IDifficultyCap
{
    bool IsActive { get; }

    void Init();

    /// <summary>The highest difficulty for bots while the cap is active.</summary>
    float GetCapedBotDifficulty();
}

/// <summary>A new player's battles grow harder one by one.</summary>
sealed class StartExperienceCap : IDifficultyCap
{
    [Dependency] readonly ZephPlayerInfoModule _ZephPlayerInfoModule = null!;
    [Dependency] readonly DifficultCapsConfig _Config = null!;

    public bool IsActive => _ZephPlayerInfoModule.BattlesCount < _Config.StartExpirienceBattlesCount;

    public void Init() { }

    public float GetCapedBotDifficulty() => float.Lerp(
        _Config.StartExperienceDifficulty.X, _Config.StartExperienceDifficulty.Y,
        (float)_ZephPlayerInfoModule.BattlesCount / _Config.StartExpirienceBattlesCount);
}

[MessagePackObject]
public sealed class BuyShipCapDataList
{
    [Key(0)] public List<BuyShipCapData> BuyShipDatas = [];
}

[MessagePackObject]
public sealed class BuyShipCapData
{
    [Key(0)] public string? ShipId;
    [Key(1)] public int BattlesLeft;
}

/// <summary>The first battles with a ship bought for gold or real money.</summary>
sealed class BuyShipCap : IDifficultyCap
{
    const string SaveKey = "BuyShipCap";

    [Dependency] readonly DifficultCapsConfig _Config = null!;
    [Dependency] readonly ShopModule _ShopModule = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly IStorage _Storage = null!;

    BuyShipCapDataList _SavedData = new();

    public bool IsActive => Current is { BattlesLeft: > 0 };

    BuyShipCapData? Current => CapOf(_ShipService.CurrentShipTemplateId);

    public void Init()
    {
        _SavedData = _Storage.LoadData(SaveKey, _SavedData);
        _SignalBus.Subscribe<AddedNewShipSignal>(added => OnNewShip(added.ShipId), this);
        _SignalBus.Subscribe<FinishBattleSignal>(battle => OnBattleFinished(battle.ShipId), this);
    }

    public float GetCapedBotDifficulty() =>
        Current?.BattlesLeft >= _Config.BuyShipCapCountBattles ? _Config.BuyShipCapDifficulty.X : _Config.BuyShipCapDifficulty.Y;

    BuyShipCapData? CapOf(string shipId) => _SavedData.BuyShipDatas.Find(ship => ship.ShipId == shipId);

    /// <summary>Whether the item costs gold or real money; with real money it has no currency.</summary>
    static bool IsPremium(ShopItemDef item) => item.PriceItemId is CurrencyConstants.HardCurrencyItemId or "";

    void OnNewShip(string shipId)
    {
        if (!_ShopModule.PreparedShopDefs.Values.Any(pack => IsPremium(pack.ShopDef) && pack.PackDefs.Any(line => line.ItemId == shipId)))
            return;
        _SavedData.BuyShipDatas.Add(new BuyShipCapData { ShipId = shipId, BattlesLeft = _Config.BuyShipCapCountBattles });
        _Storage.SaveData(SaveKey, _SavedData);
    }

    void OnBattleFinished(string shipId)
    {
        if (CapOf(shipId) is not { BattlesLeft: > 0 } ship)
            return;
        ship.BattlesLeft--;
        _Storage.SaveData(SaveKey, _SavedData);
    }
}

/// <summary>The first battles of a player who has been away. This is checked only when the game starts.</summary>
abstract class PauseCap : IDifficultyCap
{
    [Dependency] protected readonly DifficultCapsConfig Config = null!;
    [Dependency] readonly BattleHistoryModule _BattleHistoryModule = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    public bool IsActive => BattlesLeft > 0;

    protected abstract string SaveKey { get; }
    protected abstract Vector2 Difficulty { get; }
    protected abstract float HoursLastBattleLimit { get; }
    protected abstract int CountBattlesWithCap { get; }

    int BattlesLeft
    {
        get => App.Current.Preferences.GetInt(SaveKey);
        set => App.Current.Preferences.SetInt(SaveKey, value);
    }

    public void Init()
    {
        _SignalBus.Subscribe<StateChangedSignal>(OnStateChanged, this);
        var lastBattle = _BattleHistoryModule.LastBattleTime;
        if (lastBattle != DateTime.MinValue && (_SharedTime.Now - lastBattle).TotalHours > HoursLastBattleLimit)
            BattlesLeft = CountBattlesWithCap;
    }

    public float GetCapedBotDifficulty() => BattlesLeft >= CountBattlesWithCap ? Difficulty.X : Difficulty.Y;

    void OnStateChanged(StateChangedSignal change)
    {
        if (change.NewState == GameState.Finished && IsActive)
            BattlesLeft--;
    }
}

sealed class ShortPauseCap : PauseCap
{
    protected override string SaveKey => "ShortPauseKey";
    protected override Vector2 Difficulty => Config.ShortPauseDifficulty;
    protected override float HoursLastBattleLimit => Config.ShortPauseHours;
    protected override int CountBattlesWithCap => Config.ShortPauseCountBattles;
}

sealed class LongPauseCap : PauseCap
{
    protected override string SaveKey => "LongPauseKey";
    protected override Vector2 Difficulty => Config.LongPauseDifficulty;
    protected override float HoursLastBattleLimit => Config.LongPauseTime;
    protected override int CountBattlesWithCap => Config.LongPauseCountBattles;
}
