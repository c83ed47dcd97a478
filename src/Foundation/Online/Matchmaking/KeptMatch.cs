using System.Text.Json;
using Quill.Net;
using TamberLib.Extensions;

namespace Zeph.Online.Matchmaking;

/// <summary>
/// What the device remembers of a match while its battle runs, so that a player who was cut off can go back or learn what became of the
/// battle. There is one for each server, and one for battles inside the game.
/// </summary>
/// <param name="server">Null for battles inside the game, which end with it.</param>
public sealed class KeptMatch(ServerAddress? server)
{
    const int RoomLifeTimeMinutes = 20, SecondsInMinute = 60;

    static readonly JsonSerializerOptions _Json = new() { RespectNullableAnnotations = true };

    readonly Preferences _Preferences = App.Current.Preferences;

    /// <summary>Null when there is none to go back to: nothing is kept, or its battle must be over by now.</summary>
    public string? RoomName => Match is null ? null : _Preferences.GetString(RoomNameKey);

    /// <summary>The match of that room. What another version of the game has kept may not be readable.</summary>
    public MatchmakerMatchInfo? Match
    {
        get
        {
            if (MustBeOver || _Preferences.GetString(MatchKey) is not { } kept)
                return null;
            try
            {
                return JsonSerializer.Deserialize<MatchmakerMatchInfo>(kept, _Json);
            }
            catch (JsonException)
            {
                return null;
            }
        }
    }

    /// <summary>The player was cut off from a battle, whether or not that still goes on.</summary>
    public bool WasCutOff => _Preferences.GetString(RoomNameKey) is not null;

    public bool MustBeOver =>
        server is null || TotalMinutes - _Preferences.GetInt(CreateRoomTotalMinutesKey) > RoomLifeTimeMinutes;

    static int TotalMinutes => (int)(Clock.Current.UtcNow.TotalSeconds() / SecondsInMinute);

    string RoomNameKey => KeyOf("CurrentRoomName");
    string CreateRoomTotalMinutesKey => KeyOf("CreateRoomTotalMinutes");
    string MatchKey => KeyOf("CurrentMatch");

    public void Keep(string roomName, MatchmakerMatchInfo match)
    {
        _Preferences.SetString(RoomNameKey, roomName);
        _Preferences.SetInt(CreateRoomTotalMinutesKey, TotalMinutes);
        _Preferences.SetString(MatchKey, JsonSerializer.Serialize(match));
        _Preferences.Flush();
    }

    public void Forget()
    {
        _Preferences.Delete(RoomNameKey);
        _Preferences.Delete(MatchKey);
        _Preferences.Flush();
    }

    // Earlier versions kept lessons, test drives and the battles of all servers under the bare names, and left them there when closed.
    string KeyOf(string name) => $"{name}@{server}";
}
