using R3;

namespace Talvik.Saves;

/// <summary>A service with something to keep between two starts of the game.</summary>
public interface ISaveHandler
{
    /// <summary>Puts a copy of its state into its part of the record, which no later change reaches.</summary>
    void GetSaveData(SaveData saveData);

    /// <summary>Takes its state from the record. There is none in a new game, and any part of it may be missing.</summary>
    Observable<Unit> LoadSaveData(SaveData? saveData);

    /// <summary>The program ends, and the last save follows: what is still under way comes to its end.</summary>
    void Settle()
    {
    }
}
