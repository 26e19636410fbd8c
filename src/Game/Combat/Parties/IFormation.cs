namespace Talvik.Parties;

/// <summary>A shape in which a party stands.</summary>
public interface IFormation
{
    /// <summary>The offset of a slot: x to the party's right, z ahead of it.</summary>
    Vector3 GetOffset(int memberIndex, int nMembers);
}

/// <summary>The formations that a navigation node can ask for.</summary>
public enum PartyNavFormation
{
    BattleFormation = 0,
    SingleFile = 1,
}
