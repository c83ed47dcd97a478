namespace TamberLib.Remote.Backend;

/// <summary>The backend's response to a promo code. The numbers are sent, so they must not change.</summary>
public enum PromoCodeResponseCode
{
    LIMIT_MAX = 1,
    ALREADY = 2,
    ACTIVATED = 3,
    NO_PROMO = 4,
}

/// <summary>Asks to redeem a code.</summary>
[MessagePackObject]
public sealed class UsePromo
{
    [Key(1)] public string? Promo;
}

/// <summary>The outcome and, for an activated code, the command that the client must carry out.</summary>
[MessagePackObject]
public sealed class UsePromoResponse
{
    [Key(1)] public PromoCodeResponseCode PromoResponseCode;
    [Key(2)] public string? Function;
    [Key(3)] public string? Parameter;
    [Key(4)] public string? PromoCode;
}
