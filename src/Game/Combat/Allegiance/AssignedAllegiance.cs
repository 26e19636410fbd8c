using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using Engine.Streams;
using R3;
using Talvik.Parties;

namespace Talvik.Allegiance;

/// <summary>The side that a fighter is on, and the fighter's own attitudes towards single other fighters.</summary>
public sealed class AssignedAllegiance : Behaviour
{
    [Authored] private AllegianceGroup? _group;

    [Inject] private readonly IAllegianceService _allegianceService = null!;
    [Inject] private readonly IPartyService _partyService = null!;

    private readonly Dictionary<SceneObject, Relationship> _objectOverrides = [];
    private readonly Event<Unit> _relationshipUpdates = new();

    public AllegianceGroup? AllegianceGroup
    {
        get => _group;
        set
        {
            _group = value;
            _relationshipUpdates.Publish(Unit.Default);
        }
    }

    /// <summary>On the side of the player's heroes.</summary>
    public bool IsPlayerAllegiance => _group == _partyService.PlayerAllegiance;

    public Observable<Unit> RelationshipUpdates => _relationshipUpdates;

    public static Relationship DefaultRelationship(AllegianceGroup? group) => new() { Other = group, Damageable = true };

    /// <summary>One hostile side makes both hostile; else one friendly side makes both friendly.</summary>
    public static Attitudes ResolveMutualRelationshipsToAttitude((Relationship Own, Relationship Other) pair)
    {
        var (own, other) = (pair.Own.Attitude, pair.Other.Attitude);
        if (own == Attitudes.Aggressive || other == Attitudes.Aggressive) return Attitudes.Aggressive;
        return own == Attitudes.Friendly || other == Attitudes.Friendly ? Attitudes.Friendly : Attitudes.Neutral;
    }

    public Relationship RelationshipWith(SceneObject other) =>
        _objectOverrides.TryGetValue(other, out var own) ? own : GetRelationshipBetween(this, other);

    public Attitudes GetAttitudeTowards(SceneObject other) => RelationshipWith(other).Attitude;

    public bool CanEngageInCombatWith(SceneObject other) => GetAttitudeTowards(other) != Attitudes.Friendly;

    public void ImproveRelationshipWith(SceneObject other)
    {
        var relationship = RelationshipWith(other);
        if (relationship.Improvable) Override(other, relationship.Improved());
    }

    public void DamageRelationshipWith(SceneObject other)
    {
        var relationship = RelationshipWith(other);
        if (relationship.Damageable) Override(other, relationship.Damaged());
    }

    public void ResetRelationshipWith(SceneObject other)
    {
        if (_objectOverrides.Remove(other)) _relationshipUpdates.Publish(Unit.Default);
    }

    /// <summary>This fighter's group relationship towards the other, and the other's own relationship towards this fighter.</summary>
    public (Relationship Own, Relationship Other) MutualRelationshipsWith(SceneObject other) =>
        (GetRelationshipBetween(this, other), GetRelationshipBetween(other, Object));

    /// <summary>What both sides think of each other.</summary>
    public (Relationship Own, Relationship Other) MutualRelationshipsWith(AssignedAllegiance other) =>
        (GetRelationshipBetween(this, other), GetRelationshipBetween(other, this));

    public Attitudes GetMutualAttitudeTowards(SceneObject other) => ResolveMutualRelationshipsToAttitude(MutualRelationshipsWith(other));

    public Attitudes GetMutualAttitudeTowards(AssignedAllegiance other) =>
        ResolveMutualRelationshipsToAttitude(MutualRelationshipsWith(other));

    protected override void OnEnabled() => _allegianceService.RegisterEntityWithAllegiance(this);

    protected override void OnDisabled() => _allegianceService.UnregisterEntityWithAllegiance(this);

    private static Relationship GetRelationshipBetween(AssignedAllegiance one, AssignedAllegiance other)
    {
        if (one._group != null)
            foreach (ref readonly var relationship in one._group.Relationships.AsSpan())
                if (relationship.Other == other._group) return relationship;
        return DefaultRelationship(other._group);
    }

    private static Relationship GetRelationshipBetween(AssignedAllegiance one, SceneObject other) =>
        other.Get<AssignedAllegiance>() is { } allegiance ? GetRelationshipBetween(one, allegiance) : DefaultRelationship(null);

    private static Relationship GetRelationshipBetween(SceneObject one, SceneObject other) =>
        one.Get<AssignedAllegiance>()?.RelationshipWith(other) ?? DefaultRelationship(null);

    private void Override(SceneObject other, Relationship relationship)
    {
        _objectOverrides[other] = relationship;
        _relationshipUpdates.Publish(Unit.Default);
    }
}
