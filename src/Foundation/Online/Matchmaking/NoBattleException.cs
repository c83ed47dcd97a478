namespace Zeph.Online.Matchmaking;

/// <summary>Whoever leads into battles has said no, or is gone. The message is for the log.</summary>
public abstract class NoBattleException(string message, bool wasRefused) : Exception(message)
{
    public bool WasRefused => wasRefused;
}
