using R3;

namespace Talvik.Config;

/// <summary>The settings that tune the game, one record of each type. They may be replaced while the game runs.</summary>
public interface IConfigService
{
    /// <summary>The record at once and again whenever it is replaced. Silent while there is none of its type.</summary>
    Observable<T> ObserveConfig<T>() where T : struct;

    /// <summary>Everybody who watches has the record when this returns.</summary>
    void UpsertConfig<T>(T value) where T : struct;
}
