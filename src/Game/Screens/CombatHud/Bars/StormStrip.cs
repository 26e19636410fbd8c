using Engine.Content;
using Engine.Injection;
using Engine.Loop;
using Engine.Objects;
using Engine.Ui;
using R3;
using Talvik.Abilities;
using Talvik.Fight;

namespace Talvik.Screens.CombatHud;

/// <summary>
/// Names on a great boss's bar what the boss hurts everybody with, and how to end it: a word for each blow that has to be answered. Then it tells that it
/// is over. Wherever the bar stands still it says why.
/// </summary>
public sealed class StormStrip : Behaviour
{
    /// <summary>Seconds for which it tells that the storm is over.</summary>
    private const float Triumph = 3;

    /// <summary>How much is seen of a word while its blow is not wound up.</summary>
    private const float Later = 0.6f;

    [Authored(Required = true)] private SceneObject _root = null!;
    [Authored(Required = true)] private Image _sign = null!;
    [Authored(Required = true)] private Label _name = null!;
    [Authored] private Step[] _steps = [];

    /// <summary>The ground of a word, in the order of <see cref="BlowAnswer"/>.</summary>
    [Authored] private Sprite[] _grounds = [];

    /// <summary>The ground of what was done.</summary>
    [Authored] private Sprite? _doneGround;

    [Authored(Required = true)] private SceneObject _over = null!;

    /// <summary>Lies over the boss's health while the storm shelters that, or while nothing takes any more of it before the boss has done something.</summary>
    [Authored(Required = true)] private SceneObject _shelter = null!;

    /// <summary>Tells that only a card takes the rest.</summary>
    [Authored(Required = true)] private SceneObject _lastCard = null!;

    /// <summary>The bar of whoever is told about.</summary>
    [Authored(Required = true)] private EntityHealthBar _healthBar = null!;

    /// <summary>Makes room for the storm's name.</summary>
    [Authored(Required = true)] private SceneObject _level = null!;

    [Inject] private readonly CombatService _combatService = null!;

    private Storm? _storm;
    private float _timeLeft;

    protected override void OnStarted() => Keep(Storm.Observe(_combatService).Subscribe(Show));

    protected override void OnFrame()
    {
        if (_storm is { IsOver: true })
            _timeLeft -= MathF.Min(GameTime.Delta, GameTime.RealDelta); // a faster game leaves no less time to read, a paused one all of it
        _root.Active = _timeLeft > 0;
        _level.Active = !_root.Active;
        _shelter.Active = _healthBar.Owner is { IsDead: false, IsHeld: true } || _storm is { IsOver: false };
        _lastCard.Active = _healthBar.Owner is { AwaitsCard: true };
        if (_storm == null) return;
        for (int i = 0; i < _steps.Length; i++)
            _steps[i].Group.Alpha = _storm.Blows[i].Phase == AbilityPhase.Casting || _steps[i].Done.Active ? 1 : Later;
    }

    private void Show(Storm? storm)
    {
        _storm = storm;
        _timeLeft = storm == null ? 0 : Triumph;
        if (storm == null) return;
        (_sign.Sprite, _sign.Colour) = (storm.Mark.EffectIcon, storm.Mark.TextColor);
        _name.Text = storm.Mark.EffectName;
        _over.Active = storm.IsOver;
        foreach (var (place, step) in _steps.Index())
        {
            step.Ground.Object.Active = !storm.IsOver;
            bool isDone = storm.Answered.Contains(storm.Blows[place]);
            (step.Done.Active, step.Word.Object.Active) = (isDone, !isDone);
            var answer = GreatBlows.KindOf(storm.Blows[place]);
            (step.Word.Text, step.Ground.Sprite) = (CombatCharacterPanelLayout.SignFor(answer), isDone ? _doneGround : _grounds[(int)answer]);
        }
    }

    /// <summary>One of the blows.</summary>
    public sealed class Step
    {
        public CanvasGroup Group = null!;
        public Image Ground = null!;
        public Label Word = null!;
        public SceneObject Done = null!;
    }
}
