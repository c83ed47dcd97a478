namespace Vantor;

/// <summary>Where a search looks. Both wider scopes begin with the object itself.</summary>
public enum Scope { Self, Descendants, Ancestors }

// Searches go depth first, parent before child. "Inactive" is judged from the searched object downwards, so that searches give the same
// result in a template's detached tree.
public sealed partial class SceneObject
{
    /// <summary>The first own component of a class or interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _Components)
        {
            if (component is T found)
                return found;
        }

        return null;
    }

    /// <summary>Like <see cref="Get{T}"/>, for a component that must exist.</summary>
    public T Require<T>() where T : class => Get<T>() ?? throw new PlainException($"'{Path}' has no {typeof(T).Name}.");

    public T? Find<T>(Scope scope, bool inactiveToo = false) where T : class
    {
        var found = Get<T>();
        if (scope == Scope.Ancestors)
        {
            for (var above = Parent; found is null && above is not null; above = above.Parent)
                found = inactiveToo || above.Active ? above.Get<T>() : null;
        }

        if (scope == Scope.Descendants)
        {
            for (int i = 0; found is null && i < _Children.Count; i++)
                found = inactiveToo || _Children[i].Active ? _Children[i].Find<T>(scope, inactiveToo) : null;
        }

        return found;
    }

    public List<T> FindAll<T>(Scope scope = Scope.Self, bool inactiveToo = false) where T : class
    {
        var found = new List<T>();
        FindAll(found, scope, inactiveToo);
        return found;
    }

    /// <summary>Appends to a list of the caller's.</summary>
    public void FindAll<T>(List<T> found, Scope scope, bool inactiveToo = false) where T : class
    {
        foreach (var component in _Components)
        {
            if (component is T match)
                found.Add(match);
        }

        if (scope == Scope.Ancestors)
        {
            for (var above = Parent; above is not null; above = above.Parent)
            {
                if (inactiveToo || above.Active)
                    above.FindAll(found, Scope.Self);
            }
        }

        if (scope == Scope.Descendants)
        {
            foreach (var child in _Children)
            {
                if (inactiveToo || child.Active)
                    child.FindAll(found, scope, inactiveToo);
            }
        }
    }

    /// <summary>A child by name, or one further down by a path like "mast/radar"; inactive ones count.</summary>
    public SceneObject? Child(string path)
    {
        string[] steps = path.Split('/', 2);
        var child = _Children.Find(child => child.Name == steps[0]);
        return steps.Length > 1 ? child?.Child(steps[1]) : child;
    }

    /// <summary>This object and all below it.</summary>
    public IEnumerable<SceneObject> Tree(bool inactiveToo = true) =>
        _Children.Where(child => inactiveToo || child.Active).SelectMany(child => child.Tree(inactiveToo)).Prepend(this);
}
