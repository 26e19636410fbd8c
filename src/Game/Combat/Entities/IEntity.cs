using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Entities;

/// <summary>Somebody who fights.</summary>
public interface IEntity
{
    EntityComponentCache ComponentCache { get; }
    BaseStats Stats { get; }
}
