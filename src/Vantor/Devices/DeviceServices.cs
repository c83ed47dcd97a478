namespace Vantor.Devices;

public sealed record StoreProduct(string Id, decimal Price, string Currency);

/// <summary>Purchases for real money.</summary>
public interface IStore
{
    StoreProduct? Find(string productId);

    /// <summary>Gives the receipt, or fails with the reason.</summary>
    Operation<string> Buy(string productId);
}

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
    /// <param name="strength">0 to 1.</param>
    void Pulse(float strength, float seconds);
}

/// <summary>Reports which campaign brought a player and what came of it.</summary>
public interface IAttribution
{
    void Report(string eventName);
}
