namespace Zeph.Shop;

/// <summary>Where the price optimizer is.</summary>
public sealed class PriceOptimizerSettings
{
    /// <summary>While the address is empty, nothing is sent.</summary>
    public string ServerURL = "";

    /// <summary>The time between two touches, unless the server names one.</summary>
    public int FallbackSessionTouchPeriodMs = 60_000;
}
