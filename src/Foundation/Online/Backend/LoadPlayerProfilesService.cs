using Quill.Signals;
using TamberLib.Backend;
using TamberLib.Battles;
using TamberLib.Chat;
using TamberLib.Equipment;
using TamberLib.Ships;
using VantorDI;
using Zeph.Profile.Inventory;
using Zeph.Signals;

namespace Zeph.Online.Backend;

/// <summary>The profiles of players: the own one fresh from the state, those of others for a while after they have arrived.</summary>
public sealed class LoadPlayerProfilesService
{
    const double UpdatePlayerProfileSeconds = 300;

    [Dependency] readonly AccountInfoService _Account = null!;
    [Dependency] readonly ShipModule _ShipModule = null!;
    [Dependency] readonly ItemRankModule _ItemRankModule = null!;
    [Dependency] readonly PlayerStatisticsModule _StatisticsModule = null!;
    [Dependency] readonly CommunicationModule _CommunicationModule = null!;
    [Dependency] readonly InventoryService _Inventory = null!;
    [Dependency] readonly ShipSlotsEquipmentService _Slots = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly Dictionary<Guid, PlayerProfileData> _LoadedProfiles = [];

    public PlayerProfileData OwnProfile => new(
        _SharedTime.Now, _Account.PlayerIdGuid, _Account.Nickname, _Account.Level, _Account.Experience, _StatisticsModule.GetStatistics(),
        FindBestShipConfiguration(), _CommunicationModule.ModeratorExpireTicks);

    /// <summary>Null for another player whose profile has not arrived, or is outdated.</summary>
    public PlayerProfileData? GetPlayerProfileData(Guid playerId)
    {
        if (playerId == _Account.PlayerIdGuid)
            return OwnProfile;
        var profile = _LoadedProfiles.GetValueOrDefault(playerId);
        return CheckOutdatedProfile(profile) ? null : profile;
    }

    public bool CheckOutdatedProfile(PlayerProfileData? profile) =>
        profile is null || (_SharedTime.Now - profile.UpdateTime).TotalSeconds > UpdatePlayerProfileSeconds;

    /// <summary>Answers with a <see cref="LoadPlayerProfilesSignal"/>. Offline it can only tell what is at hand.</summary>
    public void LoadPlayerProfile(Guid playerId) =>
        _SignalBus.FireSignal(new LoadPlayerProfilesSignal([(playerId, GetPlayerProfileData(playerId) is not null)]));

    /// <summary>Keeps and announces the profile of another player.</summary>
    public void Receive(PlayerProfileData profile)
    {
        _LoadedProfiles[profile.PlayerId] = profile;
        _SignalBus.FireSignal(new LoadPlayerProfilesSignal([(profile.PlayerId, true)]));
    }

    /// <summary>The templates of all that is mounted on the player's own ship of a template.</summary>
    public List<string> GetItemsModelIds(string shipTemplateId) =>
    [
        .. _Slots.GetPawnStateByModelId(shipTemplateId, tryGetState: true)
            .Where(slot => !string.IsNullOrEmpty(slot.ItemId))
            .Select(slot => _Inventory.GetTemplateId(slot.ItemId!)),
    ];

    public void EnableUpdatePlayerProfiles() { }

    public void DisableUpdatePlayerProfiles() { }

    ShipConfiguration? FindBestShipConfiguration()
    {
        if (_ShipModule.ShipItems.MaxBy(_ItemRankModule.GetItemRank) is not { } best)
            return null;
        string templateId = _Inventory.GetTemplateId(best);
        return new ShipConfiguration { ShipId = templateId, ItemsModelIds = GetItemsModelIds(templateId) };
    }
}
