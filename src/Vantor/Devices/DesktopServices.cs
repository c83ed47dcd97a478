namespace Vantor.Devices;

/// <summary>Stands in for what a desktop lacks: each call ends at once, grants nothing and logs what it would have done.</summary>
sealed class DesktopServices : IAdvertising, IPushMessages, IReviews, IHaptics, IAttribution
{
    public bool CanPulse => false;

    public bool IsReady(string placement) => false;
    public Operation<bool> Show(string placement) => Refuse($"show an advertisement at '{placement}'");
    public Operation<bool> AskPermission() => Refuse("ask whether it may send messages");
    public Operation<bool> Launch(string flow) => Refuse("open the store's rating dialog");
    public void Schedule(string id, string text, DateTime utc) => Note($"send the message '{id}' at {utc:u}");
    public void Cancel(string id) => Note($"withdraw the message '{id}'");
    public void Pulse(float strength, float seconds) => Note("vibrate");
    public void Report(string eventName) => Note($"report '{eventName}'");

    public Operation<string?> RequestFlow()
    {
        var answer = new Operation<string?>();
        answer.Complete(null);
        return answer;
    }

    static Operation<bool> Refuse(string deed)
    {
        Note(deed);
        var answer = new Operation<bool>();
        answer.Complete(false);
        return answer;
    }

    static void Note(string deed) => Log.Once(LogLevel.Info, $"On a device that can, the game would {deed}.");
}
