namespace Vantor.Devices;

/// <summary>
/// Stands in for services that a desktop lacks: each call returns at once, grants nothing and logs what it would have done.
/// </summary>
sealed class DesktopServices : IAdvertising, IPushMessages, IReviews, IAttribution, IOnlineServices
{
    public bool CanSend => false;

    public bool IsReady(string placement) => false;
    public Operation<bool> Show(string placement) => Refuse($"show an advertisement at '{placement}'");
    public Operation<bool> AskPermission() => Refuse("ask whether it may send messages");
    public Operation<bool> Launch(string flow) => Refuse("open the store's rating dialog");
    public Operation<string?> RequestFlow() => Answer<string?>(null);
    public Operation<ConversionData?> RequestConversionData() => Answer<ConversionData?>(null);
    public Operation Initialize(string environment) => Answer(true);
    public PushStatus StatusOf(string id) => PushStatus.Waiting;
    public void Cancel(string id) => Note("withdraw a message");

    public string Schedule(string text, DateTime utc)
    {
        Note("send a message");
        return "";
    }

    static Operation<bool> Refuse(string deed)
    {
        Note(deed);
        return Answer(false);
    }

    static Operation<T> Answer<T>(T result)
    {
        var answer = new Operation<T>();
        answer.Complete(result);
        return answer;
    }

    static void Note(string deed) => Log.Once(LogLevel.Info, $"On a device that can, the game would {deed}.");
}
