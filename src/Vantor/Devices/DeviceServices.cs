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

/// <summary>The rating dialog of the store from which the game came.</summary>
public interface IReviews
{
    /// <summary>Gives what <see cref="Launch"/> needs; null where there is no store to rate in.</summary>
    Operation<string?> RequestFlow();

    /// <summary>Is done when the dialog has ended.</summary>
    Operation<bool> Launch(string flow);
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
