using Zeph.Profile.Tutorials;

namespace Zeph.Tutorials;

/// <summary>Puts the steps of a lesson into the port's scene, where its service finds them.</summary>
public sealed class SpawnTutorialView
{
    [Dependency] readonly Container _Container = null!;

    public void OnLoad(string path) => _Container.RegisterInstance(Templates.Get(path).Instantiate<TutorialView>());
}
