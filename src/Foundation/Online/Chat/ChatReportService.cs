namespace Zeph.Online.Chat;

/// <summary>Sends reports about players.</summary>
[NotBuilt]
public sealed class ChatReportService
{
    public void JoinReportChannel() { }
}
