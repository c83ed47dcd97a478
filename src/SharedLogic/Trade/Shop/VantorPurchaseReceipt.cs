/*
 * Carries a receipt's fields, read from JSON by FromString and serialized by MessagePack under
 * numbered keys. The JSON text null yields null, not an exception.
 */
using System.Text.Json;

namespace TamberLib.Trade.Shop;

/// <summary>A store's proof of a purchase.</summary>
[MessagePackObject]
public sealed class VantorPurchaseReceipt
{
    public const string IOS = "AppleAppStore";
    public const string ANDROID = "GooglePlay";
    public const string FAKE = "fake";

    /// <summary>
    /// System.Text.Json ignores public fields unless IncludeFields is set, which would leave every
    /// value null.
    /// </summary>
    static readonly JsonSerializerOptions _Options = new() { IncludeFields = true, PropertyNameCaseInsensitive = true };

    [Key(0)] public string? Store;
    [Key(1)] public string? TransactionID;
    [Key(2)] public string? Payload;
    [Key(3)] public string? DeveloperPayload;

    /// <exception cref="JsonException">The text is not a receipt.</exception>
    public static VantorPurchaseReceipt? FromString(string text) => JsonSerializer.Deserialize<VantorPurchaseReceipt>(text, _Options);
}
