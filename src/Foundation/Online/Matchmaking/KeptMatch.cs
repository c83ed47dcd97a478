using System.Text.Json;
using Quill.Net;
using TamberLib.Extensions;

namespace Zeph.Online.Matchmaking;

/// <summary>
/// The data that the device keeps about a match during its battle, so that a disconnected player can return or find out how the battle
/// ended. There is one for each server, and one for battles inside the game.
/// </summary>
/// <param name="server">Null for battles inside the game, which end with it.</param>
public sealed class KeptMatch(ServerAddress? server)
{
    const int RoomLifeTimeMinutes = 20, SecondsInMinute = 60;

    static readonly JsonSerializerOptions _Json = new() { RespectNullableAnnotations = true };

    readonly Preferences _Preferences = App.Current.Preferences;

    /// <summary>Null when there is no battle to return to: nothing is stored, or the battle must be over by now.</summary>
    public string? RoomName => Match is null ? null : _Preferences.GetString(RoomNameKey);

    /// <summary>The match in that room. Data stored by another version of the game may be unreadable.</summary>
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

    /// <summary>Whether the player was disconnected from a battle, even if that is over by now.</summary>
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

    /// <summary>
    /// The separator is there even without a server: earlier versions stored lessons, test drives and the battles of all servers under the
    /// plain names, and left the values there when closed.
    /// </summary>
    string KeyOf(string name) => $"{name}@{server}";
}
