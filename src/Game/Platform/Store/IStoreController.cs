namespace Talvik.Store;

/// <summary>A store that sells products for real money.</summary>
public interface IStoreController
{
    /// <summary>False where there is no store at all.</summary>
    bool SellsProducts { get; }

    /// <param name="ready">Called once the catalogue is known.</param>
    /// <param name="purchased">Called with the id of each product that has been paid for.</param>
    void Connect(Action ready, Action<string> purchased);

    /// <summary>The price as the store writes it; none for a product that it does not list.</summary>
    string? GetLocalisedPrice(string productId);

    /// <summary>Hands the player to the store. Whether they paid is reported later, or never.</summary>
    void InitiatePurchase(string productId);
}
