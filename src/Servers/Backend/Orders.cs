using System.Text.Json;
using System.Text.Json.Serialization;
using TamberLib.Remote.Backend;
using TamberLib.Tables.Defs;

namespace Quill.Backend;

/// <summary>The decisions of the server's operator.</summary>
public sealed record Orders
{
    /// <summary>From then on nobody is served until the setting is removed. Games show a countdown to it.</summary>
    public DateTimeOffset? MaintenanceFrom { get; init; }

    public List<PromoCode> PromoCodes { get; init; } = [];
    public List<Ban> Bans { get; init; } = [];
    public List<Letter> Mail { get; init; } = [];
}

/// <param name="Limit">How many players may redeem it.</param>
public sealed record PromoCode(string Code, string Function, JsonElement Parameter, int Limit = int.MaxValue)
{
    [JsonIgnore] public Gift Gift => new(Code.ToUpperInvariant(), Function, JsonSerializer.Serialize(Parameter));
}

public sealed record Ban(PlayerName Player, string Reason = "");

/// <param name="Id">Each player gets a letter with this id only once.</param>
/// <param name="Type">The name of the class that the game deserializes.</param>
/// <param name="To">The recipient; null for everybody.</param>
public sealed record Letter(string Id, string Type, JsonElement Data, PlayerName? To = null);

/// <summary>A player, given by id or number. The servers' log shows both next to the name, and the game's settings show the id.</summary>
[JsonConverter(typeof(Converter))]
public readonly record struct PlayerName(Guid Id, int ShortId)
{
    public bool Matches(Guid id, int? shortId) => Id == id || ShortId == shortId;

    public override string ToString() => ShortId == 0 ? $"{Id}" : $"{ShortId}";

    sealed class Converter : JsonConverter<PlayerName>
    {
        public override PlayerName Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) => reader.TokenType switch
        {
            JsonTokenType.Number when reader.TryGetInt32(out int number) => new(Guid.Empty, number),
            JsonTokenType.String when reader.TryGetGuid(out var id) => new(id, 0),
            _ => throw new JsonException("expected the id or the number of a player"),
        };

        public override void Write(Utf8JsonWriter writer, PlayerName value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}

/// <summary>The file of the <see cref="Orders"/>. Changes take effect as soon as it is saved.</summary>
public sealed class OrdersFile
{
    public const string FileName = "backend.json";

    const string Sample = """
        // Changes take effect at once. Players are identified by the id or the number next to their name in the servers' log.
        {
          // Games count down to this time. Nobody is served from then on, until you remove this line. Announce it at least two minutes
          // ahead, since games at sea hear of it only once a minute.
          // "maintenanceFrom": "2030-01-31T18:00:00Z",
          "promoCodes": [
            // { "code": "...", "limit": 10, "function": "AddItems",
            //   "parameter": { "items": [{ "itemId": "currency_hard", "count": 50 }] } },
            // { "code": "...", "limit": 1, "function": "AddModerator", "parameter": { "daysCount": 30 } },
          ],
          "bans": [
            // { "player": "5a170e2e-7b3c-4d19-8e64-2f0c9a51d7b8", "reason": "Ramming friends" },
          ],
          "mail": [
            // New players get every letter listed here, so remove old ones. A letter with a "deliveryDate" in its data waits for that
            // date, and one with holiday tokens for the next holiday.
            // { "id": "welcome", "to": 482913706, "type": "LocalizedMessage",
            //   "data": { "message": [{ "locale": 10, "title": "Welcome aboard", "text": "We sail every Friday at eight." }],
            //             "customRewards": [{ "id": "currency_hard", "amount": 20 }] } },
          ],
        }

        """;

    /// <summary>Many editors empty the file, or move it away, before they write it.</summary>
    static readonly TimeSpan _MaxSavingTime = TimeSpan.FromSeconds(2);

    readonly TimeProvider _Time;
    readonly GiftCheck _GiftCheck;
    readonly Lock _Reading = new();
    (DateTime Time, long Length) _Seen;
    Orders _Orders = new();

    /// <summary>The mistake in the current file, if any.</summary>
    string? _Fault;

    /// <summary>The timestamp at which the file was first seen empty or missing; null while it is neither.</summary>
    long? _BlankSince;

    public OrdersFile(DataFolder data, Definitions defs, TimeProvider? time = null)
    {
        _Time = time ?? TimeProvider.System;
        _GiftCheck = new GiftCheck(defs);
        FullPath = data.PathOf(FileName);
        if (!File.Exists(FullPath))
            SafeFile.WriteSecret(FullPath, System.Text.Encoding.UTF8.GetBytes(Sample));

        // Starting without the bans in the file would be worse than not starting.
        Refresh();
        if (_Fault is not null)
            throw new PlainException(_Fault);
    }

    public string FullPath { get; }

    /// <summary>The last readable version.</summary>
    public Orders Current
    {
        get
        {
            lock (_Reading)
            {
                string? known = _Fault;
                Refresh();
                if (_Fault is not null && _Fault != known)
                    Log.Warning($"{_Fault} What it said before still holds.");
                return _Orders;
            }
        }
    }

    static Orders Read(string text)
    {
        if (text.Length == 0)
            throw new JsonException("the file is empty or missing");
        var orders = JsonSerializer.Deserialize<Orders>(text, ContentJson.Options) ?? new Orders();
        // The serializer refuses null everywhere but in lists.
        IEnumerable<object?> entries = [.. orders.PromoCodes, .. orders.Bans, .. orders.Mail];
        return entries.Contains(null) ? throw new JsonException("a list has null for an entry") : orders;
    }

    void Refresh()
    {
        var file = new FileInfo(FullPath);
        var version = (file.LastWriteTimeUtc, file.Exists ? file.Length : 0);
        if (version == _Seen)
            return;

        try
        {
            // An editor may have locked the file. Only the start waits for it, since it would fail; later the next request tries again.
            bool isStart = _Seen == default;
            string text = "";
            if (file.Exists)
                text = isStart ? SafeFile.Retry(() => File.ReadAllText(FullPath)) : File.ReadAllText(FullPath);

            if (text.Length == 0 && !isStart)
            {
                _BlankSince ??= _Time.GetTimestamp();
                if (_Time.GetElapsedTime(_BlankSince.Value) < _MaxSavingTime)
                    return;
            }

            _BlankSince = null;
            _Seen = version;
            _Orders = _GiftCheck.HoldBackFaulty(Read(text));
            _Fault = null;
        }
        catch (Exception exception) when (exception is JsonException or IOException or UnauthorizedAccessException)
        {
            _Fault = $"{FullPath}: {(exception is JsonException json ? ContentJson.Describe(json) : exception.Message).TrimEnd('.')}.";
        }
    }
}
