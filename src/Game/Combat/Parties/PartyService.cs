/*
 * Keeps the set of registered parties, knows which one is the local player's, and moves one shared
 * place towards a goal. RegisterParty and UnregisterParty decide the value of _localPlayerParty,
 * and the streams of members, deaths, power and strength switch along with it. The plain
 * properties compute the same figures on demand from that party's members. SetPartyTransform
 * either puts the place down at once or starts WalkTo, which publishes one step a frame until it
 * arrives, is cancelled, or has to pause for a position lock.
 */
using Engine.Loop;
using Engine.Streams;
using R3;
using Talvik.Allegiance;
using Talvik.Common.Collections;
using Talvik.Common.Maths;
using Talvik.Common.Streams;
using Talvik.Entities;
using Talvik.Stats;

namespace Talvik.Parties;

public sealed class PartyService : IPartyService, IDisposable
{
    private const float RotationSpeed = 270; // degrees per second
    /// <summary>
    /// Dot product of the two rotations, so the cosine of half the angle between them: above this
    /// they are less than about 0.16 degrees apart.
    /// </summary>
    private const float SameRotation = 0.999999f;
    private const float SamePlace = 1e-10f; // squared

    private readonly WatchedSet<Party> _parties = new();
    private readonly CurrentValue<Party?> _localPlayerParty = new(null);
    private readonly CurrentValue<PartyTransform> _partyTransform = new(default);
    /// <summary>
    /// A set, not a count: a requester who locks twice is released by one unlock, and walking
    /// resumes only once it is empty.
    /// </summary>
    private readonly HashSet<string> _positionLockRequesters = [];
    private readonly IDisposable _followMembers;
    private CancellationTokenSource? _tweenPartyCancellation;

    /// <summary>
    /// The first member speaks for the whole party; without members, or without an assigned
    /// allegiance, this becomes null. A value set from outside lasts until members are told again.
    /// </summary>
    public PartyService() => _followMembers = ObservePlayerPartyMembers.Subscribe(members =>
        PlayerAllegiance = members.FirstOrDefault()?.Object.Get<AssignedAllegiance>()?.AllegianceGroup);

    public Observable<Party[]> ObserveParties => _parties.ObserveValues;
    public Observable<Party?> LocalPlayerParty => _localPlayerParty;
    public Party? LocalPlayerPartyValue => _localPlayerParty.Value;
    /// <summary>
    /// Without a party this stays silent instead of telling an empty array, so subscribers keep
    /// what they heard last.
    /// </summary>
    public Observable<Character[]> ObservePlayerPartyMembers =>
        _localPlayerParty.Select(static party => party?.ObserveMembers() ?? Observable.Never<Character[]>()).Switch();
    public AllegianceGroup? PlayerAllegiance { get; set; }
    public Observable<PartyTransform> ObservePartyTransform => _partyTransform;
    public PartyTransform PartyTransform => _partyTransform.Value;

    /// <summary>
    /// The length is checked because TrueForAll holds for an empty array, which would count a party
    /// of nobody as dead.
    /// </summary>
    public Observable<bool> ObservePlayerCharactersDead => ObservePlayerPartyMembers.WhoIsDead()
        .Select(static dead => dead.Length > 0 && Array.TrueForAll(dead, static isDead => isDead)).DistinctUntilChanged();

    public int PlayerPowerLevel => LocalPlayerPartyValue?.Members.Sum(static member => PowerLevel(member.Stats)) ?? 0;

    /// <summary>
    /// The combined values only trigger a new sum; PowerLevel reads the stats themselves.
    /// </summary>
    public Observable<int> ObservePlayerPowerLevel() => ObservePlayerPartyMembers
        .Select(static members => members.Select(static member =>
            member.Stats.ObserveIsDead().CombineLatest(member.Stats.ObserveRank, member.Stats.ObserveLevel,
                (_, _, _) => PowerLevel(member.Stats))).CombineLatestList())
        .Switch().Select(static levels => levels.Sum());

    /// <summary>
    /// Fallen members count in full here, so deaths are not watched.
    /// </summary>
    public Observable<int> ObserveFullPowerLevel() => ObservePlayerPartyMembers
        .Select(static members => members.Select(static member =>
            member.Stats.ObserveRank.CombineLatest(member.Stats.ObserveLevel, (_, _) => FullPowerLevel(member.Stats))).CombineLatestList())
        .Switch().Select(static levels => levels.Sum());

    public int PlayerStrength => LocalPlayerPartyValue?.Members.Sum(Strength) ?? 0;

    public Observable<int> ObservePlayerStrength() => ObservePlayerPartyMembers
        .Select(static members => members.Select(static member =>
            member.Stats.ObserveIsDead().CombineLatest(member.Stats.ObserveRank, member.Stats.ObserveLevel, member.ObserveFitness,
                (_, _, _, _) => Strength(member))).CombineLatestList())
        .Switch().Select(static all => all.Sum());

    public int RestedStrength =>
        LocalPlayerPartyValue?.Members.Sum(static member => (int)MathF.Round(FullPowerLevel(member.Stats) * member.RestedFitness)) ?? 0;

    public void RegisterParty(Party party)
    {
        if (!_parties.Add(party) || !party.IsLocalPlayer) return;
        _localPlayerParty.Value = party;
        // This also cancels a walk of the previous party.
        SetPartyTransform(new PartyTransform(party.Transform.Position, party.Transform.Rotation), instant: true);
    }

    /// <summary>
    /// Removal comes first, so the search finds another local party or null, never this one.
    /// </summary>
    public void UnregisterParty(Party party)
    {
        if (_parties.Remove(party) && party == LocalPlayerPartyValue)
            _localPlayerParty.Value = Array.Find(_parties.Values, static other => other.IsLocalPlayer);
    }

    /// <summary>
    /// Instant placing ignores position locks. A walk takes its first step within this call unless
    /// one is held.
    /// </summary>
    public void SetPartyTransform(PartyTransform partyTransform, bool instant, float speedFactor = 1)
    {
        var token = ThreadingUtils.Restart(ref _tweenPartyCancellation);
        if (instant) _partyTransform.Value = partyTransform;
        else WalkTo(partyTransform, speedFactor, token).Detach();
    }

    public void TogglePositionLock(string requester, bool on)
    {
        if (on) _positionLockRequesters.Add(requester);
        else _positionLockRequesters.Remove(requester);
    }

    public void Dispose()
    {
        ThreadingUtils.Stop(ref _tweenPartyCancellation);
        _followMembers.Dispose();
    }

    private static int PowerLevel(BaseStats stats) => stats.IsDead ? 0 : FullPowerLevel(stats);

    /// <summary>
    /// Rounded per member, halves to even: two members of power 101 at fitness 0.5 give 50 each, so
    /// 100 together.
    /// </summary>
    private static int Strength(Character member) => (int)MathF.Round(PowerLevel(member.Stats) * member.Fitness);

    private static int FullPowerLevel(BaseStats stats) => stats.Config?.GetPowerLevel(stats.Rank, stats.Level) ?? 0;

    private async Task WalkTo(PartyTransform goal, float speedFactor, CancellationToken token)
    {
        for (float speed = 0; ; await Wait.NextFrame(token))
        {
            // Still waits for the next frame, so a locked walk keeps its goal and goes on later.
            if (_positionLockRequesters.Count > 0) continue;
            if (speed == 0) speed = HighestSpeed(); // all of them may be held fast as they set out
            // A copy of the struct: subscribers see only the finished step. At 0.02 seconds a
            // frame it turns by up to 5.4 degrees.
            var now = PartyTransform;
            now.Rotation = now.Rotation.RotateTowards(goal.Rotation, RotationSpeed * GameTime.Delta);
            now.Position = now.Position.MoveTowards(goal.Position, speedFactor * speed * GameTime.Delta);
            // Stays true until both turn and place are reached, so the last step published carries
            // false.
            now.Transitioning = Quaternion.Dot(now.Rotation, goal.Rotation) <= SameRotation
                || Vector3.DistanceSquared(now.Position, goal.Position) >= SamePlace;
            _partyTransform.Value = now;
            if (!now.Transitioning) return;
        }
    }

    /// <summary>
    /// The fastest member sets the pace; 0 without a party or members.
    /// </summary>
    private float HighestSpeed()
    {
        float highest = 0;
        foreach (var member in LocalPlayerPartyValue?.Members ?? [])
            highest = MathF.Max(highest, member.Stats.GetStatValue(Stat.MoveSpeed));
        return highest;
    }
}
