using System.Text.Json;
using Quill.Services;
using Quill.Signals;
using TamberLib.Extensions;
using VantorDI;
using Zeph.Online.Matchmaking;
using Zeph.Signals;

namespace Zeph.Net;

/// <summary>Keeps the match on the device while a battle runs, so that a game that was cut off or closed can find its way back.</summary>
public sealed class RoomDataService : ILoadableService, IUnloadableService
{
    const string RoomNameKey = "CurrentRoomName", CreateRoomTotalMinutesKey = "CreateRoomTotalMinutes", MatchKey = "CurrentMatch";
    const int RoomLifeTimeMinutes = 20, SecondsInMinute = 60;

    [Dependency] readonly SignalBus _SignalBus = null!;
    [Dependency] readonly MatchmakerMatchInfo _MatchInfo = null!;

    readonly Preferences _Preferences = App.Current.Preferences;

    /// <summary>Null when none is kept, or its battle must be over by now.</summary>
    public string? RoomName => Match is null ? null : _Preferences.GetString(RoomNameKey);

    /// <summary>The match of that room. What another version of the game has kept may not be readable.</summary>
    public MatchmakerMatchInfo? Match
    {
        get
        {
            if (Age > RoomLifeTimeMinutes || _Preferences.GetString(MatchKey) is not { } kept)
                return null;
            try
            {
                return JsonSerializer.Deserialize<MatchmakerMatchInfo>(kept);
            }
            catch (JsonException)
            {
                return null;
            }
        }
    }

    int Age => TotalMinutes - _Preferences.GetInt(CreateRoomTotalMinutesKey);

    static int TotalMinutes => (int)(Clock.Current.UtcNow.TotalSeconds() / SecondsInMinute);

    public void Load()
    {
        _SignalBus.Subscribe<SetRoomDataSignal>(room => SetRoomData(room.RoomName), this);
        _SignalBus.Subscribe<ClearRoomDataSignal>(_ => ClearRoomData(), this);

        // Whoever came back to a battle that has paid would be paid again.
        _SignalBus.Subscribe<FinishBattleSignal>(_ => ClearRoomData(), this);
    }

    public void Unload()
    {
        _SignalBus.UnSubscribeFromAll(this);
        ClearRoomData();
    }

    void SetRoomData(string? roomName)
    {
        if (string.IsNullOrEmpty(roomName))
            return;
        _Preferences.SetString(RoomNameKey, roomName);
        _Preferences.SetInt(CreateRoomTotalMinutesKey, TotalMinutes);
        _Preferences.SetString(MatchKey, JsonSerializer.Serialize(_MatchInfo));
        _Preferences.Flush();
    }

    void ClearRoomData()
    {
        _Preferences.Delete(RoomNameKey);
        _Preferences.Delete(MatchKey);
        _Preferences.Flush();
    }
}
