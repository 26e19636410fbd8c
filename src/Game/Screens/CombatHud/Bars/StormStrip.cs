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
/// Names on a great boss's bar its storm and what ends that: a word for each of its blows, or a tick once that was done. It comes when they
/// count. Behind them stands a question mark for each blow that comes when the boss gets up once more, and turns into its word then.
/// </summary>
public sealed class StormStrip : Behaviour
{
    /// <summary>Seconds for which all blows of the storm are seen to be done.</summary>
    private const float Triumph = 3;

    /// <summary>How much is seen of a word before its turn.</summary>
    private const float Later = 0.6f;

    /// <summary>Stands for a last word of a boss before that is told.</summary>
    private const string Unknown = "?";

    [Authored(Required = true)] private SceneObject _root = null!;

    /// <summary>Of the storm.</summary>
    [Authored(Required = true)] private Image _sign = null!;
    [Authored(Required = true)] private Label _name = null!;
    [Authored] private Step[] _steps = [];

    /// <summary>What comes after them.</summary>
    [Authored] private Step[] _last = [];

    /// <summary>The ground of that for as long as nobody knows what it is.</summary>
    [Authored] private Sprite? _unknownGround;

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

    /// <summary>What else the bar tells of the boss. It makes room for the storm's name and words.</summary>
    [Authored(Required = true)] private SceneObject[] _signs = null!;

    /// <summary>So does the boss's name, which stays there unseen.</summary>
    [Authored(Required = true)] private CanvasGroup _bossName = null!;

    [Inject] private readonly CombatService _combatService = null!;
    [Inject] private readonly LastCardService _lastCardService = null!;

    private Storm? _storm;
    private float _timeLeft;

    protected override void OnStarted() => Keep(Storm.Observe(_combatService).Subscribe(Show));

    protected override void OnFrame()
    {
        var boss = _healthBar.Owner;
        var stand = boss?.ComponentCache.GetCachedComponent<LastStand>();
        if (boss is not { IsDead: false, AwaitsCard: false }) Show(storm: null);
        if (_storm is { IsOver: true } && stand?.HasLastBlow != true)
            _timeLeft -= MathF.Min(GameTime.Delta, GameTime.RealDelta); // a faster game leaves no less time to read, a paused one all of it
        _root.Active = _timeLeft > 0;
        _bossName.Alpha = _root.Active ? 0 : 1;
        foreach (var sign in _signs) sign.Active = !_root.Active;
        float ahead = _healthBar.PlaceOf(stand?.StormAhead ?? 0);
        _ahead.Object.Active = ahead > 0 && boss != null && !_healthBar.IsLocked;
        if (_ahead.AnchorMax.X != ahead) _ahead.AnchorMax = _ahead.AnchorMax with { X = ahead };
        _lastCard.Active = boss is { AwaitsCard: true } && !_lastCardService.IsUnread; // from then on a press counts
        if (!_root.Active) return;
        for (int i = 0; i < _storm!.Blows.Length; i++) ShowWord(_steps[i], _storm.Blows[i], isNext: _storm.Blows[i] == stand?.NextCall);
        ShowLast(stand);
    }

    /// <summary>What has landed is over as well, but was not done: only what is left of the list stays true.</summary>
    private void ShowLast(LastStand? stand)
    {
        var blows = stand is { HasLastBlow: true } ? stand.LastBlows : [];
        int next = Array.IndexOf(blows, stand?.NextBlow);
        foreach (var (place, step) in _last.Index())
        {
            bool isDone = place < next && blows[place].WasCalledOff;
            step.Group.Object.Active = place < blows.Length && (place >= next || isDone);
            if (!step.Group.Object.Active) continue;
            (step.Done.Active, step.Word.Object.Active) = (isDone, !isDone);
            if (place <= next) ShowWord(step, blows[place], isNext: place == next);
            else (step.Word.Text, step.Ground.Sprite, step.Group.Alpha) = (Unknown, _unknownGround, Later);
        }
    }

    /// <summary>Whose word it is may change until it comes: heroes fall.</summary>
    private void ShowWord(Step step, Ability blow, bool isNext)
    {
        var answer = GreatBlows.CallOf(blow);
        bool isDone = step.Done.Active;
        (step.Word.Text, step.Ground.Sprite) = (GreatBlows.WordFor(answer), isDone ? _doneGround : _grounds[(int)answer]);
        step.Group.Alpha = isDone || isNext ? 1 : Later;
    }

    private void Show(Storm? storm)
    {
        _storm = storm;
        _timeLeft = storm == null ? 0 : Triumph;
        if (storm == null) return;
        (_sign.Colour, _name.Text) = (storm.Colour, storm.Name);
        foreach (var (place, step) in _steps.Index())
        {
            bool isDone = place < storm.Answers;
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
