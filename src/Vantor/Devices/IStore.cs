namespace Vantor.Devices;

/// <summary>Something that a store sells for real money.</summary>
/// <param name="IsoCode">The three letters of its currency; a store may leave them empty.</param>
public sealed record StoreProduct(string Id, decimal Price, string IsoCode, string PriceText);

/// <summary>A product that has been paid for.</summary>
/// <param name="Receipt">The store's proof, as JSON.</param>
public sealed record StoreDelivery(StoreProduct Product, string Receipt);

/// <summary>Why a purchase ended without a delivery.</summary>
public enum StoreFailure
{
    UserCancelled,
    Refused,

    /// <summary>The store has accepted the purchase, and delivers it at some later time, or refuses it then.</summary>
    Deferred,
}

/// <summary>A store that sells for real money. Every purchase gets exactly one answer: a delivery or a failure.</summary>
/// <remarks>A delivery is repeated at every start until it is confirmed, so that a power cut loses nothing that was paid for.</remarks>
public interface IStore
{
    void Initialize(IStoreListener listener);

    StoreProduct? Find(string productId);

    void Buy(StoreProduct product);

    /// <summary>To be called when the player's goods are safely stored.</summary>
    void Confirm(StoreDelivery delivery);
}

/// <summary>What a store tells the game, always on the main thread.</summary>
public interface IStoreListener
{
    void OnInitialized();

    void OnInitializeFailed(string reason);

    void ProcessPurchase(StoreDelivery delivery);

    void OnPurchaseFailed(StoreProduct product, StoreFailure reason);
}
