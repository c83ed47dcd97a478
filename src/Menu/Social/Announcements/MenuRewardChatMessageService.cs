using System.Text.Json;
using Quill.Services;
using Quill.Signals;
using Quill.Toolbox;
using TamberLib.Fleet.Inventory;
using TamberLib.Remote.Backend;
using TamberLib.Remote.Chat;
using TamberLib.Trade.Roulettes;
using Zeph.Events.Holidays;
using Zeph.Events.Roulettes;
using Zeph.Online.Chat;
using Zeph.Pass;
using Zeph.Profile.Challenges;
using Zeph.Profile.Inventory;
using Zeph.Shell.Port;

namespace Zeph.Social.Announcements;

/// <summary>Announces the player's notable rewards to other players, and shows theirs.</summary>
public sealed class MenuRewardChatMessageService : ILoadableService, IUnloadableService
{
    const string PlayerRewardChannel = ChannelNames.PlayerRewardChannel;

    [Dependency] readonly ChatService _ChatService = null!;
    [Dependency] readonly ChatConfig _Config = null!;
    [Dependency] readonly RookiePathService _RookiePathService = null!;
    [Dependency] readonly HolidayEventService _HolidayEventService = null!;
    [Dependency] readonly BattlePassService _Pass = null!;
    [Dependency] readonly DropRouletteService _Roulettes = null!;
    [Dependency] readonly InventoryService _InventoryService = null!;
    [Dependency] readonly InventoryModule _InventoryModule = null!;
    [Dependency] readonly ShipService _ShipService = null!;
    [Dependency] readonly MainPanel _MainPanel = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly VantorEventProvider _VantorEventProvider = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>Ships that were paid out because the player already had them.</summary>
    readonly HashSet<string> _PaidOut = [];

    /// <summary>Made for the first announcement.</summary>
    RewardChatMessageScheduler? _Scheduler;

    public void Load()
    {
        _SignalBus.Subscribe<NewChannelMessageSignal>(signal => ReceiveRewardMessages(signal.Channel), this);
        _SignalBus.Subscribe<ChatChannelHistoryUpdated>(signal => ReceiveRewardMessages(signal.Channel), this);
        _SignalBus.Subscribe<ClaimEventRewardSignal>(OnEventRewards, this);
        _SignalBus.Subscribe<RouletteFeaturedWinSignal>(OnRouletteWin, this);
        _SignalBus.Subscribe<BattlePassRewardClaimedSignal>(OnPassReward, this);
        _InventoryModule.OnItemsAdded += RememberPaidOut;
        _VantorEventProvider.OnUpdate += OnUpdate;
        _ChatService.JoinChannel(PlayerRewardChannel);
    }

    public void Unload()
    {
        _VantorEventProvider.OnUpdate -= OnUpdate;
        _InventoryModule.OnItemsAdded -= RememberPaidOut;
        _ChatService.LeaveChannel(PlayerRewardChannel);
    }

    /// <summary>Nothing is sent without a connection or during a ban.</summary>
    public void SendRewardMessage(RewardMessageSourceType source, string itemId, int count)
    {
        var message = new RewardChatMessage(source, SeasonOf(source), itemId, count, Build.Version, _SharedTime.Now.Second);
        _ChatService.SendChatMessage(PlayerRewardChannel, JsonSerializer.Serialize(message));
    }

    static Feature? FeatureOf(RewardMessageSourceType source) => source switch
    {
        RewardMessageSourceType.Event => Feature.EventPreview,
        RewardMessageSourceType.RoulettePremium or RewardMessageSourceType.RouletteNormal => Feature.RoulettePreview,
        RewardMessageSourceType.BattlePass => Feature.BattlePassView,
        _ => null,
    };

    string? SeasonOf(RewardMessageSourceType source) => source switch
    {
        RewardMessageSourceType.RoulettePremium => _Roulettes.PremiumRoulette?.DropRouletteId,
        RewardMessageSourceType.RouletteNormal => _Roulettes.NormalRoulette?.DropRouletteId,
        RewardMessageSourceType.BattlePass => _Pass.CurrentSeasonId,
        _ => "",
    };

    void OnUpdate()
    {
        if (_MainPanel.IsShown)
            _Scheduler?.Advance(Clock.Current.RealDeltaTime);
        else
            _Scheduler?.Pause();
    }

    void OnRouletteWin(RouletteFeaturedWinSignal win) => SendRewardMessage(
        win.Type == RouletteType.Premium ? RewardMessageSourceType.RoulettePremium : RewardMessageSourceType.RouletteNormal,
        win.ItemId, win.Count);

    void OnEventRewards(ClaimEventRewardSignal claim)
    {
        string? mainReward = _HolidayEventService.GetMainRewardDef()?.ItemId;
        foreach (var (_, count) in claim.Rewards.Where(reward => _InventoryService.GetTemplateId(reward.ItemId) == mainReward).Take(1))
            SendRewardMessage(RewardMessageSourceType.Event, mainReward!, count);
    }

    void RememberPaidOut(List<AddItemResponse> added) => _PaidOut.UnionWith(added.Select(item => item.InsteadOf).OfType<string>());

    void OnPassReward(BattlePassRewardClaimedSignal claim)
    {
        var lastLevel = _Pass.AllCurrentSeasonRewardsByLevel.MaxBy(level => level.Key);
        if (lastLevel?.FirstOrDefault(reward => _ShipService.CheckCompatability(reward.ItemId)) is { } ship && ship.Id == claim.RewardId
            && !_PaidOut.Contains(ship.ItemId))
            SendRewardMessage(RewardMessageSourceType.BattlePass, ship.ItemId, ship.Count);
    }

    void ReceiveRewardMessages(string channel)
    {
        if (channel != PlayerRewardChannel)
            return;
        foreach (var message in _ChatService.TakeUnread(channel))
        {
            if (_ChatService.IsOwn(message) || message.Parse<RewardChatMessage>() is not { } reward || !CanBeShown(reward))
                continue;
            _Scheduler ??= NewScheduler();
            _Scheduler.AddMessage(reward with { PlayerNickname = message.FromPlayerNickname });
        }
    }

    /// <summary>An announcement contains whatever another player's game has written, so it is checked.</summary>
    bool CanBeShown(RewardChatMessage reward) =>
        reward is { Amount: > 0, ItemId: not null } && _InventoryService.InventoryDefsDict.ContainsKey(reward.ItemId)
        && reward.Version == Build.Version
        && FeatureOf(reward.SourceType) is { } feature && _RookiePathService.IsFeatureAvailable(feature)
        && (reward.SourceType == RewardMessageSourceType.Event
            ? _HolidayEventService.HasEvent
            : reward.SourceSeasonId == SeasonOf(reward.SourceType));

    RewardChatMessageScheduler NewScheduler() =>
        new(new RewardChatMessageWidget(_MainPanel[PortPlace.Announcement]), _Config.RewardChatMessageShowDuration);
}
