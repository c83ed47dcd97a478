/*
 * Answers GetPlayerProfileData at once from what is in memory, while GetPlayerProfile requests
 * profiles and reports through a signal when they are there. The signal carries only ids and
 * whether a profile is available, so its receivers read the data with GetPlayerProfileData.
 * Profiles from the backend pass through ConvertToPlayerProfileData, which drops unreadable or
 * unknown parts, before they enter _LoadedProfiles. While updates are enabled, a timer requests
 * the registered players again as their profiles expire.
 */
using MessagePack;
using Quill.Formatting;
using Quill.Signals;
using TamberLib.Fleet.Ships;
using TamberLib.Progress.Battles;
using TamberLib.Progress.Players;
using TamberLib.Remote.Backend;
using TamberLib.Serialization;
using TamberLib.State.Modules;
using TamberLib.Tables.Defs;
using Zeph.Signals;
using static TamberLib.Progress.Players.DtoStateUtils;

namespace Zeph.Online.Backend;

/// <summary>The profiles of players: the player's own is read from the state each time, those of others are kept for a while.</summary>
public sealed class LoadPlayerProfilesService
{
    const double UpdatePlayerProfileSeconds = 300, SecondsBetweenRefreshes = 5;

    [Dependency] readonly PlayerProfileClient _PlayerProfileClient = null!;
    [Dependency] readonly AccountInfoService _AccountInfoService = null!;
    [Dependency] readonly ISharedLogic _SharedLogic = null!;
    [Dependency] readonly Definitions _Definitions = null!;
    [Dependency] readonly INetworkState _NetworkState = null!;
    [Dependency] readonly SharedTime _SharedTime = null!;
    [Dependency] readonly SignalBus _SignalBus = null!;

    /// <summary>
    /// Expired entries stay here until a newer profile replaces them, so reads go through
    /// GetPlayerProfileData, which checks the age.
    /// </summary>
    readonly Dictionary<Guid, PlayerProfileData> _LoadedProfiles = [];
    /// <summary>
    /// The players whose profiles Refresh renews. The player's own id is kept out, because that
    /// profile is built from the state and cannot expire.
    /// </summary>
    readonly HashSet<Guid> _UpdatedPlayers = [];
    /// <summary>
    /// The pending timer, or null while updates are disabled.
    /// </summary>
    IDisposable? _NextRefresh;

    public PlayerProfileData OwnProfile => ConvertToPlayerProfileData(CreateDTO(_SharedLogic));

    /// <summary>Null for another player whose profile has not arrived or has expired.</summary>
    public PlayerProfileData? GetPlayerProfileData(Guid playerId)
    {
        if (playerId == _AccountInfoService.PlayerIdGuid)
            return OwnProfile;
        var profile = _LoadedProfiles.GetValueOrDefault(playerId);
        return CheckOutdatedProfile(profile) ? null : profile;
    }

    /// <summary>
    /// A profile of exactly 300 seconds is still valid; at 301 it is outdated. A missing profile
    /// counts as outdated, so callers need no separate null check.
    /// </summary>
    public bool CheckOutdatedProfile(PlayerProfileData? profile) =>
        profile is null || (_SharedTime.Now - profile.UpdateTime).TotalSeconds > UpdatePlayerProfileSeconds;

    public void LoadPlayerProfile(Guid playerId) => GetPlayerProfile([playerId]);

    /// <summary>
    /// Fires a <see cref="LoadPlayerProfilesSignal"/> with the result. Without the backend, only the profiles already there are available.
    /// </summary>
    /// <param name="registerUpdated">The profiles that the backend has are kept up to date from then on.</param>
    public void GetPlayerProfile(IReadOnlyList<Guid> playerIds, bool registerUpdated = false)
    {
        if (playerIds.Count == 0)
            return;

        Guid[] others = [.. playerIds.Where(id => id != _AccountInfoService.PlayerIdGuid)];
        // Nothing has to be requested for the player's own profile, and nothing can be requested
        // offline, so the signal is fired before this method returns.
        if (others.Length == 0 || _NetworkState.IsOfflineMode)
        {
            Announce(playerIds);
            return;
        }

        _PlayerProfileClient.Get(others, profiles =>
        {
            foreach (var profile in profiles)
            {
                _LoadedProfiles[profile.PlayerId] = ConvertToPlayerProfileData(profile);
                // Only players contained in the answer are registered, so an id unknown to the
                // backend is not requested again every few seconds.
                if (registerUpdated)
                    RegisterUpdatedPlayer(profile.PlayerId);
            }

            // Announces the requested ids rather than the received ones, so a player missing from
            // the answer is reported too, as unavailable unless an earlier profile is still valid.
            Announce(others);
        });
    }

    /// <summary>Keeps and announces the profile of another player.</summary>
    [UnusedByGame]
    public void Receive(PlayerProfileData profile)
    {
        _LoadedProfiles[profile.PlayerId] = profile;
        Announce([profile.PlayerId]);
    }

    public void RegisterUpdatedPlayer(Guid playerId)
    {
        if (playerId != _AccountInfoService.PlayerIdGuid)
            _UpdatedPlayers.Add(playerId);
    }

    [UnusedByGame]
    public void UnRegisterUpdatedPlayer(Guid playerId) => _UpdatedPlayers.Remove(playerId);

    /// <summary>
    /// A second call while a timer is pending changes nothing; otherwise two chains of refreshes
    /// would run side by side.
    /// </summary>
    public void EnableUpdatePlayerProfiles() => _NextRefresh ??= Clock.Current.After(SecondsBetweenRefreshes, Refresh);

    public void DisableUpdatePlayerProfiles()
    {
        _NextRefresh?.Dispose();
        _NextRefresh = null;
    }

    /// <summary>
    /// Missing statistics, a missing key and unreadable bytes all give null, so one damaged entry
    /// costs only that part of the profile.
    /// </summary>
    static T? Read<T>(ProfileDTO profile, string key) where T : class
    {
        try
        {
            return profile.BinStats?.GetValueOrDefault(key) is { } bytes ? Serializer.Deserialize<T?>(bytes) : null;
        }
        catch (MessagePackSerializationException exception)
        {
            Log.Warning($"The {key} in the profile of {profile.PlayerId} cannot be read: {exception.Message}");
            return null;
        }
    }

    /// <summary>
    /// Leaves out what cannot be shown: the screens trust the data they are given, and another player's game has written it.
    /// </summary>
    PlayerProfileData ConvertToPlayerProfileData(ProfileDTO profile) => new(
        _SharedTime.Now,
        profile.PlayerId,
        Nickname: profile.Nick.RemoveSurrogates() ?? "",
        profile.Level,
        Experience: int.CreateSaturating(profile.IntStats?.GetValueOrDefault(ExperienceKey) ?? 0),
        ShipsStatistics: [.. Read<List<ShipStatistics?>>(profile, ShipsStatisticsKey)?.OfType<ShipStatistics>() ?? []],
        ShipConfiguration: WithoutUnknownItems(Read<ShipConfiguration>(profile, BestShipConfigurationKey)),
        ModeratorExpireTicks: profile.IntStats?.GetValueOrDefault(ModeratorExpireTicksKey) ?? 0);

    /// <summary>
    /// An unknown ship discards the whole configuration, but an unknown item only itself: a known
    /// ship with one known and one unknown item keeps the known one. A null configuration has a
    /// null ShipId, which IsKnown rejects, so the first branch always has a ship.
    /// </summary>
    ShipConfiguration? WithoutUnknownItems(ShipConfiguration? ship) => IsKnown(ship?.ShipId)
        ? new ShipConfiguration { ShipId = ship!.ShipId, ItemsModelIds = [.. ship.ItemsModelIds?.Where(IsKnown) ?? []] }
        : null;

    bool IsKnown(string? templateId) => templateId is not null && _Definitions.InventoryItemDefDict.ContainsKey(templateId);

    void Announce(IEnumerable<Guid> playerIds) =>
        _SignalBus.FireSignal(new LoadPlayerProfilesSignal([.. playerIds.Select(id => (id, GetPlayerProfileData(id) is not null))]));

    void Refresh()
    {
        // The next timer is set before the work, so that disabling the updates during that work
        // cancels it, and being offline now does not end the chain.
        _NextRefresh = Clock.Current.After(SecondsBetweenRefreshes, Refresh);
        // Checked every 5 seconds, a profile is requested again only after its 300 seconds have
        // passed. If none is due, the list is empty and GetPlayerProfile returns without a
        // request.
        if (!_NetworkState.IsOfflineMode)
            GetPlayerProfile([.. _UpdatedPlayers.Where(id => GetPlayerProfileData(id) is null)]);
    }
}
