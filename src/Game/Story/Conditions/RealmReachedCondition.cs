/*
 * Compares the player's level, whenever it is told, with the one the authored realm requires: an
 * equal level is enough, and only changes pass.
 */
using Engine.Content;
using R3;
using Talvik.Player;
using Talvik.Worlds;

namespace Talvik.Conditions;

/// <summary>Holds once the player's level opens a realm.</summary>
public sealed class RealmReachedCondition : GameCondition
{
    [Authored(Required = true)] private WorldDefinition _world = null!;

    public override Observable<bool> ObserveConditionsMet() =>
        Service<IPlayerService>().ObservePlayerLevel().Select(level => level >= _world.PlayerLevelRequired).DistinctUntilChanged();
}
