using Quill.Services;
using Quill.Signals;
using TamberLib.Extensions;
using VantorDI;
using Zeph.Signals;

namespace Zeph.Net;

/// <summary>Keeps the room's name on the device while a battle runs, so that a game that was cut off can find its way back.</summary>
public sealed class RoomDataService : ILoadableService, IUnloadableService
{
    const string RoomNameKey = "CurrentRoomName", CreateRoomTotalMinutesKey = "CreateRoomTotalMinutes";
    const int RoomLifeTimeMinutes = 20, SecondsInMinute = 60;

    [Dependency] readonly SignalBus _SignalBus = null!;

    readonly Preferences _Preferences = App.Current.Preferences;

    /// <summary>Null when none is kept, or its battle must be over by now.</summary>
    public string? RoomName =>
        TotalMinutes - _Preferences.GetInt(CreateRoomTotalMinutesKey) <= RoomLifeTimeMinutes ? _Preferences.GetString(RoomNameKey) : null;

    static int TotalMinutes => (int)(Clock.Current.UtcNow.TotalSeconds() / SecondsInMinute);

    public void Load()
    {
        _SignalBus.Subscribe<SetRoomDataSignal>(room => SetRoomData(room.RoomName), this);
        _SignalBus.Subscribe<ClearRoomDataSignal>(_ => ClearRoomData(), this);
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
    }

    void ClearRoomData() => _Preferences.Delete(RoomNameKey);
}
