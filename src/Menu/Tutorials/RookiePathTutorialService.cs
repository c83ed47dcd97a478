namespace Zeph.Tutorials;

/// <summary>Introduces the rookie path.</summary>
[NotBuilt]
public sealed class RookiePathTutorialService
{
    public void StartTutorial() { }
}
