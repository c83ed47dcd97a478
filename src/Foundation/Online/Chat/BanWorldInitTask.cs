using Quill.Tasks;
using TamberLib.Online.Chat;

namespace Zeph.Online.Chat;

/// <summary>Registers the word filter.</summary>
public sealed class BanWorldInitTask : AutoCompletedTask
{
    [Dependency] readonly Container _Container = null!;

    protected override void AutoCompletedRun() => _Container.RegisterInstance<IBadWordFilter>(new BadWordFilterAdapter());
}
