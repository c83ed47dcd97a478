using System.Text.Json;
using TamberLib.Extensions;

namespace Zeph.Online.Matchmaking;

/// <summary>What the device remembers of a match while its battle runs, so that a game that was closed can find its way back.</summary>
public sealed class KeptMatch
{
    const string RoomNameKey = "CurrentRoomName", CreateRoomTotalMinutesKey = "CreateRoomTotalMinutes", MatchKey = "CurrentMatch";
    const int RoomLifeTimeMinutes = 20, SecondsInMinute = 60;

    static readonly JsonSerializerOptions _Json = new() { RespectNullableAnnotations = true };

    readonly Preferences _Preferences = App.Current.Preferences;

    /// <summary>Null when none is kept, or its battle must be over by now.</summary>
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

    public bool MustBeOver => TotalMinutes - _Preferences.GetInt(CreateRoomTotalMinutesKey) > RoomLifeTimeMinutes;

    static int TotalMinutes => (int)(Clock.Current.UtcNow.TotalSeconds() / SecondsInMinute);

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
}
