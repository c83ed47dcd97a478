namespace Zeph.Analytics;

/// <summary>A sink that has more to tell once the player is known.</summary>
public interface IAnalyticsIntegration
{
    void UpdateAfterLogin();
}
