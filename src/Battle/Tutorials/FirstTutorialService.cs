namespace Zeph.Tutorials;

/// <summary>The first battle tutorial.</summary>
[NotBuilt]
public sealed class FirstTutorialService
{
    public void StartTutorial() { }
}
