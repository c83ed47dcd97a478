namespace Zeph.Online.Matchmaking;

/// <summary>The service that leads into battles has refused or is gone. The message is for the log.</summary>
public abstract class NoBattleException(string message, bool wasRefused) : Exception(message)
{
    public bool WasRefused => wasRefused;
}
