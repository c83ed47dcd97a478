using Quill.Tasks;

namespace Zeph.Core.Worlds;

/// <summary>Completes in the first frame in which some entity carries the component.</summary>
public abstract class WaitForEntityTask<T> : Task where T : IEntityData
{
    const double PatienceSeconds = 10;

    [Dependency] protected readonly World _World = null!;

    double _ComplainAt;

    /// <summary>Why the entity will never appear; null while it still may.</summary>
    protected virtual Exception? ReasonToGiveUp =>
        _World.IsDisposed ? new PlainException($"{_World.Name} ended before any entity had {typeof(T).Name}.") : null;

    public override void Run()
    {
        _ComplainAt = Clock.Current.RealTime + PatienceSeconds;
        App.Current.Frame += Look;
        Look();
    }

    void Look()
    {
        if (ReasonToGiveUp is { } reason)
        {
            App.Current.Frame -= Look;
            OnFailed(this, reason);
        }
        else if (_World.Any<T>())
        {
            App.Current.Frame -= Look;
            OnComplete(this);
        }
        else if (Clock.Current.RealTime >= _ComplainAt)
        {
            _ComplainAt = double.MaxValue;
            Log.Warning($"{this} is still waiting: after {PatienceSeconds} s no entity of {_World.Name} has {typeof(T).Name}.");
        }
    }
}

public sealed class WaitForEntityDatabaseTask : WaitForEntityTask<ResourceDatabase>;

public sealed class WaitForCameraTargetTask : WaitForEntityTask<CameraTargetTag>;
