using Engine.Content;
using Talvik.Common.Data;

namespace Talvik.Abilities;

// STAND-IN: a summon as the abilities define it
public sealed class SummonAbility : Asset
{
    [Authored(IsId = true)] public SerializableGuid Guid;
}
