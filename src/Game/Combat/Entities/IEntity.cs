using Talvik.Common.Objects;
using Talvik.Stats;

namespace Talvik.Entities;

/// <summary>A hero or summoned creature in the scene.</summary>
public interface IEntity
{
    EntityComponentCache ComponentCache { get; }
    BaseStats Stats { get; }
}
