using System.Text.Json;
using System.Text.Json.Serialization;
using TamberLib.Trade.Promo;

namespace TamberLib.Remote.Backend;

/// <summary>A letter to a player, in several languages, with its attachments. Two letters with the same id are equal.</summary>
public sealed class LocalizedMessage
{
    public long Id;
    public DateTime DeliveryDate;

    /// <summary>The letter greets a new player.</summary>
    public bool WelcomeMessage;

    public LocalizedMessageText[]? Message;
    public string[]? ChestRewards;
    public LocalizedMessageCustomReward[]? CustomRewards;

    /// <summary>The attached items as a promo that the backend grants with the letter; null if there are none.</summary>
    [JsonIgnore]
    public Gift? Gift => CustomRewards is { Length: > 0 } rewards
        ? new($"LETTER {Id}", AddItemsPromoCommand.Function, JsonSerializer.Serialize(ItemsOf(rewards), JsonSerializerOptions.Web))
        : null;

    public override bool Equals(object? obj) => obj is LocalizedMessage other && other.Id == Id;

    public override int GetHashCode() => Id.GetHashCode();

    static PromoCodeItemsData ItemsOf(LocalizedMessageCustomReward[] rewards) =>
        new([.. rewards.Select(reward => new PromoCodeItemData(reward.Id, reward.Amount))]);
}

/// <summary>Something that a player's game may carry out once, under the code with which the backend has granted it.</summary>
public sealed record Gift(string Code, string Function, string Parameter);

public sealed record LocalizedMessageText(VantorSystemLanguage Locale, string? Title = null, string? Text = null);

public sealed record LocalizedMessageCustomReward(string? Id, int Amount);

/// <summary>The languages as the backend numbers them, so the order must not change.</summary>
public enum VantorSystemLanguage
{
    Afrikaans, Arabic, Basque, Belarusian, Bulgarian, Catalan, Chinese, Czech, Danish, Dutch, English, Estonian, Faroese, Finnish, French,
    German, Greek, Hebrew, Hungarian, Icelandic, Indonesian, Italian, Japanese, Korean, Latvian, Lithuanian, Norwegian, Polish, Portuguese,
    Romanian, Russian, SerboCroatian, Slovak, Slovenian, Spanish, Swedish, Thai, Turkish, Ukrainian, Vietnamese, ChineseSimplified,
    ChineseTraditional, Unknown,
}

/// <summary>Packs and unpacks a letter for the inbox.</summary>
public static class LocalizedMessageHelper
{
    static readonly JsonSerializerOptions _Json = new() { IncludeFields = true, PropertyNameCaseInsensitive = true };

    public static ServerMessage ToServerMessage(this LocalizedMessage message) =>
        new() { MessageType = nameof(LocalizedMessage), Data = JsonSerializer.SerializeToUtf8Bytes(message, _Json) };

    [UnusedByGame]
    public static LocalizedMessage? FromServerMessage(ServerMessage message) =>
        JsonSerializer.Deserialize<LocalizedMessage>(message.Data, _Json);
}
