namespace Vantor.Devices;

public interface IAdvertising
{
    bool IsReady(string placement);

    /// <summary>Shows an advertisement. The result is whether the player watched it to the end.</summary>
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

/// <summary>The online services of the platform's maker, including the store.</summary>
public interface IOnlineServices
{
    Operation Initialize(string environment);
}

/// <summary>The rating dialog of the store from which the game came.</summary>
public interface IReviews
{
    /// <summary>The result is what <see cref="Launch"/> needs; null where there is no store to rate in.</summary>
    Operation<string?> RequestFlow();

    /// <summary>Done when the dialog has closed.</summary>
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
    /// <summary>The result is null where this is not known.</summary>
    Operation<ConversionData?> RequestConversionData();
}
