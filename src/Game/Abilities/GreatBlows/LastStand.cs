using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using R3;
using Talvik.Common.Objects;
using Talvik.Fight;
using Talvik.Parties;
using Talvik.Run;
using Talvik.Settings;
using Talvik.Stats;

namespace Talvik.Abilities;

/// <summary>
/// Great bosses fall only when all that they had to show was seen: however hard a blow, it stops where something new begins. When they seem
/// beaten they get up once more, for a last stand, and nothing hurts them before its end. Whatever has answered that does not fell them too:
/// with next to nothing left they kneel and wait for a card of their own. The end of a long fight belongs to the player. Any
/// card does it, and all are ready in that moment: what counts is who shall have the last word. Whoever lets it pass is struck as they get up again,
/// and has to answer their last great blow once more. Nobody sleeps through that either: it comes again until it is answered. Plain blows end only
/// what nobody wants to end.
/// </summary>
public sealed class LastStand : Behaviour
{
    /// <summary>The share of its full health that only a card takes.</summary>
    private const float Rest = 0.03f;

    /// <summary>Seconds for which it waits, and for which it is held at most: a storm that nobody answers shelters it no longer.</summary>
    private const float Patience = 5.5f, LongestHold = 30;

    /// <summary>How often it gets up again because nobody has played a card, and repeats what nobody has answered: no fight lasts for ever.</summary>
    private const int MostReturns = 3, MostRepeats = 3;

    /// <summary>The share of what heroes have left that its return costs them.</summary>
    private const float Revenge = 0.35f;

    /// <summary>Seconds for which it does nothing more after that: by then a plain blow has come.</summary>
    private const float LeftToSquad = 5;

    /// <summary>The share with which it gets up for its last great blow.</summary>
    internal const float Clings = 0.05f;

    /// <summary>
    /// The part of what it should have left for its storm that a card may not take: each right answer is to be seen on its bar. Whoever has no storm
    /// keeps as much for whatever begins next.
    /// </summary>
    private const float LeastForStorm = 0.5f;

    /// <summary>Seconds for which it seems beaten, and from getting up to that blow.</summary>
    private const float SeemsBeaten = 0.7f, Breath = 0.1f, BetweenBlows = 0.1f;

    /// <summary>Seconds from a last blow that has landed until the same one comes again, or until it kneels.</summary>
    private const float Reels = 1.5f;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly DungeonService _dungeonService = null!;
    [Inject] private readonly IPartyService _partyService = null!;
    [Inject] private readonly SettingsService _settingsService = null!;

    private AbilityGreatBlowChargeModule[] _parts = [];

    /// <summary>Its last great blows, for as long as they are still to come.</summary>
    private readonly Queue<AbilityGreatBlowChargeModule> _last = [];
    private AbilityStormModule? _storm;

    /// <summary>What it throws by the way, between its great blows.</summary>
    private Ability[] _throws = [];
    private BaseStats _owner = null!;
    private CardsUnderWay _cards = null!;
    private Stage _stage;
    private Holder _heldBy;

    /// <summary>Seconds for which nothing could hurt it any further.</summary>
    private float _waited;

    private int _returns, _repeats;

    /// <summary>How far its end has come.</summary>
    private enum Stage
    {
        Fights,
        HasGotUp,

        /// <summary>It has nothing left to show.</summary>
        StandsOpen,

        /// <summary>Anything brings it down.</summary>
        IsBeaten,
    }

    /// <summary>What has to be seen before it can fall any further.</summary>
    private enum Holder
    {
        Nobody,
        NewPart,
        Storm,
        LastStand,
    }

    /// <summary>The great blow that it comes up with next, from the moment in which it gets up until it has shown all of them.</summary>
    public Ability? NextBlow =>
        _stage == Stage.HasGotUp ? _last.FirstOrDefault(static blow => GreatBlows.IsAnnounced(blow.BaseAbility))?.BaseAbility : null;

    /// <summary>The great blows for which it gets up, in their order.</summary>
    public Ability[] LastBlows { get; private set; } = [];

    /// <summary>Whether it has a last great blow, which comes after all that its storm asks for.</summary>
    public bool HasLastBlow => _last.Count > 0;

    /// <summary>What it asks for now or next, once it is known: each blow of its storm in turn, and then the one for which it gets up.</summary>
    public Ability? NextCall => _storm?.Storm is { IsOver: false } storm ? storm.Next : NextBlow;

    /// <summary>The share of its full health at which its storm begins, however hard it is struck. None once it has begun.</summary>
    public float StormAhead => _storm is { Storm: null } ? _storm.Holds : 0;

    private bool IsAtItsLimit => _owner.IsHeld || _owner.AwaitsCard;

    /// <summary>The part that is left of the time in which a card may have the last word on this boss.</summary>
    public static float PatienceLeft(BaseStats boss) => Math.Clamp(1 - (float)(GameTime.Seconds - boss.AwaitsCardSince) / Patience, 0, 1);

    /// <summary>
    /// Whether a hero falls if nobody answers this blow: one of a storm, or the last word after that. Bosses without a storm still teach. It is asked
    /// in every frame and uses no memory.
    /// </summary>
    internal static bool TakesSomebody(Ability blow) => Storm.Has(blow) || (blow.ChargeModule is AbilityGreatBlowChargeModule { IsLast: true }
        && GreatBlows.IsAnnounced(blow) && blow.AbilitySource.Stats?.ComponentCache.GetCachedComponent<LastStand>()?._storm != null);

    protected override void OnCreated() => _owner = EntityComponentCache.CreateCache(this).GetCachedComponent<BaseStats>()!;

    protected override void OnStarted()
    {
        _owner.LeftToCards = Rest;
        _cards = new CardsUnderWay(_owner, _partyService);
        _parts = GreatBlows.TurnsOf(_owner);
        LastBlows = [.. _parts.Where(static part => part.IsLast).Select(static part => part.BaseAbility).Where(GreatBlows.IsAnnounced)];
        _storm = _parts.SelectMany(static part => part.BaseAbility.OnCastModules).OfType<AbilityStormModule>().FirstOrDefault();
        _throws = [.. _owner.ComponentCache.GetCachedComponent<AbilitySet>()!.Abilities
            .Where(static ability => ability is { ChargeModule: AbilityChargeDurationModule, TargetType: AbilityTargetType.Enemy }
                && ability.Type.IsUsualCard())];
        foreach (var part in _parts.Where(static part => part.IsLast))
        {
            _last.Enqueue(part);
            Keep(GreatBlows.ObserveEnd(part.BaseAbility, AbilityPhase.Cooldown)
                .Merge(GreatBlows.ObserveEnd(part.BaseAbility, AbilityPhase.InProgress)).Subscribe(last => GoOn(last).Detach()));
        }
        Keep(_partyService.ObservePlayerPartyMembers.ObserveAny(static hero => hero.AbilitySet.AbilityCastSuccess)
            .Where(card => _owner.AwaitsCard && card.Type.IsCard() && card.BegunAt > _owner.AwaitsCardSince)
            .Subscribe(card => End(card).Detach()));
        Keep(_dungeonService.ObserveRevived.Subscribe(_ => BeginAnew()));
        Hold();
    }

    protected override void OnFrame()
    {
        if (_owner.IsDead || _stage == Stage.IsBeaten) return;
        var heldBefore = _heldBy;
        Hold();
        if (_heldBy != heldBefore) _waited = 0;
        if ((_settingsService.IsAutoPlayActive ? NextCall : NextBlow) is { } call) GreatBlows.BringMana(call, _partyService.LocalPlayerPartyValue);
        if (NextBlow is { Phase: not AbilityPhase.Casting } && _owner.IsIncapacitated)
            _owner.ShakeOffDizziness(); // nobody waits while nothing can hurt it
        if (_owner.IsSheltered)
            foreach (var ability in _throws) ability.ChargeModule.StartCharging(); // nothing hurts but what it asks for
        _waited = IsAtItsLimit ? _waited + GameTime.Delta : 0;
        if (!IsAtItsLimit) return;
        if (_heldBy != Holder.Nobody) AwaitWhatHoldsIt();
        else if (_stage != Stage.StandsOpen) StandOpen();
        else if (_waited <= Patience) return;
        else if (_returns == MostReturns || _settingsService.IsAutoPlayActive || IsCardPlayed()) LeaveToSquad();
        else Return();
    }

    /// <summary>Whatever begins at the highest share of its health comes next.</summary>
    private void Hold()
    {
        (_heldBy, _owner.Held) = (Holder.Nobody, 0);
        if (_storm is not { Storm.IsOver: true })
            foreach (var part in _parts) HoldAt(part.Holds, Holder.NewPart);
        HoldAt(_storm?.Holds ?? 0, Holder.Storm);
        if (_storm is not { Storm: not null })
            _owner.Held = _cards.Lower(_owner.Held, least: MathF.Max(Clings, LeastForStorm * (_storm != null ? StormAhead : _owner.Held)),
                GreatBlows.IsOpenTo(_owner, _combatService, _partyService.LocalPlayerPartyValue));
        _owner.StormLeft = _storm?.Storm is { IsOver: false } storm ? 1 - storm.Answers / (float)storm.Blows.Length : 0;
        HoldAt(_last.Count > 0 ? Clings : 0, Holder.LastStand);
    }

    private void HoldAt(float share, Holder holder)
    {
        if (share > 0 && share >= _owner.Held) (_heldBy, _owner.Held) = (holder, share);
    }

    /// <summary>Nobody is told to hit hard what cannot be hurt before its storm or its last stand.</summary>
    private void AwaitWhatHoldsIt()
    {
        if (_heldBy != Holder.NewPart) GreatBlows.CloseUp(_owner);
        if (_heldBy != Holder.LastStand && _storm?.Storm == null)
            foreach (var part in _parts) part.BeginIfAwaited(); // the storm is the last of them
        if (_heldBy == Holder.LastStand && _waited > SeemsBeaten) GetUp();
        if (_waited > LongestHold) GiveUp();
    }

    private void GetUp()
    {
        if (_stage != Stage.Fights) return;
        _stage = Stage.HasGotUp;
        _combatService.HaveHelpersGiveUp(_owner);
        if (_last.TryPeek(out var first)) first.Call(Breath);
    }

    /// <summary>
    /// It sinks in the very moment of the last answer: nobody strikes a lock when all was done that it had asked for. If nobody has answered
    /// its last blow, that comes again.
    /// </summary>
    private async Task GoOn(Ability last)
    {
        if (!GreatBlows.IsAnnounced(last)) Avenge(last);
        if (_last.Count > 1)
        {
            _last.Dequeue();
            _last.Peek().Call(BetweenBlows);
            return;
        }
        if (!last.WasCalledOff && _repeats < MostRepeats)
        {
            _repeats++;
            _waited = 0;
            HaveOthersWait();
            _last.Peek().Call(Reels);
            return;
        }
        if (!last.WasCalledOff) await Wait.Seconds(Reels);
        if (IsDestroyed || _owner.IsDead || _last.Count > 1) return; // it may have begun anew
        _last.Clear();
        Sink();
    }

    /// <summary>Nobody has ended it while it knelt, and it lets them feel that as soon as it stands again.</summary>
    private void Avenge(Ability getsUp)
    {
        if (_returns == 0) return;
        foreach (var hero in _partyService.LocalPlayerPartyValue?.Members ?? [])
            if (!hero.Stats.IsDead)
                hero.Stats.ModifyHealth(new HealthChangedSource(_owner, -Revenge * hero.Stats.Health) { Ability = getsUp, IgnoreEvasion = true });
    }

    private void Sink()
    {
        Hold();
        _owner.SetHealth(MathF.Min(_owner.Health, Rest * _owner.GetMaxHealth()));
        StandOpen();
    }

    private void StandOpen()
    {
        (_stage, _waited, _owner.AwaitsCardSince) = (Stage.StandsOpen, 0, GameTime.Seconds);
        _owner.ModifyStats(Stat.Stun, 1, isMultiplier: false, modifyBase: false, Patience + LeftToSquad);
        _owner.ModifyShield(-_owner.Shield); // any card ends it
        GreatBlows.Tire(_owner, isWornOut: false);
        _partyService.LocalPlayerPartyValue?.ReadyAll();
    }

    /// <summary>
    /// Cards that strike do it themselves. One that heals or drums does it all the same, as soon as a blow would have come.
    /// </summary>
    private async Task End(Ability card)
    {
        await Wait.Seconds(GreatBlows.SecondsToReach(card, _owner));
        if (IsDestroyed || !_owner.AwaitsCard) return;
        _owner.ModifyHealth(new HealthChangedSource(card.AbilitySource.Stats, -_owner.Health)
        {
            Ability = card,
            AbilitySet = card.AbilitySource,
            AbilityType = card.Type,
            IgnoreDefence = true,
            IgnoreEvasion = true,
        });
    }

    /// <summary>Whether somebody has played one since it kneels, which has yet to arrive.</summary>
    private bool IsCardPlayed() => _partyService.LocalPlayerPartyValue?.Members
        .Any(hero => hero.AbilitySet.Has(card => card.Type.IsCard() && card.BegunAt > _owner.AwaitsCardSince)) == true;

    /// <summary>
    /// Whoever is revived has bought a second chance, and no beaten boss: it has all of its last blows again, whatever it did while the squad lay
    /// there.
    /// </summary>
    private void BeginAnew()
    {
        if (_owner.IsDead) return;
        bool isLast = _stage != Stage.Fights && _storm?.Storm is not { IsOver: false };
        if (isLast) GreatBlows.FindSoonest(_owner)?.Cancel();
        (_stage, _waited, _repeats, _returns, _owner.LeftToCards) = (Stage.Fights, 0, 0, 0, Rest);
        if (!isLast) return;
        _last.Clear();
        foreach (var part in _parts.Where(static part => part.IsLast)) _last.Enqueue(part);
        HaveOthersWait();
        GreatBlows.CloseUp(_owner);
        _owner.ShakeOffDizziness();
        _owner.SetHealth(Clings * _owner.GetMaxHealth());
        GetUp();
    }

    /// <summary>Nobody has ended it, so it fights on.</summary>
    private void Return()
    {
        _returns++;
        _repeats = 0;
        _stage = Stage.Fights;
        HaveOthersWait();
        _last.Enqueue(_parts.First(static part => part.IsLast));
        _last.Enqueue(_parts.Last(static part => part.IsLast));
        GreatBlows.CloseUp(_owner);
        _owner.SetHealth(Clings * _owner.GetMaxHealth());
        GetUp();
    }

    /// <summary>Nothing comes between its last blow and the same one again.</summary>
    private void HaveOthersWait()
    {
        foreach (var part in _parts.Where(static part => !part.IsLast)) part.WaitAtLeast(LongestHold);
    }

    private void LeaveToSquad()
    {
        GiveUp();
        GreatBlows.CloseUp(_owner); // no card is called for any more
        _owner.SetHealth(1);
    }

    private void GiveUp()
    {
        _stage = Stage.IsBeaten;
        _owner.LeftToCards = _owner.Held = _owner.StormLeft = 0;
    }
}
