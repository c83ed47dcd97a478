namespace Quill.Referee.Flow;

/// <summary>Makes every snapshot differ from the previous one, so that one can see at a glance whether they arrive.</summary>
public sealed class HelloWorldService : IService, ISnapshotDataProvider<HelloWorldSnapshot>
{
    int _HelloWorldTimes;

    public HelloWorldSnapshot SnapshotData => new() { Message = $"Hello world again! ({_HelloWorldTimes++})" };
}
