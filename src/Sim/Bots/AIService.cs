namespace Zeph.Bots;

/// <summary>Ticks the controllers of the bots.</summary>
[NotBuilt]
public class AIService
{
    public void EnableAI() { }
}
