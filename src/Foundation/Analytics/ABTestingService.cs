namespace Quill.Analytics;

/// <summary>What only some players are given, to see how it does.</summary>
public enum TestedFeature { None, x2CurrencyAmountForFirstPurchase, SimpleAdRewards }

/// <summary>Knows the player's A/B groups.</summary>
[NotBuilt]
public sealed class ABTestingService
{
    public bool IsFeatureAvailable(TestedFeature feature) => false;
}
