namespace Vantor.Devices;

public interface IAdvertising
{
    bool IsReady(string placement);

    /// <summary>Tells whether it was watched to its end.</summary>
    Operation<bool> Show(string placement);
}

public enum PushStatus { Waiting, Delivered, Opened }

public interface IPushMessages
{
    bool CanSend { get; }

    Operation<bool> AskPermission();

    /// <summary>Returns the id of the message.</summary>
    string Schedule(string text, DateTime utc);

    void Cancel(string id);
    PushStatus StatusOf(string id);
}

/// <summary>What the platform's maker runs for its games, the store among it.</summary>
public interface IOnlineServices
{
    Operation Initialize(string environment);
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

/// <summary>Whether an advertisement brought the player, and which.</summary>
public sealed record ConversionData(bool NonOrganic, string? MediaSource = null, string? Campaign = null);

public interface IAttribution
{
    /// <summary>Gives null where nobody knows.</summary>
    Operation<ConversionData?> RequestConversionData();
}
