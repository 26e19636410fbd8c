using Engine.Content;
using Engine.Injection;
using Engine.Input;
using Engine.Loop;
using Engine.Objects;
using Talvik.Abilities;
using Talvik.Fight;
using Talvik.Stats;
using Talvik.StatusEffects;

namespace Talvik.Screens.CombatHud;

// While a foe winds up a great blow it wears a clock, the cards that answer it say how, and the foe wears their keys. If that works the foe
// stands open for some seconds, and the cards that strike it say so. Whatever has to be answered goes first.
public sealed partial class CombatCharacterPanelLayout
{
    private const float BetweenLooks = 0.1f;

    /// <summary>Seconds that an answer may still fly once its cast is over.</summary>
    private const float Flight = 0.8f;

    /// <summary>Seconds for which "Stopped!" stands over a foe before its opening does.</summary>
    private const float Cheer = 1.4f;

    private const string Stops = "Stop!", Heals = "Heal!", Hits = "Hit!", HitsAll = "All!", Waits = "Wait!", SeenThrough = "Not twice", Shielded = "Shield", Open = "Open";

    [Authored] private StopSign[] _stopSigns = [];
    [Authored] private StopSign? _openSign;

    /// <summary>Cheers over whoever was just stopped. No other word stands beside it.</summary>
    [Authored] private SceneObject? _cheer;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject("offGuard")] private readonly StatusEffectConfig _offGuard = null!;

    /// <summary>When each blow was last seen to be as good as stopped.</summary>
    private readonly Dictionary<Ability, double> _answered = [];

    private float _nextLook;
    private bool _answersAreShown;
    private BaseStats? _openFoe;

    protected override void OnFrame()
    {
        _nextLook -= GameTime.RealDelta;
        if (_nextLook > 0) return;
        _nextLook = BetweenLooks;
        bool isAsked = GreatBlows.IsAnyWoundUp(_combatService);
        bool isTold = isAsked || IsAnyTrickKnown();
        ShowOpening(isAsked ? null : FindOpenFoe());
        if (isTold || _answersAreShown) ShowAnswers([.. GreatBlows.FindWoundUp(_combatService).OrderBy(static blow => blow.RemainingCharge)]);
        if (!isAsked) _answered.Clear();
        _answersAreShown = isTold;
    }

    private bool IsAnyTrickKnown()
    {
        foreach (var foe in _combatService.ActiveEnemies)
            if (!foe.IsDead && GreatBlows.WarinessOf(foe) is { KnowsTrick: true }) return true;
        return false;
    }

    /// <summary>The one that was stopped last: more than one moment at a time would be none.</summary>
    private BaseStats? FindOpenFoe()
    {
        BaseStats? open = null;
        float longest = 0;
        foreach (var foe in _combatService.ActiveEnemies)
            if (!foe.IsDead && GreatBlows.FindOpening(foe) is { } opening && opening.DurationLeft > longest) (open, longest) = (foe, opening.DurationLeft);
        return open;
    }

    private void ShowOpening(BaseStats? foe)
    {
        if (foe == null && _openFoe == null) return;
        _openFoe = foe;
        if (foe == null)
        {
            foreach (var panel in _spawnedViewModels) panel.ShowOpening(false);
            _openSign?.Show(foe: null);
            return;
        }
        string? keys = null;
        var ready = _spawnedViewModels.ConvertAll(static panel => panel.Ability is { AbilitySource.Stats.IsDead: false } ability && FindObstacle(ability) == null ? ability : null);
        int stoppers = 0;
        foreach (var card in ready)
            if (card != null && GreatBlows.CanStop(card, foe)) stoppers++;
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            // The last card that stops the next great blow is better kept.
            bool strikes = ready[i] is { } ability && (stoppers > 1 || !GreatBlows.CanStop(ability, foe)) && GreatBlows.UsesOpening(ability, foe);
            _spawnedViewModels[i].ShowOpening(strikes);
            if (strikes) keys = WithKeyOf(i, keys);
        }
        float left = GreatBlows.FindOpening(foe)!.DurationLeft / (_offGuard.Duration - Cheer);
        _openSign?.Show(left <= 1 && _cheer is not { Active: true } ? foe : null, left, Open, keys);
    }

    /// <summary>Whoever has answered a blow is not asked for a second card.</summary>
    private bool IsUnanswered(Ability blow)
    {
        if (GreatBlows.IsAnswered(blow, _partyService.LocalPlayerPartyValue?.Members ?? [])) _answered[blow] = GameTime.Seconds;
        return !_answered.TryGetValue(blow, out double last) || GameTime.Seconds - last > Flight;
    }

    /// <param name="blows">The next one first. Each foe wears a sign, as far as there are any.</param>
    private void ShowAnswers(Ability[] blows)
    {
        string?[] words = new string?[_stopSigns.Length], keys = new string?[_stopSigns.Length];
        bool[] areAsked = Array.ConvertAll(blows, IsUnanswered), canBeHealed = Array.ConvertAll(blows, CanHeal);
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var panel = _spawnedViewModels[i];
            var ability = panel.Ability;
            bool canAnswer = ability is { AbilitySource.Stats.IsDead: false, State.Phase: AbilityPhase.Idle or AbilityPhase.Cooldown };
            (string? Word, string? Obstacle)[] answers = canAnswer ? [.. blows.Select((blow, j) => areAsked[j] ? FindAnswer(ability!, blow, canBeHealed[j]) : default)] : [];
            string? word = Array.Find(answers, static answer => answer.Word != null).Word;
            if (word == Hits && answers.Count(static answer => answer.Word == Hits) > 1) word = HitsAll;
            string? obstacle = Array.Find(answers, static answer => answer.Obstacle != null).Obstacle;
            // It stays between the blows too, so that players can plan who stops the next one.
            if (ability is { AbilitySource.Stats.IsDead: false } && IsSeenThrough(ability)) obstacle ??= SeenThrough;
            panel.ShowAnswer(word, word == null ? obstacle : null, heals: word == Heals);
            for (int j = 0; j < Math.Min(answers.Length, _stopSigns.Length); j++)
            {
                if (answers[j].Word == null) continue;
                words[j] = answers[j].Word == Hits ? word : answers[j].Word;
                keys[j] = WithKeyOf(i, keys[j]);
            }
        }
        foreach (var (i, sign) in _stopSigns.Index())
        {
            if (i >= blows.Length)
            {
                sign.Show(foe: null);
                continue;
            }
            // Of a bunch that strikes together only the first has words.
            var answer = GreatBlows.AnswerTo(blows[i]);
            bool hasWords = i == 0 || answer != BlowAnswer.Strike || GreatBlows.AnswerTo(blows[i - 1]) != BlowAnswer.Strike;
            sign.Show(blows[i].AbilitySource.Stats, blows[i].RemainingCharge / blows[i].CastTime,
                answer == BlowAnswer.Wait ? Waits : hasWords ? words[i] : null, hasWords ? keys[i] : null, answer);
        }
    }

    /// <summary>Whether a card could be pressed now that heals whom the blow is aimed at.</summary>
    private bool CanHeal(Ability blow) => GreatBlows.AnswerTo(blow) == BlowAnswer.Heal && _spawnedViewModels.Exists(panel =>
        panel.Ability is { AbilitySource.Stats.IsDead: false } ability && FindObstacle(ability) == null && GreatBlows.Suits(ability, blow));

    private string? WithKeyOf(int card, string? keys) =>
        card < _abilityKeyBindings.Length ? $"{keys} {ControlPaths.NameOf(_abilityKeyBindings[card])}".Trim() : keys;

    private bool IsSeenThrough(Ability ability) =>
        _combatService.ActiveEnemies.Any(foe => !foe.IsDead && GreatBlows.WarinessOf(foe)?.HasSeenThrough(ability) == true);

    /// <summary>What only helps to stop a blow needs no excuse when it cannot be used now.</summary>
    /// <param name="canBeHealed">Somebody else's card does better than to make the blow's maker dizzy.</param>
    private static (string? Word, string? Obstacle) FindAnswer(Ability ability, Ability blow, bool canBeHealed)
    {
        string? obstacle = FindObstacle(ability);
        var wanted = GreatBlows.AnswerTo(blow);
        if (wanted == BlowAnswer.Wait) return (null, obstacle == null && GreatBlows.Provokes(ability, blow.AbilitySource.Stats!) ? Waits : null);
        if (GreatBlows.Suits(ability, blow)) return (obstacle == null ? wanted == BlowAnswer.Heal ? Heals : Hits : null, obstacle);
        if (canBeHealed) return default;
        if (GreatBlows.Stops(ability, blow)) return (obstacle == null ? Stops : null, obstacle);
        if (GreatBlows.ClearsTheWay(ability, blow)) return (obstacle == null ? Hits : null, null);
        if (!GreatBlows.WouldStop(ability, blow)) return default;
        return (null, GreatBlows.WarinessOf(blow.AbilitySource.Stats!)!.HasSeenThrough(ability) ? SeenThrough : Shielded);
    }

    /// <summary>What keeps a hero from casting, in a word. A strike that has just begun gives way, so it is none.</summary>
    private static string? FindObstacle(Ability answer) => answer switch
    {
        { AbilitySource.Stats.IsIncapacitated: true } => "Dizzy",
        { State.Phase: not AbilityPhase.Idle } => "Not yet",
        { IsAffordable: false } => "No mana",
        _ => null,
    };
}
