using R3;

namespace Talvik.Conditions;

/// <summary>Something that is true or not while the game goes on.</summary>
public interface IGameCondition : IDisposable
{
    Observable<bool> ObserveConditionsMet();
}
