using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Ui;
using Engine.Values;
using R3;
using Talvik.Abilities;
using Talvik.Common.Text;
using Talvik.Common.Tween;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Roster;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Names the card that was just played beside its hero's portrait, and tells behind that all that came of it, as one sum. Over the fighters nothing
/// is written: there it is seen. There is one at a time, for nobody reads two.
/// </summary>
public sealed class AbilityCastSuccessBanner : CastBanner
{
    /// <summary>Seconds after which nobody thinks of the press any more.</summary>
    private const float Aftermath = 4;

    [Authored] private Label? _abilityName;
    [Authored] private Image? _abilityIcon;
    [Authored] private Image? _characterIcon;
    [Authored] private Image? _characterPortrait;

    /// <summary>Takes the colour of the hero's clique.</summary>
    [Authored] private Image? _background;

    /// <summary>How many are dizzy, say. Seen only if there is any.</summary>
    [Authored] private Label? _news;

    /// <summary>All that foes have lost, or what friends have got back. Shields count for great tricks.</summary>
    [Authored] private Label? _sum;
    [Authored] private Colour _harmColour = Colour.White, _helpColour = Colour.White;

    /// <summary>Tells what foes have lost in place of the sum, and where they stand.</summary>
    [Authored] private TrickSum? _besideFoe;

    /// <summary>A great moment: no usual card takes its place.</summary>
    [Authored] private bool _isGreat;

    /// <summary>Played each time that the sum grows.</summary>
    [Authored] private AbstractTweener? _growth;

    [Inject] private readonly CombatService _combatService = null!;

    private Ability? _ability;
    private int _dizzy;
    private bool _isTold;
    private float _taken, _healed;

    /// <summary>When its card was played.</summary>
    public double Begun { get; private set; } = double.NegativeInfinity;

    /// <param name="news">What else comes of it at once.</param>
    public void Show(BaseStats maker, Ability ability, string news = "")
    {
        var face = maker.ComponentCache.GetCachedComponent<EntityConfig>()?.Icon;
        _characterIcon?.Sprite = face;
        _characterPortrait?.Sprite = face;
        if (_background != null && maker.Type is { } element) _background.Colour = element.Colour;
        Show(ability, news);
    }

    public void Show(Ability ability, string news = "")
    {
        _abilityName?.Text = ability.Name;
        _abilityIcon?.Sprite = ability.Icon;
        _sum?.Object.Active = false;
        (_ability, Begun, _dizzy, _taken, _healed, _isTold) = (ability, GameTime.Seconds, 0, 0, 0, false);
        ShowNews(news);
        ShowAlone();
    }

    /// <summary>Whether what this ability does belongs to its sum.</summary>
    public bool IsAbout(Ability? ability) => ability != null && ability == _ability && GameTime.Seconds - Begun < Aftermath;

    protected override void OnStarted()
    {
        base.OnStarted();
        Keep(_combatService.OnHealthChanged.Where(change => IsAbout(change.Source.Ability) || ComesAlong(change)).Subscribe(Add));
        Keep(_combatService.OnHealthChanged.Where(ShareOfBar.FellsLeader).Subscribe(_ => Leave()));
        if (_isGreat) Keep(_combatService.OnShielded.Where(news => IsAbout(news.By)).Subscribe(news =>
        {
            _healed += news.Strength;
            ShowSum();
        }));
        Keep(_combatService.OnMadeDizzy.Where(news => IsAbout(news.By) && !news.Target.IsPlayer()).Subscribe(_ =>
        {
            if (++_dizzy <= 1) return;
            ShowNews($"Dizzy x{_dizzy}");
            ShowAlone();
        }));
    }

    /// <summary>Some heal by what they have learnt to do with each card.</summary>
    private bool ComesAlong(HealthChangedEvent change) => IsAbout(_ability) && change is { Delta: > 0, Source.Ability: PassiveAbility learnt }
        && learnt.AbilitySource == _ability!.AbilitySource
        && learnt.PassiveTriggerModule is AbilityOnCastAbilityTriggerModule trigger && trigger.Follows(_ability);

    private void Leave()
    {
        _ability = null;
        _besideFoe?.Leave();
        Hide();
    }

    private void ShowNews(string news)
    {
        _news?.Text = news;
        _news?.Object.Active = news != "";
    }

    private void Add(HealthChangedEvent change)
    {
        bool isFirst = _taken <= 0;
        if (change.Target.IsPlayer()) _healed += MathF.Max(0, change.Delta);
        else if (!IsBesideThePoint(change.Source)) _taken += HarmOf(change);
        if (_besideFoe == null || change.Target.IsPlayer()) ShowSum();
        else if (_taken > 0) _besideFoe.Tell(change, _taken, isFirst);
        if (_isGreat && change.Source.IsDoubled) ShowNews("Double!"); // or nobody could do it again
    }

    private void ShowSum()
    {
        float taken = _besideFoe == null ? _taken : 0;
        if (_sum == null || _healed + taken <= 0) return;
        _sum.Object.Active = true;
        (_sum.Text, _sum.Colour) = _healed > taken ? ($"+{NumberTexts.Up(_healed)}", _helpColour) : (NumberTexts.Up(taken), _harmColour);
        if (!_isGreat || !_isTold) ShowAlone(); // a large one is soon gone, however long its trick goes on
        _growth?.Play();
    }

    /// <summary>
    /// As hard as the card hits, also where less was left to take. Of whoever still stands no more counts than was taken, nor while nothing hurts a
    /// boss: players compare the sum with the bar.
    /// </summary>
    private float HarmOf(HealthChangedEvent hit) => hit.Target.IsDead && !_combatService.IsAnyBeyondHarm ? hit.ToldHarm : hit.ToldLoss;

    /// <summary>
    /// Usual cards of tanks make foes dizzy, and those of healers heal. What they take besides is little, or bursts, which is told beside the foe.
    /// What a boss loses by a tank's right answer is not.
    /// </summary>
    private static bool IsBesideThePoint(HealthChangedSource source) => !source.HitsOpening
        && source.Ability is { AbilitySource.Character.Config.Role: not CharacterRole.DPS and var role } card && card.Type.IsUsualCard()
        && !(source.IsCertain && role == CharacterRole.Tank);

    /// <summary>Something has come of the card, and not only its name is told.</summary>
    private bool HasResult => _taken + _healed + _dizzy > 0;

    /// <summary>
    /// In place of a lesser or an earlier one. A mere name does not drive out a sum, and a first result does, however late it comes: so each of two
    /// cards is told.
    /// </summary>
    private void ShowAlone()
    {
        foreach (var part in Object.Parent!.Children)
        {
            if (part.Get<AbilityCastSuccessBanner>() is not { } other || other == this) continue;
            if (!other.Object.Active)
            {
                if (HasResult) other._besideFoe?.Leave();
                continue;
            }
            if (other._isGreat == _isGreat ? other.HasResult && (!HasResult || (_isTold && other.Begun > Begun)) : other._isGreat) return;
            other.Hide();
        }
        _isTold = HasResult;
        Show();
    }
}
