namespace Talvik.Delivery;

/// <summary>Lets testers see what players with a poor connection see.</summary>
public enum DeliveryTrouble
{
    /// <summary>All packs lie beside the program, and nothing has to be fetched.</summary>
    None,

    /// <summary>Downloads take some seconds.</summary>
    Slow,

    /// <summary>The first attempt breaks off, the next one succeeds.</summary>
    Broken,

    /// <summary>The first attempt gets nowhere, the next one succeeds.</summary>
    Stuck,
}
