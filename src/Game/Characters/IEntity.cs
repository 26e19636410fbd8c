/*
 * Gives access to a fighter's stats and cached components, whatever class implements it.
 */
using Talvik.Characters.Stats;
using Talvik.Common.Objects;

namespace Talvik.Characters;

/// <summary>Somebody who fights.</summary>
public interface IEntity
{
    EntityComponentCache ComponentCache { get; }
    BaseStats Stats { get; }
}
