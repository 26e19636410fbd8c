using Engine.Diagnostics;

namespace Talvik.Store;

/// <summary>The desktop's store: ready at once, with nothing to sell.</summary>
public sealed class NoStore : IStoreController
{
    public bool SellsProducts => false;

    public void Connect(Action ready, Action<string> purchased) => ready();

    public string? GetLocalisedPrice(string productId) => null;

    public void InitiatePurchase(string productId) => Log.Warning($"No store sells '{productId}'.");
}
