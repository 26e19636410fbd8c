using Talvik.Abilities;
using Talvik.Common.Data;

namespace Talvik.Summons;

/// <summary>All summons, by id.</summary>
public sealed class SummonAbilitiesDatabase : Database<Guid, SummonAbility>
{
    public override Guid GetKey(SummonAbility value) => value.Guid;
}
