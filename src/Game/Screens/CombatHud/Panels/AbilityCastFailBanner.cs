using Engine.Content;
using Engine.Injection;
using Engine.Ui;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>Says why nothing comes of a press.</summary>
public sealed class AbilityCastFailBanner : CastBanner
{
    [Authored] private Label? _text;
    [Authored] private string _characterIsDeadText = "Character defeated";
    [Authored] private string _abilityNotReadyText = "Skill not ready!";
    [Authored] private string _noTargetsInRange = "No targets in range!";
    [Authored] private string _notEnoughManaText = "Too little mana!";

    /// <summary>The same for the first few times of a run: it tells what refills the bar.</summary>
    [Authored] private string _firstNotEnoughManaText = "Too little mana! Plain hits refill it.";

    /// <summary>The same for the first time that the blue bar shows how much the next answer needs.</summary>
    [Authored] private string _notKeptText = "Too little mana! The bar marks what to keep.";

    /// <summary>For whoever was on the way to a great blow that somebody else has stopped.</summary>
    [Authored] private string _sparedText = "Stopped already!";

    /// <summary>For whoever pressed just as a foe began to wait for that.</summary>
    [Authored] private string _surprisedText = "Wait!";

    /// <summary>For whoever would strike only foes whom nothing hurts now. In a great boss's last acts it names the word that does.</summary>
    [Authored] private string _inVainText = "Not yet!";

    /// <summary>For whoever presses a card between two fights, where it would otherwise seem broken.</summary>
    [Authored] private string _restingText = "Not in a fight!";

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly CardAdviceService _cardAdviceService = null!;

    private int _explanationsLeft = 3;
    private bool _hasToldToKeep;

    /// <summary>Other reasons can be seen on the button.</summary>
    public void Show(AbilityAvailabilityState reason)
    {
        string? text = reason switch
        {
            AbilityAvailabilityState.AbilityNotReady => _abilityNotReadyText,
            AbilityAvailabilityState.NoTargetsInRange => _noTargetsInRange,
            AbilityAvailabilityState.NotEnoughMana => FindTextForMana(),
            AbilityAvailabilityState.CharacterIsDead => _characterIsDeadText,
            _ => null,
        };
        if (text != null || _text == null) Show(text);
    }

    public void ShowSpared(BlowAnswer from) => Show(from switch
    {
        BlowAnswer.Wait => _surprisedText,
        BlowAnswer.Strike => GreatBlows.FindOnlyCall(_combatService) is { } call and not BlowAnswer.Wait
            ? $"Only \"{GreatBlows.WordFor(call)}\" now. Card kept!" : _inVainText,
        _ => _sparedText,
    });

    public void ShowResting() => Show(_restingText);

    private string FindTextForMana()
    {
        if (!_hasToldToKeep && _cardAdviceService.FindKeptMana() != null)
        {
            _hasToldToKeep = true;
            return _notKeptText;
        }
        return _explanationsLeft-- > 0 ? _firstNotEnoughManaText : _notEnoughManaText;
    }

    private void Show(string? text)
    {
        _text?.Text = text ?? "";
        Show();
    }
}
