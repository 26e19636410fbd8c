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
    private const string SeenThrough = "Not twice";

    [Authored] private StopSign? _stopSign;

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

    /// <param name="blows">The next one first. Only one foe wears the sign.</param>
    private void ShowAnswers(Ability[] blows)
    {
        Ability? answered = null;
        List<string> keys = [];
        for (int i = 0; i < _spawnedViewModels.Count; i++)
        {
            var panel = _spawnedViewModels[i];
            var answer = panel.Object.GetBelow<PlayerAbilityButton>()?.Ability;
            bool canAnswer = answer is { AbilitySource.Stats.IsDead: false, State.Phase: AbilityPhase.Idle or AbilityPhase.Cooldown };
            var blow = canAnswer ? Array.Find(blows, blow => GreatBlows.Stops(answer!, blow)) : null;
            string? obstacle = blow != null ? FindObstacle(answer!)
                : canAnswer && Array.Exists(blows, blow => GreatBlows.IsSeenThrough(answer!, blow)) ? SeenThrough : null;
            panel.ShowAnswer(blow != null || obstacle != null, obstacle);
            if (blow == null || obstacle != null) continue;
            answered ??= blow;
            if (answered == blow && i < _abilityKeyBindings.Length) keys.Add(ControlPaths.NameOf(_abilityKeyBindings[i]));
        }
        _stopSign?.Show(answered?.AbilitySource.Stats, string.Join(' ', keys));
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
