namespace Zeph.Analytics;

/// <summary>A sink that has more to report once the player is known.</summary>
public interface IAnalyticsIntegration
{
    void UpdateAfterLogin();
}
