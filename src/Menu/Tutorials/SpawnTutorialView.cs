namespace Zeph.Tutorials;

/// <summary>Puts the view of a menu tutorial on the screen.</summary>
[NotBuilt]
public sealed class SpawnTutorialView
{
    public void OnLoad(string path) { }
}
