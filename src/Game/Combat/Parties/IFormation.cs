namespace Talvik.Parties;

/// <summary>A shape in which a party stands.</summary>
public interface IFormation
{
    /// <summary>Where somebody stands: x to the party's right, z ahead of it.</summary>
    Vector3 GetOffset(int memberIndex, int nMembers);
}

/// <summary>The shapes that a place can ask for.</summary>
public enum PartyNavFormation
{
    BattleFormation = 0,
    SingleFile = 1,
}
