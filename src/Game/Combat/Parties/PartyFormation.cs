using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Entities;
using Talvik.Squad;

namespace Talvik.Parties;

/// <summary>Tells each member of a party where to stand. The object itself is where the party is.</summary>
public sealed class PartyFormation : Behaviour
{
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly SquadService _squadService = null!;

    private readonly CurrentValue<IFormation> _formationObservable = new(TieredFormation.InRows());
    private readonly Dictionary<FormationKey, Vector3> _rawOffsets = [];

    /// <summary>The player's party takes the shape that the squad was told to take.</summary>
    public bool IsPlayer { get; set; }

    public IFormation Formation => _formationObservable.Value;
    public Observable<IFormation> ObserveFormation => _formationObservable;

    public void SetFormation(IFormation formation)
    {
        _rawOffsets.Clear();
        _formationObservable.Value = formation;
    }

    public Vector3 GetRawOffset(int memberIndex, int nMembers)
    {
        var key = new FormationKey(memberIndex, nMembers);
        if (!_rawOffsets.TryGetValue(key, out var offset)) _rawOffsets[key] = offset = Formation.GetOffset(memberIndex, nMembers);
        return offset;
    }

    /// <summary>How many stand before this one; a stranger comes after all.</summary>
    /// <param name="requireAlive">The living close up, and the dead do not count.</param>
    /// <param name="nMembers">How many count at all.</param>
    public static int GetMemberIndex(Character[] partyMembers, Character character, bool requireAlive, out int nMembers)
    {
        nMembers = 0;
        int index = -1;
        foreach (var member in partyMembers)
        {
            if (member == character) index = nMembers;
            if (member.Object.ActiveInScene && !(requireAlive && member.Stats.IsDead)) nMembers++;
        }
        return index < 0 ? nMembers : index;
    }

    /// <summary>A member's offset from the party's position, in the party's space. Dead members keep their slots.</summary>
    public Vector3 GetPartyMemberOffset(Character[] partyMembers, Character character)
    {
        int index = GetMemberIndex(partyMembers, character, requireAlive: false, out int nMembers);
        return GetRawOffset(index, nMembers);
    }

    /// <summary>Where the member with this number stands when the party is there.</summary>
    public PartyTransform GetPartyMemberPosition(Character[] partyMembers, PartyTransform partyTransform, int index) =>
        Slot(partyTransform, index, partyMembers.Length);

    /// <summary>
    /// Where this member stands when the party is there. The others close up over the dead, and form up without the hidden.
    /// </summary>
    public PartyTransform GetPartyMemberPosition(Character[] partyMembers, PartyTransform partyTransform, Character character)
    {
        GetMemberIndex(partyMembers, character, requireAlive: false, out int shown);
        return Slot(partyTransform, GetMemberIndex(partyMembers, character, requireAlive: true, out _), shown);
    }

    protected override void OnStarted()
    {
        if (!IsPlayer) return;
        Keep(_squadService.ObserveFormation().Subscribe(SetFormation));
        Keep(_partyService.ObservePartyTransform.Subscribe(place =>
            (Transform.Position, Transform.Rotation) = (place.Position, place.Rotation)));
    }

    private PartyTransform Slot(PartyTransform party, int index, int size) =>
        new(party.Position + Vector3.Transform(GetRawOffset(index, size), party.Rotation), party.Rotation);

    private readonly record struct FormationKey(int MemberIndex, int PartySize);
}
