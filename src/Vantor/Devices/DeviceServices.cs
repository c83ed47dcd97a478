namespace Vantor.Devices;

public interface IAdvertising
{
    bool IsReady(string placement);

    /// <summary>Tells whether it was watched to its end.</summary>
    Operation<bool> Show(string placement);
}

public interface IPushMessages
{
    Operation<bool> AskPermission();
    void Schedule(string id, string text, DateTime utc);
    void Cancel(string id);
}

public interface IHaptics
{
    bool CanPulse { get; }

    /// <param name="strength">0 to 1.</param>
    void Pulse(float strength, float seconds);
}

/// <summary>Reports which campaign brought a player and what came of it.</summary>
public interface IAttribution
{
    void Report(string eventName);
}
