namespace Zeph.Analytics;

/// <summary>Reports how far a battle got whose loading or connection failed.</summary>
[NotBuilt]
public sealed class ConnectionObserverService
{
    public void StartObservingConnection() { }

    public void FinishObservingConnection() { }

    public void SendConnectionProblemInBattle() { }

    public void SendErrorLoadGameAnalyticsEvent() { }
}
