namespace Zeph.Startup;

/// <summary>
/// Registers the first component of a type in the active scene, if it is not registered as a scene setting automatically.
/// </summary>
[UnusedByGame]
public sealed class LoadSceneSettings<T> : AutoCompletedTask where T : class
{
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun()
    {
        var scene = App.Current.Stage.Active;
        var setting = scene.Roots.Select(root => root.Find<T>(Scope.Descendants)).FirstOrDefault(found => found is not null);
        _Container.RegisterInstance(setting ?? throw new PlainException($"The scene '{scene}' has no {typeof(T).Name}."));
    }
}
