namespace TamberLib.Trade.Offers;

/// <summary>A pack that is shown for a limited time. Buying any shop item of its contents counts as buying the offer.</summary>
public sealed class OfferDef
{
    public string Id = "";

    /// <summary>Empty for none.</summary>
    public string GroupId = "";

    /// <summary>The higher is preferred; it also decides which slots take the offer.</summary>
    public int Priority;

    /// <summary>Empty for an offer that is open to all.</summary>
    public string ConditionId = "";

    /// <summary>Seconds for which it can be bought.</summary>
    public int Lifetime;

    /// <summary>Seconds for which it blocks its slot afterwards.</summary>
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

/// <summary>What only the screens need to know of an offer.</summary>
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

/// <summary>Offers that stand in for each other.</summary>
public sealed class OfferGroupDef
{
    public string Id = "";

    /// <summary>Seconds after a purchase from the group in which none of it is offered.</summary>
    public int Cooldown;

    /// <summary>At most one of the group is shown at a time.</summary>
    public bool SingleOffer;
}

/// <summary>A place for one offer whose priority lies in the range, ends included.</summary>
public sealed class OfferSlotDef
{
    public string Id = "";
    public int MinPriority;
    public int MaxPriority;
}

/// <summary>The short-lived facts that the game reports and that conditions can ask for.</summary>
public static class Triggers
{
    public const string EnterPortTrigger = "EnterPortTrigger";
}
