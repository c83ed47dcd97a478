namespace Zeph.Shop;

/// <summary>What decides that a product is paid on the web: its currency and the player's country, or one of them.</summary>
public enum CheckUKassaType { Default, GeoOnly, StoreOnly }

/// <summary>Where the web payment service is.</summary>
public sealed class UKassaSettings
{
    /// <summary>With scheme and port. While it is empty everything is bought in the store.</summary>
    public string RoutingServerURL = "";

    /// <summary>Where the payment page sends the player afterwards.</summary>
    public string CallbackURL = "zeph://";

    public int CheckPeriodMs = 5000;
    public CheckUKassaType CheckUKassaType;
}
