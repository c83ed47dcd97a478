namespace Quill.Toolbox;

/// <summary>A component that works out some of its data from the finished tree, before anything in it is created.</summary>
public interface IBakedBehaviour
{
    void Bake();
}

/// <summary>Bakes its tree as soon as the template is whole: nested roots first, lowest priority first, and then its own.</summary>
public sealed class BakedBehaviourRoot : Component
{
    public int Priority { get; init; }

    public void ExecuteBake()
    {
        var nested = Object.FindAll<BakedBehaviourRoot>(Scope.Descendants).Where(root => root != this);
        foreach (var root in nested.OrderBy(root => root.Priority))
            root.BakeBehaviours();
        BakeBehaviours();
    }

    protected override void OnGather()
    {
        if (Object.Parent?.Find<BakedBehaviourRoot>(Scope.Ancestors) is null)
            ExecuteBake();
    }

    void BakeBehaviours()
    {
        foreach (var behaviour in Object.FindAll<IBakedBehaviour>(Scope.Descendants))
        {
            if (((Component)behaviour).Object.Find<BakedBehaviourRoot>(Scope.Ancestors) == this)
                behaviour.Bake();
        }
    }
}
