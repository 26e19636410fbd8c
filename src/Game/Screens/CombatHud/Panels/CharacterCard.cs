using Engine.Content;
using Engine.Injection;
using Engine.Objects;
using R3;
using Talvik.Abilities;
using Talvik.Common.Objects;
using Talvik.Counters;
using Talvik.Encounters;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// What happens to a hero of the party: the status effects on them, their treats, their shield, who has felled them, and the passive abilities that
/// answer.
/// </summary>
public sealed class CharacterCard : Behaviour
{
    [Authored] private StatusEffectDisplay? _statusEffectDisplay;
    [Authored] private ShieldStrip? _shield;
    [Authored] private FallNews? _fallNews;

    /// <summary>
    /// What does the hero good until the run ends. It is seen between the fights, when the card has nothing to say. In them whatever brings back cards
    /// sooner stands beside their seconds.
    /// </summary>
    [Authored] private TreatPoolViewModel? _treats;
    [Authored] private PassiveTriggerPopup? _passivePopupTemplate;

    /// <summary>In which passive popups appear. Left out, it is the card itself.</summary>
    [Authored] private SceneObject? _passiveTriggerPopupSpawnPoint;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly EncounterService _encounterService = null!;
    [Inject] private readonly ValueTrackerService _valueTrackerService = null!;

    private readonly CompositeDisposable _disposables = [];
    private PassiveTriggerPopup? _popup;

    public void Setup(Character character)
    {
        _disposables.Clear();
        _statusEffectDisplay?.Setup(character.Stats);
        _shield?.Setup(character.Stats);
        _fallNews?.Setup(character.Stats);
        var counts = character.AbilitySet.UsualCard?.ObservePhase()
            .CombineLatest(character.Stats.ObserveIsDead(), static (phase, dead) => phase == AbilityPhase.Cooldown && !dead) ?? Observable.Return(false);
        _disposables.Add(character.ObserveTreats.CombineLatest(_encounterService.ObserveInEvent, counts.DistinctUntilChanged(),
                static (treats, inFight, counts) => inFight ? treats.FindAll(treat => counts && treat.Stat == Stat.AbilityCooldownSpeed) : treats)
            .Subscribe(treats => _treats?.Model = treats));
        foreach (var passive in character.AbilitySet.Abilities.OfType<PassiveAbility>().Where(IsNew)
            .Where(passive => !character.Config.Attacks.Any(inborn => inborn.Name == passive.Name)))
            _disposables.Add(passive.ObservePhase().Where(static phase => phase == AbilityPhase.Casting)
                .Subscribe(_ => OnPassiveTrigger(passive)));
    }

    public void OnPassiveTrigger(PassiveAbility passive)
    {
        // players look there for what to do: the next time will do
        if (_passivePopupTemplate == null || !IsNew(passive) || GreatBlows.IsAnyWoundUp(_combatService)) return;
        var place = _passiveTriggerPopupSpawnPoint ?? Object;
        if (_popup.Exists()) _popup.Object.Destroy(); // two would lie on each other
        else if (place != Object && place.Children.Any(static news => news.Active)) return; // what others do to the hero matters more
        _popup = _passivePopupTemplate.Copy(place);
        _popup.Setup(passive, destroyOnFinish: true);
        _valueTrackerService.UpdateValue(Told(passive), 1, updateSave: false);
    }

    /// <summary>Whoever has learnt something sees it work once. Told each time it would hide what asks for something.</summary>
    private bool IsNew(PassiveAbility passive) => _valueTrackerService.GetValue(Told(passive)) == 0;

    private static string Told(PassiveAbility passive) => TrackerKeyConstants.SeeSkill + passive.Name;

    protected override void OnDestroyed() => _disposables.Dispose();
}
