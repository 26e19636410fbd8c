using Engine.Content;
using R3;
using Talvik.GameContexts;

namespace Talvik.Conditions;

/// <summary>Holds while the player is in a scene of this type.</summary>
public sealed class GameStateCondition : GameCondition
{
    [Authored] private SceneType _sceneType;

    public override Observable<bool> ObserveConditionsMet() =>
        Service<GameContextService>().ObserveCurrentData.WhereNotNull().Select(data => data.SceneType == _sceneType);
}
