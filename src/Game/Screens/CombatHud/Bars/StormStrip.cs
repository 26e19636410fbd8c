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
/// Names on a great boss's bar what has to be answered before the boss falls: the blows of its storm, a word for each, and then that of its last
/// stand, beside the ticks for what was done. Wherever the bar stands still it says why.
/// </summary>
public sealed class StormStrip : Behaviour
{
    /// <summary>Seconds for which all blows of the storm are seen to be done.</summary>
    private const float Triumph = 3;

    /// <summary>How much is seen of a word while its blow is not wound up.</summary>
    private const float Later = 0.6f;

    [Authored(Required = true)] private SceneObject _root = null!;

    /// <summary>Of the storm.</summary>
    [Authored(Required = true)] private Image _sign = null!;
    [Authored(Required = true)] private Label _name = null!;
    [Authored] private Step[] _steps = [];

    /// <summary>The ground of a word, in the order of <see cref="BlowAnswer"/>.</summary>
    [Authored] private Sprite[] _grounds = [];

    /// <summary>The ground of what was done.</summary>
    [Authored] private Sprite? _doneGround;

    /// <summary>The part of the bar that is left for the storm: no blow reaches into that, and players see it from the beginning.</summary>
    [Authored(Required = true)] private UiRect _ahead = null!;

    /// <summary>Tells that only a card takes the rest.</summary>
    [Authored(Required = true)] private SceneObject _lastCard = null!;

    /// <summary>The bar of whoever is told about.</summary>
    [Authored(Required = true)] private EntityHealthBar _healthBar = null!;

    /// <summary>What else the bar tells of the boss, with its name. It makes room for the storm's name and words.</summary>
    [Authored(Required = true)] private SceneObject[] _signs = null!;

    [Inject] private readonly CombatService _combatService = null!;

    private Storm? _storm;
    private Ability? _next;
    private Ability[] _blows = [];
    private float _timeLeft;

    protected override void OnStarted() => Keep(Storm.Observe(_combatService).Subscribe(Show));

    protected override void OnFrame()
    {
        var boss = _healthBar.Owner;
        var stand = boss?.ComponentCache.GetCachedComponent<LastStand>();
        if (stand?.NextBlow is var next && next != _next) ShowNext(next);
        if (boss is not { IsDead: false }) Show(storm: null); // it may fall before a storm that was only awaited
        else if (_storm == null && stand?.AwaitedStorm is { } awaited) Show(awaited);
        if (_storm is { IsOver: true })
            _timeLeft -= MathF.Min(GameTime.Delta, GameTime.RealDelta); // a faster game leaves no less time to read, a paused one all of it
        _root.Active = _timeLeft > 0 || _next != null;
        foreach (var sign in _signs) sign.Active = !_root.Active;
        float ahead = _healthBar.PlaceOf(stand?.StormAhead ?? 0);
        _ahead.Object.Active = ahead > 0 && boss is { IsSheltered: false };
        if (_ahead.AnchorMax.X != ahead) _ahead.AnchorMax = _ahead.AnchorMax with { X = ahead };
        _lastCard.Active = boss is { AwaitsCard: true };
        if (!_root.Active) return;
        for (int i = 0; i < _blows.Length; i++) ShowWord(_steps[i], _blows[i]);
    }

    /// <summary>Whose word it is may change until it comes: heroes fall.</summary>
    private void ShowWord(Step step, Ability blow)
    {
        var answer = GreatBlows.CallOf(blow);
        bool isDone = step.Done.Active;
        (step.Word.Text, step.Ground.Sprite) = (CombatCharacterPanelLayout.WordFor(answer), isDone ? _doneGround : _grounds[(int)answer]);
        step.Group.Alpha = isDone || blow.Phase == AbilityPhase.Casting ? 1 : Later;
    }

    private void Show(Storm? storm)
    {
        _storm = storm;
        _timeLeft = storm == null ? 0 : Triumph;
        if (storm == null) return;
        _sign.Colour = storm.Colour;
        Tell(storm.Name, storm.Blows, storm.Answers);
    }

    /// <param name="blow">Of its last stand. None once that is over.</param>
    private void ShowNext(Ability? blow)
    {
        (_next, _timeLeft) = (blow, 0);
        if (blow != null) Tell(blow.Name, [.. _storm?.Blows ?? [], blow], _storm?.Answers ?? 0);
    }

    private void Tell(string name, Ability[] blows, int answers)
    {
        _blows = blows;
        _name.Text = name;
        _sign.Object.Active = _next == null;
        foreach (var (place, step) in _steps.Index())
        {
            step.Ground.Object.Active = place < blows.Length;
            if (place >= blows.Length) continue;
            bool isDone = place < answers;
            (step.Done.Active, step.Word.Object.Active) = (isDone, !isDone);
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
