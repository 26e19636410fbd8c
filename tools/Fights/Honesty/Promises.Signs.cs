using Engine.Loop;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Entities;
using Talvik.Roster;
using Talvik.Screens.CombatHud;
using Talvik.Stats;

namespace Fights.Honesty;

// What signs and words over the fighters say.
internal sealed partial class Promises
{
    /// <summary>Seconds in which a sign may blink, of a clock that nobody misses, and of one that has hardly begun.</summary>
    private const float Blink = 0.2f, Sliver = 1, MostlyFull = 2.5f;

    /// <summary>When each sign over a foe was last seen: one for its great blow, one for its opening.</summary>
    private readonly Dictionary<(BaseStats Foe, bool IsOpening), float> _seen = [];

    /// <summary>Whose great blow was announced before it began, by their names: foes of a kind strike together.</summary>
    private readonly Dictionary<string, double> _foretold = [];

    /// <summary>The foe over whom "Hit hard!" stood at the last look, for how much longer, and whether a card has struck it then.</summary>
    private (BaseStats Foe, float Left, bool IsUsed)? _open;

    /// <summary>The great blow that was stopped last, or whose maker fell meanwhile.</summary>
    private Ability? _stopped;
    private string? _praise;
    private float _lastAsked, _lastDug = float.NegativeInfinity;
    private bool _isWordShared;

    private void LookAtSigns()
    {
        foreach (var foe in _combat.ActiveEnemies)
            if (GreatBlows.FindForetold(foe) != null) _foretold[foe.Name] = GameTime.Seconds;
        OpenMeansOpen();
        EachWordOnce();
        foreach (var sign in _calls)
        {
            if (!Speaks(sign) || sign.Who is not { IsDead: false } foe || _fight.IsHero(foe)) continue;
            var seen = (foe, IsOpening(sign));
            if (_fight.Seconds - _seen.GetValueOrDefault(seen, float.NegativeInfinity) > Blink) Appear(foe, IsOpening(sign));
            _seen[seen] = _fight.Seconds;
        }
    }

    /// <summary>Foes of one kind may: they stop together. Nobody can say which of two others a card is meant for.</summary>
    private void EachWordOnce()
    {
        var same = _answers.Dangers.Where(static danger => danger is { IsOpen: true, Call: not BlowAnswer.Wait })
            .GroupBy(static danger => danger.Call)
            .FirstOrDefault(static word => word.DistinctBy(static danger => danger.Blow.AbilitySource.Stats!.Name).Count() > 1);
        if (same != null && !_isWordShared)
            Note(Promise.EachWordOnce, $"{same.Key}: {string.Join(" and ", same.Select(static danger => NameOf(danger.Blow)))}");
        _isWordShared = same != null;
    }

    /// <summary>Of the word over an open foe only a fist is left while another one asks for something.</summary>
    private static bool Speaks(StopSign sign) => sign.Enabled && sign.Object.Find("tag/word") is { Active: true };

    private static bool IsOpening(StopSign sign) => sign.Object.Name is "open" or "finish";

    private void Appear(BaseStats foe, bool isOpening)
    {
        if (isOpening)
        {
            TimeToAct(foe, "Hit hard!", foe.AwaitsCard ? ToAct : LeftOpen(foe));
            HitIsPaidFor(foe);
        }
        else if (GreatBlows.FindWoundUp(_combat).Where(blow => blow.AbilitySource.Stats == foe)
            .MinBy(static blow => blow.RemainingCharge) is { } blow)
        {
            TimeToAct(foe, blow.Name, blow.RemainingCharge);
            SomeCardActs(foe, blow);
        }
    }

    /// <summary>That mana comes when a foe begins to stand open. Whoever has pressed a card since, before the sign, has spent it.</summary>
    private void HitIsPaidFor(BaseStats foe)
    {
        double since = GameTime.Seconds - (GreatBlows.FindOpening(foe)?.Age ?? 0);
        if (_pressed.Any(card => card.ManaCost > 0 && card.BegunAt > since)) return;
        var cards = _fight.Heroes.Where(static hero => !hero.Stats.IsIncapacitated).Select(static hero => hero.AbilitySet.Card).OfType<Ability>();
        Ability[] ready = [.. cards.Where(card => card.Phase == AbilityPhase.Idle && GreatBlows.UsesOpening(card, foe, _combat))];
        if (ready.Length > 0 && !Array.Exists(ready, static card => card.IsAffordable))
            Note(Promise.HitIsPaidFor, $"{foe.Name}, {_fight.Party.Mana:f0} mana");
    }

    private static float LeftOpen(BaseStats foe) => GreatBlows.FindOpening(foe)?.DurationLeft ?? 0;

    /// <summary>Also if it comes back: nobody answers the last sliver of a clock.</summary>
    private void TimeToAct(BaseStats foe, string word, float left)
    {
        if (left < ToAct - Blink) Note(Promise.TimeToAct, $"{foe.Name}, {word}, {left:f1} s");
    }

    /// <summary>Whoever was told of it before, and has spent the card since, bears the blow. So does a squad of which only healers stand.</summary>
    private void SomeCardActs(BaseStats foe, Ability blow)
    {
        const float Ahead = 8;
        bool wasForetold = GameTime.Seconds - _foretold.GetValueOrDefault(foe.Name, double.NegativeInfinity) < Ahead;
        if (!wasForetold && Array.Exists(_fight.Heroes, hero => !hero.Stats.IsDead && GreatBlows.IsMeantFor(hero, blow))
            && GreatBlows.IsHopeless(blow, _fight.Heroes)) Note(Promise.SomeCardActs, NameOf(blow));
    }

    /// <summary>
    /// Players have earned that moment. Only a card that uses it or its clock may end it, near its end also another foe's call, and what begins
    /// with a great boss.
    /// </summary>
    private void OpenMeansOpen()
    {
        if (_open is ({ } before, var left, false) && left > Sliver && EnemyConfig.Of(before) is not { IsBoss: true }
            && (before.IsSheltered || GreatBlows.FindWoundUp(_combat).Any(blow => blow.AbilitySource.Stats == before || left > MostlyFull)))
        {
            Note(Promise.OpenMeansOpen, $"{before.Name}, {left:f1} s");
            _open = (before, left, true);
        }
        var foe = _calls.Find(static sign => Speaks(sign) && IsOpening(sign))?.Who;
        _open = foe is { IsDead: false, AwaitsCard: false } ? (foe, LeftOpen(foe), _open is var (last, _, isUsed) && last == foe && isUsed) : null;
    }

    /// <summary>
    /// Since the blow began: "Healed!" needs a healer or a potion, "Broken!" a striker while any stands, "Freed!" somebody who was sent to dig, and
    /// all others somebody's card. A great trick does all of it.
    /// </summary>
    private void PraiseIsEarned()
    {
        if (Array.Exists(_fight.Heroes, static hero => hero.Digs != null)) _lastDug = _fight.Seconds;
        string? praise = Read("stopped");
        if (praise == _praise) return;
        _praise = praise;
        if (praise is null or "Well waited!") return;
        bool isEarned = praise == "Freed!" ? _fight.Seconds - _lastDug < News : _pressed.Any(card => card.BegunAt > _stopped?.BegunAt && praise switch
        {
            _ when card.Type == AbilityType.SuperchargeAbility => true,
            "Healed!" => card.AbilitySource.Character is not { Config.Role: not CharacterRole.Healer },
            "Broken!" => card.AbilitySource.Character is not { Config.Role: not CharacterRole.DPS }
                || !Array.Exists(_fight.Heroes, static hero => hero is { Stats.IsDead: false, Config.Role: CharacterRole.DPS }),
            _ => true,
        });
        if (!isEarned) Note(Promise.PraiseIsEarned, $"{praise} {(_stopped == null ? "" : NameOf(_stopped))}");
    }

    /// <summary>A sign over somebody, a mark on a card, or a word there. "Soon" is one: players choose whether to keep that card.</summary>
    private void SomethingToDo()
    {
        bool isAny = _calls.Exists(static sign => sign.Enabled) || _cards.Exists(static card =>
            card.Advice.Says is not (CardSays.Nothing or CardSays.Known or CardSays.InVain));
        if (!isAny) return;
        if (_fight.Seconds - _lastAsked > Empty) Note(Promise.SomethingToDo, $"{_fight.Seconds - _lastAsked:f1} s");
        _lastAsked = _fight.Seconds;
    }
}
