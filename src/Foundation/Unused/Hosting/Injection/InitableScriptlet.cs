namespace VantorDI;

/// <summary>A component that is started once the container is ready, in order of priority.</summary>
[UnusedByGame]
public interface IInitable
{
    int Priority { get; }

    void OnInitDone();
}

/// <summary>A component that injects itself at its first frame, or on request. Subclasses override the two Safe methods.</summary>
[UnusedByGame]
public class InitableScriptlet : Component, IInitable
{
    public virtual int Priority { get; init; }

    protected bool Initialized { get; private set; }

    /// <summary>Starts the object's own components, or those of all its active descendants too, lowest priority first.</summary>
    public static void Initialize(SceneObject sceneObject, bool recursive)
    {
        foreach (var initable in sceneObject.FindAll<IInitable>(recursive ? Scope.Descendants : Scope.Self).OrderBy(each => each.Priority))
            initable.OnInitDone();
    }

    public virtual void OnInitDone()
    {
        if (Initialized)
            return;
        Initialized = true;
        ContainerHolder.Container.Inject(this);
        SafeStart();
    }

    public virtual void SafeUpdate() { }

    protected virtual void SafeStart() { }

    protected override void OnFirstFrame()
    {
        if (GameInitState.InitComplete)
            OnInitDone();
    }

    protected sealed override void OnFrame()
    {
        if (Initialized)
            SafeUpdate();
    }
}
