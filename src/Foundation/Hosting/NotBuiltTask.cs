using Quill.Tasks;

namespace Zeph.Hosting;

/// <summary>Holds the place of a step that does no work yet: the list goes on at once, and the timeline says so.</summary>
public abstract class NotBuiltTask : AutoCompletedTask
{
    public static bool IsNotBuilt(Type type) => type.IsDefined(typeof(NotBuiltAttribute), inherit: false);

    protected sealed override void AutoCompletedRun() { }
}
