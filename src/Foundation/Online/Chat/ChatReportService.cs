namespace Zeph.Online.Chat;

/// <summary>Sends reports about players.</summary>
[NotBuilt]
public sealed class ChatReportService
{
    public void JoinReportChannel() { }

    public bool PlayerIsReported(Guid player, string channel) => false;

    public void SendReport(Guid player, string channel) { }
}
