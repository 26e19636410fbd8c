using Engine.Content;
using Engine.Injection;
using Engine.Input;
using Engine.Loop;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

// While a foe winds up a great blow, the cards that stop it say so, and the foe wears their keys.
public sealed partial class CombatCharacterPanelLayout
{
    private const float BetweenLooks = 0.1f;
    private const string Stops = "Stop!", Hits = "Hit!", SeenThrough = "Not twice", Shielded = "Shield";

    [Authored] private StopSign[] _stopSigns = [];

    [Inject] private readonly CombatService _combatService = null!;

    private float _nextLook;
    private bool _answersAreShown;

    protected override void OnFrame()
    {
        _nextLook -= GameTime.RealDelta;
        if (_nextLook > 0) return;
        _nextLook = BetweenLooks;
        bool isAsked = GreatBlows.IsAnyWoundUp(_combatService);
        if (isAsked || _answersAreShown) ShowAnswers([.. GreatBlows.FindWoundUp(_combatService).OrderBy(static blow => blow.RemainingCharge)]);
        _answersAreShown = isAsked;
    }

    /// <param name="blows">The next one first. Each foe wears a sign, as far as there are any.</param>
    private void ShowAnswers(Ability[] blows)
    {
        string[] words = new string[_stopSigns.Length], keys = new string[_stopSigns.Length];
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var panel = _spawnedViewModels[i];
            var ability = panel.Object.GetBelow<PlayerAbilityButton>()?.Ability;
            bool canAnswer = ability is { AbilitySource.Stats.IsDead: false, State.Phase: AbilityPhase.Idle or AbilityPhase.Cooldown };
            var answers = canAnswer ? Array.ConvertAll(blows, blow => FindAnswer(ability!, blow)) : [];
            string? word = Array.Find(answers, static answer => answer.Word != null).Word;
            panel.ShowAnswer(word, word == null ? Array.Find(answers, static answer => answer.Obstacle != null).Obstacle : null);
            for (int j = 0; j < Math.Min(answers.Length, _stopSigns.Length); j++)
            {
                if (answers[j].Word == null || i >= _abilityKeyBindings.Length) continue;
                words[j] = answers[j].Word!;
                keys[j] = $"{keys[j]} {ControlPaths.NameOf(_abilityKeyBindings[i])}".Trim();
            }
        }
        foreach (var (i, sign) in _stopSigns.Index())
            sign.Show(words[i] == null ? null : blows[i].AbilitySource.Stats, words[i] ?? "", keys[i] ?? "");
    }

    /// <summary>What only helps to stop a blow needs no excuse when it cannot be used now.</summary>
    private static (string? Word, string? Obstacle) FindAnswer(Ability ability, Ability blow)
    {
        string? obstacle = FindObstacle(ability);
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
