namespace Zeph.Presentation.Registration;

/// <summary>
/// Sits in a model and passes something of it to a view part above, when the model appears. The part may or may not have its entity by
/// then. Without such a part nothing happens.
/// </summary>
public abstract class ModelRegistration : Component
{
    /// <summary>The object that carries the view parts.</summary>
    protected SceneObject? Root => FindAbove<VFXRoot>()?.Root;

    protected T? FindAbove<T>() where T : class => Object.Find<T>(Scope.Ancestors, inactiveToo: true);

    protected List<T> FindAllBelow<T>() where T : class => Object.FindAll<T>(Scope.Descendants, inactiveToo: true);
}
