namespace TamberLib.Trade.Offers;

/// <summary>A pack that is shown for a limited time. Buying any of the shop items that it contains counts as buying the offer.</summary>
public sealed class OfferDef
{
    public string Id = "";

    /// <summary>Empty for none.</summary>
    public string GroupId = "";

    /// <summary>Offers with a higher priority are preferred; it also decides which slots accept the offer.</summary>
    public int Priority;

    /// <summary>Empty for an offer that everybody can get.</summary>
    public string ConditionId = "";

    /// <summary>How many seconds it can be bought.</summary>
    public int Lifetime;

    /// <summary>How many seconds it blocks its slot afterwards.</summary>
    public int Cooldown;

    /// <summary>The port shows it, and now and then opens its window.</summary>
    public bool Featured;

    /// <summary>The discount that its card claims, in percent.</summary>
    public float LastPriceMultiplier;

    public string TitleLocalizationKey = "";
    public string DescriptionLocalizationKey = "";

    public TimeSpan LifetimeParsed => TimeSpan.FromSeconds(Lifetime);
    public TimeSpan CooldownParsed => TimeSpan.FromSeconds(Cooldown);
}

/// <summary>The kind of card that shows an offer.</summary>
public enum OfferType { Big, Small, BattlePass }

/// <summary>The part of an offer that only the screens need.</summary>
public sealed class ZephOfferDef
{
    public string Id = "";
    public OfferType OfferType;
}

/// <summary>A shop item that an offer sells.</summary>
public sealed class OfferContentDef
{
    public string OfferId = "";
    public string ShopId = "";
}

/// <summary>Offers that are alternatives to each other.</summary>
public sealed class OfferGroupDef
{
    public string Id = "";

    /// <summary>After a purchase, nothing from the group is offered for this many seconds.</summary>
    public int Cooldown;

    /// <summary>At most one of the group is shown at a time.</summary>
    public bool SingleOffer;
}

/// <summary>A place for one offer whose priority is in the range, inclusive.</summary>
public sealed class OfferSlotDef
{
    public string Id = "";
    public int MinPriority;
    public int MaxPriority;
}

/// <summary>Short-lived events that the game reports and conditions can check.</summary>
public static class Triggers
{
    public const string EnterPortTrigger = "EnterPortTrigger";
}
