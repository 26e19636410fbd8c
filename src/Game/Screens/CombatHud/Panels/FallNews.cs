using Engine.Content;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Entities;
using Talvik.Fight;
using Talvik.Stats;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Tells on the card of a fallen hero why they fell, for as long as they lie there: who did it, and what nobody had done about it. What they lose
/// before that is seen on their bar, and what the whole squad loses to a great blow is told once, with the mistake.
/// </summary>
public sealed class FallNews : Behaviour
{
    /// <summary>
    /// Seconds for which a wound may be the reason. Whoever lost nearly all to a great blow did not fall to the scratch after it, but they did if
    /// players have answered something else since.
    /// </summary>
    private const float Recent = 3;

    /// <summary>Seen while there is something to tell.</summary>
    [Authored(Required = true)] private SceneObject _root = null!;
    [Authored(Required = true)] private Image _portrait = null!;
    [Authored(Required = true)] private Label _words = null!;

    private readonly CompositeDisposable _disposables = [];
    private readonly List<Wound> _wounds = [];

    public void Setup(BaseStats hero)
    {
        _disposables.Clear();
        _wounds.Clear();
        _disposables.Add(hero.OnHealthChanged.Where(static change => change.Lost > 0).Subscribe(Follow));
        _disposables.Add(hero.OnResurrected.Subscribe(_ =>
        {
            _wounds.Clear();
            _root.Active = false;
        }));
    }

    protected override void OnCreated() => _root.Active = false;

    protected override void OnDestroyed() => _disposables.Dispose();

    private void Follow(HealthChangedEvent change)
    {
        _wounds.RemoveAll(static wound => GameTime.Seconds - wound.At > Recent);
        var source = change.Source;
        var foe = source.StatusEffect == null && source.Maker != change.Target ? source.Maker : null;
        if (foe != null || source.StatusEffect != null) _wounds.Add(new(ReasonOf(source), foe, change.Lost, GameTime.Seconds));
        if (!change.Target.IsDead || _wounds.Count == 0 || !Object.ActiveInScene) return; // what happened before there were cards is no news
        var worst = _wounds.GroupBy(static wound => wound.Reason).MaxBy(static alike => alike.Sum(static wound => wound.Lost))!;
        _words.Text = worst.Key;
        _portrait.Sprite = worst.Last().By is { IsDestroyed: false } by ? by.ComponentCache.GetCachedComponent<EntityConfig>()?.Icon : null;
        _portrait.Object.Active = _portrait.Sprite != null;
        _root.Active = true;
    }

    private static string ReasonOf(HealthChangedSource source) => source switch
    {
        { StatusEffect: { } effect } => effect.EffectName,
        { Ability: { } blow } when GreatBlows.IsAnnounced(blow) => GreatBlows.WordForMissed(blow),
        _ => "Plain hits",
    };

    private readonly record struct Wound(string Reason, BaseStats? By, float Lost, double At);
}
